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
    };

    public static void Build(UiRect page, GalleryWords words)
    {
        var result = new StoppedResult(page);
        var confetti = Confetti.Add(page);
        var rows = new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()) { Total = result.Total };
        var flow = new RewardRevealFlow(rows, result.Continue);
        AddButton(page, 150, "PLAIN", () => Play(Plain));
        AddButton(page, 410, "BEST", () =>
        {
            confetti.Play();
            return Play(Plain with { IsNewBestDistance = true, PreviousBestDistance = 412 });
        });
        AddButton(page, 670, "BOOST", () => Play(Plain with { RunRewardGranted = 1458, AirBonusGranted = 126 }));
        AddButton(page, 930, "ADVERT", () =>
        {
            var advert = new RewardX3State();
            advert.MarkGranted(bonus: 1056, multiplier: 3);
            return flow.PlayTripleIt(result.Show(Plain), advert, page.DestroyToken);
        });
        Play(Plain).Forget("A result of the gallery");

        Task Play(RunResult run) => flow.Play(result.Show(run), page.DestroyToken);
    }

    private static void AddButton(UiRect page, float x, string name, Func<Task> play)
    {
        var button = page.AddImage(name, new PillSprite(), isHitTarget: true);
        button.Rect.Around(x, 1815, 240, 56);
        button.Rect.AddText("Text", name, Theme.Plain(34));
        button.Object.Add<Button>().Clicked += () => play().Forget("A result of the gallery");
    }
}
