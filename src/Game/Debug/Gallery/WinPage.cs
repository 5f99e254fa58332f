using Engine.Content;
using Engine.UI;
using Game.Levels;
using Game.UI;
using Kestrun.Whirlix;
using UI.Screens.Rewards;
using UI.Screens.Rewards.Presentation;

namespace Game.Debug.Gallery;

/// <summary>What comes after a win, with new parts on the next level and without, and after the last level.</summary>
internal static class WinPage
{
    private static readonly RunResult Win = new() { HasWon = true, Distance = 640, WinBonusHardCurrency = 25 };

    public static void Build(UiRect page, GalleryWords words)
    {
        var result = new LevelCompleteResult(page);
        var confetti = Confetti.Add(page);
        var flow = new RewardRevealFlow(new RewardRevealCoordinator(page.World, new RewardRevealCountUpSettings()), result.Continue);
        AddPlay(145, "NEW PARTS", () => result.Show(Win, "whirlix-3", "launcher-3"));
        AddPlay(408, "NEW WHIRLIX", () => result.Show(Win, "whirlix-3", launcher: null));
        AddPlay(671, "NO NEWS", () => result.Show(Win, "whirlix-3", "launcher-3", areNew: false));
        AddPlay(934, "THE END", () => result.ShowEnd(
            new GameWonStory(Levels: 8, Runs: 73, Played: TimeSpan.FromMinutes(64)), page.World.Settings<RoundSettings>().Find(2), "whirlix-9"));
        result.Show(Win, "whirlix-3", "launcher-3");
        Play().Forget("A result of the gallery");

        void AddPlay(float x, string name, Action show) => page.AddPlayButton(x, name, () =>
        {
            show();
            return Play();
        }, width: 250);

        Task Play()
        {
            confetti.Play();
            return flow.Play([new RewardRevealStep(result.Diamonds, Win.WinBonusHardCurrency, Win.WinBonusHardCurrency)], page.DestroyToken);
        }
    }
}
