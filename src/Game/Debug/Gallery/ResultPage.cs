using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>What comes after a run. The words at the bottom play it: plain, a new best, with tripled coins, and after an advert.</summary>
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
        var rows = new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()) { Total = result.Total };
        var flow = new RewardRevealFlow(rows, result.Continue);
        page.AddPlayButton(150, "PLAIN", () => Play(Plain));
        page.AddPlayButton(410, "BEST", () =>
        {
            confetti.Play();
            return Play(Plain with { IsNewBestDistance = true, PreviousBestDistance = 412 });
        });
        page.AddPlayButton(670, "BOOST", () => Play(Great));
        page.AddPlayButton(930, "ADVERT", () =>
        {
            var advert = new RewardX3State();
            advert.MarkGranted(bonus: 1056, multiplier: 3);
            return flow.PlayTripleIt(result.Show(Plain), advert, offer: [], page.DestroyToken);
        });
        Play(Plain).Forget("A result of the gallery");

        Task Play(RunResult run) => flow.Play(result.Show(run), page.DestroyToken);
    }
}
