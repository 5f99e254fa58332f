using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>What comes after a run. The words at the bottom play it: plain, a new best, while coins count threefold, and after an advert with each factor.</summary>
internal static class ResultPage
{
    private static readonly RunResult Plain = new()
    {
        Distance = 486, PreviousBestDistance = 612, RunRewardBase = 486, RunRewardGranted = 486, AirBonusBase = 42, AirBonusGranted = 42,
        RunCoins = 38, RunDiamonds = 2,
    };

    /// <summary>Late in the game, while a boost triples coins.</summary>
    private static readonly RunResult Great = new()
    {
        Distance = 12486, PreviousBestDistance = 21612, RunRewardBase = 123_456_789, RunRewardGranted = 370_370_367, AirBonusBase = 98_765_432, AirBonusGranted = 296_296_296,
    };

    public static void Build(UiRect page, GalleryWords words)
    {
        var result = new StoppedResult(page);
        var confetti = Confetti.Add(page);
        var offer = Block.Add(page, "Offer", Tone.Yellow, radius: 72, lip: 26, rim: 8);
        offer.Rect.At(120, 1288, 840, 252);
        var playing = new CancellationTokenSource();
        AddPlay(100, "PLAIN", flow => flow.Play(Show(Plain), playing.Token));
        AddPlay(276, "BEST", flow =>
        {
            confetti.Play();
            return flow.Play(Show(Plain with { IsNewBestDistance = true, PreviousBestDistance = 412 }), playing.Token);
        });
        AddPlay(452, "BOOST", flow => flow.Play(Show(Great), playing.Token));
        AddPlay(628, "x2.5", flow => PlayAdvert(flow, 2.5));
        AddPlay(804, "x3", flow => PlayAdvert(flow, 3));
        AddPlay(980, "x6", flow => PlayAdvert(flow, 6));
        Show(Plain);

        void AddPlay(float x, string name, Func<RewardRevealFlow, Task> play) => page.AddPlayButton(x, name, () =>
        {
            playing.Cancel();
            playing = CancellationTokenSource.CreateLinkedTokenSource(page.DestroyToken);
            var rows = new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()) { Total = result.Total, CountsCoins = true };
            return play(new RewardRevealFlow(rows, result.Continue, result.X3));
        }, width: 164);

        IReadOnlyList<RewardRevealStep> Show(RunResult run)
        {
            offer.Object.IsActiveSelf = false;
            return result.Show(run);
        }

        Task PlayAdvert(RewardRevealFlow flow, double factor)
        {
            var steps = Show(Plain);
            foreach (var step in steps)
                step.Amount.Show(step.BaseAmount);

            result.Total.MakeRoomFor(steps.Sum(static step => step.BaseAmount));
            result.Total.Show(steps.Sum(static step => step.BaseAmount));
            offer.Object.IsActiveSelf = true;
            var granted = new RewardX3State();
            granted.MarkGranted(steps.Sum(static step => step.BaseAmount) * (factor - 1), factor);
            return flow.PlayTripleIt(steps, granted, [offer.Rect], playing.Token);
        }
    }
}
