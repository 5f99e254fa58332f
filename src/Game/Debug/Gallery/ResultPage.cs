using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using Managers.Ads;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;
using UI.Screens.Rewards.TripleItAb;

namespace Game.Debug.Gallery;

/// <summary>
/// What comes after a run. The words at the bottom play it: plain, a new best, with tripled coins, and with each other form of the offer to
/// multiply them.
/// </summary>
internal sealed class ResultPage : UiComponent
{
    private static readonly RunResult Plain = new()
    {
        Distance = 486, PreviousBestDistance = 612, RunRewardBase = 486, RunRewardGranted = 486, AirBonusBase = 42, AirBonusGranted = 42,
        RunCoins = 38, RunDiamonds = 2,
    };

    /// <summary>Late in the game.</summary>
    private static readonly RunResult Great = new()
    {
        Distance = 12486, PreviousBestDistance = 21612, RunRewardBase = 123_456_789, RunRewardGranted = 123_456_789, AirBonusBase = 98_765_432, AirBonusGranted = 98_765_432,
    };

    private static readonly RunResult Boosted = Great with { RunRewardGranted = 3 * Great.RunRewardBase, AirBonusGranted = 3 * Great.AirBonusBase };

    private StoppedResult result = null!;
    private RewardRevealFlow flow = null!;
    private CancellationTokenSource playing = new();
    private IReadOnlyList<RewardRevealStep> rows = [];
    private RewardX3State x3 = new();

    protected override void OnCreated()
    {
        GalleryParts.StartServices(World);
        AdService.AutoRewarded = true;
        result = new StoppedResult(Rect);
        flow = new RewardRevealFlow(new RewardRevealCoordinator(World, new RewardRevealCountUpSettings()) { Total = result.Total }, result.Continue);
        result.TripleIt.AdInProgressChanged += isOn => result.Continue.IsInteractable = !isOn;
        result.TripleIt.Granted += offer => flow.PlayTripleIt(rows, x3, offer, playing.Token).Forget("The coins of an advert");
        var confetti = Confetti.Add(Rect);
        AddPlay(0, "PLAIN", () => Play(Plain, TripleItOfferKind.Classic));
        AddPlay(1, "BEST", () =>
        {
            confetti.Play();
            return Play(Plain with { IsNewBestDistance = true, PreviousBestDistance = 412 }, TripleItOfferKind.Classic);
        });
        AddPlay(2, "BOOST", PlayBoosted);
        AddPlay(3, "BAR", () => Play(Plain, TripleItOfferKind.MultiplierBar));
        AddPlay(4, "GREAT", () => Play(Great, TripleItOfferKind.MultiplierBar));
        AddPlay(5, "X6", () => Play(Plain, TripleItOfferKind.X6));
        Play(Plain, TripleItOfferKind.Classic).Forget("A result of the gallery");
    }

    protected override void OnDestroyed() => playing.Cancel();

    private void AddPlay(int index, string name, Func<Task> play) => Rect.AddPlayButton(105 + (index * 174), name, play, width: 164);

    private async Task Play(RunResult run, TripleItOfferKind offer)
    {
        x3 = new RewardX3State { BaseAmount = run.TotalGranted };
        result.TripleIt.SelectKind = () => offer;
        await Reveal(run);
        result.TripleIt.ShowFor(x3);
    }

    private async Task PlayBoosted()
    {
        await Reveal(Boosted);
        result.TripleIt.Timer.Refresh(new TimeSpan(1, 5, 9));
    }

    private Task Reveal(RunResult run)
    {
        playing.Cancel();
        playing = new CancellationTokenSource();
        rows = result.Show(run);
        result.TripleIt.HideOffers();
        return flow.Play(rows, playing.Token);
    }
}
