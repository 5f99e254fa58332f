/*
 * Runs the game on a data folder whose parent path is a plain file, so nothing can be written
 * there, and checks when the player is told of it. One test plays a run with the notice held back
 * until the stopped screen is passed, then frees the path and starts a second game on it to find
 * the coins again. The other puts a popup and a tutorial in the way and closes screens one by one.
 */
using Engine.Preferences;
using Game.Core;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Tests.Flow;

/// <summary>Games whose data folder can't be made, because a file stands in its place.</summary>
public sealed class SavedGameNoticeTests : IDisposable
{
    private readonly TestFolder folder = new();

    /// <summary>
    /// The empty file takes the name that DataFolder needs for a directory, so the folder can't be
    /// made until the file is deleted.
    /// </summary>
    public SavedGameNoticeTests() => folder.Write("taken", "");

    private static bool IsToldOf => GameEvents.CurrentPopup == ScreenType.Info && GameEvents.InfoToShow?.Text == "SavedGame/NotSaved";

    private string DataFolder => folder.PathOf("taken/data");

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Whoever_plays_while_nothing_can_be_saved_reads_it_after_the_run_and_keeps_all_once_there_is_room()
    {
        double coins;
        using (var game = new RunningGame(DataFolder))
        {
            game.Errors.Expect(DataFolder);
            game.RunToIdle();
            TestGame.Service<GameSetttingsSO>().SkipTutorial = true;
            game.Pull();
            game.RunUntil(() => GameEvents.CurrentPopup != ScreenType.None && game.World.Get<PreferenceStore>().IsBlocked);
            // The store is already blocked here, so a notice that doesn't wait for the stopped
            // screen has 120 frames to give itself away.
            game.RunFrames(120);
            Assert.Equal(ScreenType.StopedScreen, GameEvents.CurrentPopup);

            game.GoOn();
            game.RunUntil(static () => IsToldOf);
            Assert.Equal(WhirlixPhase.Upgrade, CurrentWhirlix.Instance.Phase);
            coins = GameEvents.GetMoney!();
            File.Delete(folder.PathOf("taken"));
        }

        using var again = new RunningGame(DataFolder);
        again.RunToIdle();
        Assert.True(coins > 0);
        Assert.Equal((coins, ScreenType.None), (GameEvents.GetMoney!(), GameEvents.CurrentPopup));
    }

    [Fact]
    public void The_notice_comes_once_and_neither_over_another_popup_nor_together_with_a_tutorial()
    {
        using var game = new TestScreens(DataFolder);
        game.Errors.Expect(DataFolder);
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Idle));
        game.Do(static () => GameEvents.OpenScreen.Raise(ScreenType.Settings));
        game.Do(static () => GameEvents.RequestTutorial.Raise(TutorialType.FirstUpgrade));
        game.RunUntil(() => game.World.Get<PreferenceStore>().IsBlocked);
        game.RunFrames(120);
        Assert.Equal(ScreenType.Settings, GameEvents.CurrentPopup);

        ScreenType[] expected = [ScreenType.Info, ScreenType.TutorialScreen];
        var shown = new List<ScreenType>();
        // Four closings are more than the two expected screens need. A notice that came twice, or
        // stayed open beside the tutorial, would be listed twice and fail the strict comparison,
        // which ignores order.
        for (var i = 0; i < 4; i++)
        {
            game.Do(static () => GameEvents.CloseScreen.Raise(GameEvents.CurrentPopup));
            game.RunFrames(120);
            shown.AddRange(expected.Where(GameEvents.IsScreenOpen!));
        }

        Assert.Equivalent(expected, shown, strict: true);
    }
}
