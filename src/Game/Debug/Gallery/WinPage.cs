using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>What comes after a win, with new parts on the next level and without.</summary>
internal static class WinPage
{
    private static readonly RunResult Win = new() { HasWon = true, Distance = 640, WinBonusHardCurrency = 25 };

    public static void Build(UiRect page, GalleryWords words)
    {
        var result = new LevelCompleteResult(page);
        var confetti = Confetti.Add(page);
        var flow = new RewardRevealFlow(new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()), result.Continue);
        page.AddPlayButton(190, "NEW PARTS", () => Play(launcher: 3));
        page.AddPlayButton(540, "NEW WHIRLIX", () => Play(launcher: null));
        page.AddPlayButton(890, "NO NEWS", () => Play(launcher: 3, areNew: false));
        Play(launcher: 3).Forget("A result of the gallery");

        Task Play(int? launcher, bool areNew = true)
        {
            confetti.Play();
            result.Show(Win, whirlix: 3, launcher, areNew);
            return flow.Play([new RewardRevealStep(result.Diamonds, Win.WinBonusHardCurrency, Win.WinBonusHardCurrency)], page.DestroyToken);
        }
    }
}
