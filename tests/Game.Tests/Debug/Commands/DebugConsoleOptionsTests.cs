/*
 * Tests the debug console in a real game. The first test goes through a table of options and
 * conditions: a condition must be false before its option is pressed and become true some frames
 * later. The table must match the main group of the console exactly, so a new option there needs a
 * line here. The second test presses developer keys during a run, first without the console and
 * then with it.
 */
using BrenvicV3;
using Engine.Graphics;
using Engine.Haptics;
using Engine.Input;
using Game.Core;
using Game.Debug;
using Game.Debug.Overlays;
using Game.Economy;
using Game.Levels;
using Game.UI;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using QuestSystem;
using Scriptables;
using SpinnerEnergySystem;
using UI.Screens;

namespace Game.Tests.Debug.Commands;

public sealed class DebugConsoleOptionsTests
{
    [Fact]
    public void Each_option_does_what_it_says()
    {
        using var log = new LogLines("]");
        using var game = new RunningGame();
        game.RunToIdle();
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        // What is seen once an option was pressed, and not before.
        (string Option, Func<bool> HasEffect)[] options =
        [
            ("Add Soft Currency", static () => GameEvents.GetMoney!() >= 1e19),
            ("Reset Soft Currency", static () => GameEvents.GetMoney!() == 0),
            ("Add Hard Currency", static () => GameEvents.GetGold!() >= 100_000),
            ("Reset Hard Currency", static () => GameEvents.GetGold!() == 0),
            ("Change Haptic Log State", () => Logs("[Haptic] Heavy", static () => GameEvents.HapticRequested.Raise(HapticType.Heavy))),
            ("Get Platform Auth Token", () => Logs("has given a token", static () => { })),
            ("CompleteQuests", static () => Progress(ProgressType.Chest) >= 50),
            ("Complete Available Quests", static () => TestGame.Service<SpinnerQuestManager>().Active.All(static quest => quest.CanClaim)),
            ("Force Quest Daily Reset", static () => Progress(ProgressType.Chest) == 0),
            ("Next Spinner Level", static () => Level() == (2, 2)),
            ("Previous Spinner Level", static () => Level() == (1, 1)),
            ("Max Spinner + Launcher", static () => TestGame.Service<UpgradeSales>().IsComplete(ThreeButtonUpgradeType.SPINNER)),
            ("Set Spinner Level", Shows<SetSpinnerLauncherLevelsDebugOverlay>),
            ("Set Test Launcher Position", Shows<SetTestLauncherPositionDebugOverlay>),
            ("Toggle Energy System Test Area", Shows<EnergyTestArea>),
            ("Reset Energy", static () => TestGame.Service<SpinnerEnergyManager>().CurrentSegments == 0),
            ("Add Energy", static () => !TestGame.Service<SpinnerEnergyManager>().HasMissingSegments),
            ("Toggle Skip Upgrade Presentation", static () => TestGame.Service<GameSetttingsSO>().ShouldSkipUpgradePresentation),
            ("FPS/Surface Overlay", Shows<WhirlixSurfaceDebugOverlay>),
            ("Toggle Quality Overlay", Shows<QualityDebugOverlay>),
            ("Handling Steer Overlay", Shows<WhirlixHandlingSteerDebugOverlay>),
            ("Toggle Spin Blur", static () =>
                !CurrentWhirlix.Instance.Controller!.Object.GetInChildren<WhirlixSpinnerSpinBlurController>()!.BlurEnabled),
            // The new game begins with the usual energy and without the level above.
            ("Clear Data", static () => TestGame.Service<UpgradeSales>().LevelOf(ThreeButtonUpgradeType.SPINNER) == 1),
        ];
        // Only the main group is looked at. Two methods of the same name in it would throw here.
        var offered = BrenvicAPI.Debug!.Methods.Where(static method => method.Category == DebugConsole.MainGroup)
            .ToDictionary(static method => method.Name);
        // Works both ways: an option without a line in the table fails, and so does a line without
        // an option. Both sides are sorted, so their order is free.
        Assert.Equal(offered.Keys.Order(), options.Select(static option => option.Option).Order());

        // The guide would explain what the second level brings.
        TestGame.Service<GameSetttingsSO>().SkipTutorial = true;
        // The order of the table counts, as one option prepares the next. Money has to be added
        // before a reset can show, quests have to progress before the daily reset has anything to
        // undo, and the previous level can only be reached from the next one. Clear Data needs the
        // spinner to have been upgraded before.
        foreach (var (option, hasEffect) in options)
        {
            // Options that change the level or the screen take a while. The next one starts only
            // when that is over, so that its condition is judged in a settled game.
            game.RunUntil(static () => GameEvents.IsIdleScreenFree && !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
            // A condition that already holds would pass without the option doing anything. For the
            // haptic log this call raises a heavy haptic itself, which must leave no line yet.
            Assert.False(hasEffect(), $"'{option}' has nothing to do.");
            game.Do(offered[option].Run);
            game.RunFrames(2);
            // Waits frame by frame, as some effects come late. After the two frames above, up to
            // 3000 more may pass before the option counts as without effect.
            for (var frames = 0; !hasEffect(); frames++)
            {
                Assert.True(frames < 3000, $"'{option}' does nothing.");
                game.RunFrames(1);
                // Frames alone may run through faster than work on other threads, which gets some
                // real time here.
                Thread.Sleep(1);
            }
        }

        game.RunUntil(() => GameEvents.IsIdleScreenFree);
        // Alt is not released again in this test; together with U it completes the income
        // upgrades.
        game.World.Get<PlayerInput>().Send(InputEvent.Key(Key.Alt, down: true));
        game.Press(Key.U);
        Assert.True(TestGame.Service<UpgradeSales>().IsComplete(ThreeButtonUpgradeType.INCOME));

        // The tap opens the console, and while it is open the pull must not start a run, so the
        // phase stays Upgrade.
        game.Tap(game.World.FindFirst<TapArea>()!);
        game.Pull();
        Assert.Equal(WhirlixPhase.Upgrade, CurrentWhirlix.Instance.Phase);
        Assert.All(BrenvicAPI.Debug.Infos, static info => Assert.NotNull(info.Value()));

        bool Shows<T>() where T : DebugOverlay => game.World.FindFirst<T>() is not null;

        // Does the action first and then searches what was logged so far, older lines included.
        // For the auth token the action is empty, so only the line that the option brings about
        // can count.
        bool Logs(string line, Action action)
        {
            game.Do(action);
            return log.All.Any(written => written.Contains(line, StringComparison.Ordinal));
        }
    }

    [Fact]
    public void In_a_run_keys_of_developers_do_something_once_there_is_the_console_and_then_only_that()
    {
        using var game = new RunningGame();
        game.RunToIdle();
        game.Pull();
        var whirlix = CurrentWhirlix.Instance.Controller!;
        game.RunUntil(() => whirlix.IsSpinning);
        // There is no console yet, so the key must leave the boost alone.
        game.Press(Key.B);
        Assert.False(whirlix.Boost.IsBoostActive);

        // Brought in the middle of the run. The same key must work now, without a new launch.
        game.Do(static () => GameEvents.OpenDebugConsole.Raise());
        game.RunFrames(2);
        game.Press(Key.B);
        Assert.True(whirlix.Boost.IsBoostActive);

        // The key switches between two cameras: the first press must give another object, the
        // second the very same one as before.
        var behind = RenderScene.Of(game.World).MainCamera;
        game.Press(Key.V);
        Assert.NotSame(behind, RenderScene.Of(game.World).MainCamera);
        game.Press(Key.V);
        Assert.Same(behind, RenderScene.Of(game.World).MainCamera);

        // Without Alt it gives up the run.
        game.World.Get<PlayerInput>().Send(InputEvent.Key(Key.Alt, down: true));
        // With the console there and Alt held, the key belongs to the developer alone, so the run
        // must still go on 30 frames later.
        game.Press(Key.R);
        game.RunFrames(30);
        Assert.True(whirlix.IsSpinning);
    }

    private static double Progress(ProgressType type) => TestGame.Service<SpinnerQuestProgressService>().Get(type);

    /// <summary>
    /// Takes the level from two services, the id of the database and the number shown on the idle
    /// screen. (2, 2) therefore means that both have moved on, and a change in just one of them
    /// isn't enough.
    /// </summary>
    private static (int Id, int Shown) Level() =>
        (TestGame.Service<ILevelDatabaseProvider>().GetCurrentLevelId(), TestGame.Service<IIdleVisualLevelCounter>().Current);
}
