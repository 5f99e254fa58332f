/*
 * Plays the screen that follows a run, with made-up results. One StoppedResult serves all plays:
 * each button picks a RunResult and a form of the offer, and Restart cancels the play before it
 * and returns a fresh flow for the same widgets. The variable playing holds the source of the
 * current play, and the local functions share and replace it. The plain result plays at once when
 * the page is built.
 */
using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Managers.Ads;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;
using UI.Screens.Rewards.TripleItAb;

namespace Game.Debug.Gallery;

/// <summary>
/// What comes after a run. The words at the bottom play it: plain, the first one on a level, a new best, while coins count threefold, and
/// with each other form of the offer to multiply them. Adverts pay at once here.
/// </summary>
internal static class ResultPage
{
    /// <summary>
    /// 486 lies below both the best of 612 and the win at 580, so this run is neither a record nor
    /// a win.
    /// </summary>
    private static readonly RunResult Plain = new()
    {
        Distance = 486, PreviousBestDistance = 612, RunRewardBase = 486, RunRewardGranted = 486, AirBonusBase = 42, AirBonusGranted = 42,
        RunCoins = 38, RunDiamonds = 2, WinDistance = 580,
    };

    /// <summary>Late in the game.</summary>
    private static readonly RunResult Great = new()
    {
        Distance = 12486, WinDistance = 30_000, PreviousBestDistance = 21612,
        RunRewardBase = 123_456_789, RunRewardGranted = 123_456_789, AirBonusBase = 98_765_432, AirBonusGranted = 98_765_432,
    };

    /// <summary>
    /// The bases stay as they are and only the granted amounts triple: 123,456,789 becomes
    /// 370,370,367. Static fields are set in the order they are written, so this has to stand below
    /// Great.
    /// </summary>
    private static readonly RunResult Boosted = Great with { RunRewardGranted = 3 * Great.RunRewardBase, AirBonusGranted = 3 * Great.AirBonusBase };

    public static void Build(UiRect page, GalleryWords words)
    {
        GalleryParts.StartServices(page.World);
        AdService.AutoRewarded = true;
        var result = new StoppedResult(page);
        var confetti = Confetti.Add(page);
        var playing = new CancellationTokenSource();
        AddPlay(92, "PLAIN", () => Play(Plain));
        AddPlay(241, "FIRST", () => PlayBest(0));
        AddPlay(390, "BEST", () => PlayBest(412));
        AddPlay(540, "BOOST", PlayBoosted);
        AddPlay(690, "BAR", () => Play(Plain, TripleItOfferKind.MultiplierBar));
        AddPlay(839, "GREAT", () => Play(Great, TripleItOfferKind.MultiplierBar));
        AddPlay(988, "x6", () => Play(Plain, TripleItOfferKind.X6));
        Play(Plain).Forget("A result of the gallery");

        void AddPlay(float x, string name, Func<Task> play) => page.AddPlayButton(x, name, play, width: 140);

        // The distance stays 486, which beats both values passed here: 0 for a first run and 412
        // for an earlier best.
        Task PlayBest(float previous)
        {
            confetti.Play();
            return Play(Plain with { IsNewBestDistance = true, PreviousBestDistance = previous });
        }

        Task Play(RunResult run, TripleItOfferKind offer = TripleItOfferKind.Classic)
        {
            result.TripleIt.SelectKind = () => offer;
            // The order within this line matters. Restart runs first and cancels the old play,
            // then Show fills the widgets, and only then is the token read, which by now belongs
            // to the new source.
            return Restart().Play(result.Show(run), new RewardX3State { BaseAmount = run.TotalGranted }, result.TripleIt, playing.Token);
        }

        async Task PlayBoosted()
        {
            // The coins are tripled already, so no offer is made. The timer is set to 1:05:09 once
            // the rows have played.
            result.TripleIt.HideOffers();
            await Restart().Play(result.Show(Boosted), playing.Token);
            result.TripleIt.Timer.Refresh(new TimeSpan(1, 5, 9));
        }

        RewardRevealFlow Restart()
        {
            playing.Cancel();
            // Linked to the page, so that a play also ends when the page is destroyed.
            playing = CancellationTokenSource.CreateLinkedTokenSource(page.DestroyToken);
            var rows = new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()) { Total = result.Total, CountsCoins = true };
            return new RewardRevealFlow(rows, result.Continue, result.X3);
        }
    }
}
