/*
 * Plays the whole game from idle screen to result and next level, and checks what the player sees
 * and what is kept. RunningGame is driven by pulls, taps and frames, while the tests read the
 * shared CurrentWhirlix, LastRunResult and GameEvents. Tests of saving end one game and start
 * another on the same data folder. Win and Run bring a game to a won or finished run.
 */
using System.Globalization;
using System.Numerics;
using Builders;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Idle;
using Game.Levels;
using Game.UI;
using Game.World;
using Kestrun.Whirlix;
using QuestSystem;
using Scriptables;

namespace Game.Tests.Whirlix.Launch;

public sealed class PlayTests : IDisposable
{
    /// <summary>
    /// Holds the saved data for one test. xUnit makes a new instance of the class for each test, so
    /// saves pass between the games of a test but not between tests.
    /// </summary>
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void With_a_mouse_alone_one_pulls_steers_and_comes_back()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        var whirlix = CurrentWhirlix.Instance.Controller!;
        var middle = game.World.Get<Screen>().Size / 2;

        game.Pull();
        game.RunUntil(() => whirlix.IsSpinning);
        game.RunFrames(30);
        // The direction before steering, as the launch need not go exactly straight; the drag to
        // the right must turn it further towards positive X.
        var straight = whirlix.GetTravelDirection();
        game.Drag(middle, new Vector2(100, 0), 60);
        Assert.True(whirlix.GetTravelDirection().X > straight.X + 0.1f);

        game.RunUntil(() => whirlix.Phase == WhirlixPhase.Stopped);
        var earned = game.World.FindFirst<EarnedCoins>()!.Object.GetInChildren<Label>()!;
        // After 15 frames the label is still counting up, so it must show at least 1 and less than
        // the full reward.
        game.RunFrames(15);
        Assert.InRange(int.Parse(earned.Text, CultureInfo.InvariantCulture), 1, LastRunResult.Current.DisplayedReward - 1);
        // Before any press can open the result.
        game.RunFrames(32);
        Assert.Equal($"+{NumberFormatter.Format(LastRunResult.Current.DisplayedReward)}", earned.Text);
        game.Tap(middle);
        game.RunUntil(() => GameEvents.CurrentPopup == ScreenType.StopedScreen);
        game.RunFrames(180);
        // A tap beside the button must not close the result, even after 180 frames: the phase
        // stays Stopped until GoOn.
        game.Tap(middle);
        Assert.Equal(WhirlixPhase.Stopped, whirlix.Phase);

        game.GoOn();
        game.RunUntil(() => GameEvents.IsIdleScreenFree);
        Assert.Equal((WhirlixPhase.Upgrade, ""), (whirlix.Phase, earned.Text));
        // The balance shown first is coins: the reward of the run plus the coins picked up on the
        // way.
        Assert.Equal(NumberFormatter.Format(LastRunResult.Current.TotalGranted + LastRunResult.Current.RunCoins), ShownBalances(game)[0]);
    }

    [Fact]
    public void A_first_full_pull_is_a_run_worth_watching()
    {
        using var game = new RunningGame(data);
        game.RunToIdle();
        var whirlix = CurrentWhirlix.Instance.Controller!;

        game.Pull();
        game.RunUntil(() => whirlix.IsSpinning);
        var start = game.World.Clock.Time;
        // The condition steers as well: whenever the wait asks, KeepToRoad sets the arrow keys
        // anew, so the run isn't cut short by leaving the road.
        game.RunUntil(() =>
        {
            KeepToRoad(game, whirlix);
            return !whirlix.IsSpinning;
        });

        // Limits for the shipped balance: a change to launch, friction or terrain that makes the
        // first run dull or endless shows here.
        Assert.InRange(LastRunResult.Current.Distance, 60, 160);
        Assert.InRange(game.World.Clock.Time - start, 8, 15);
    }

    [Fact]
    public void The_best_distance_of_a_level_survives_a_restart_and_stands_until_it_is_beaten()
    {
        float best;
        Vector3 flag;
        var records = 0;
        using (var game = new RunningGame(data))
        {
            GameEvents.HighScoreReached += () => records++;
            Run(game, pull: 120);
            best = LastRunResult.Current.Distance;
            Assert.True(LastRunResult.Current.IsNewBestDistance);
            flag = RecordFlag(game);
            // The flag stands near the end of the run but not on the whirlix itself.
            Assert.InRange(Vector3.Distance(LastRunResult.Current.EndPosition, flag), 1, 8);
        }

        Assert.Equal(1, records);
        using (var game = new RunningGame(data))
        {
            // Half the pull gives a shorter run, so flag and best distance must stay those loaded
            // from the first game.
            Run(game, pull: 60);
            Assert.Equal(flag, RecordFlag(game));
            // The best distance is kept in whole metres, so it is compared with the first run's
            // distance rounded down.
            Assert.Equal((MathF.Floor(best), false), (LastRunResult.Current.PreviousBestDistance, LastRunResult.Current.IsNewBestDistance));
            Assert.Equal(MathF.Floor(best), RunningGame.Service<IMaxDistanceTracker>().BestDistance);
        }

        // The first of two: the other marks the last run.
        static Vector3 RecordFlag(RunningGame game) =>
            game.World.FindFirst<WhirlixRunDistanceFlagSpawner>()!.Object.GetInChildren<LodGroup>()!.Transform.Position;
    }

    [Fact]
    public void After_a_win_its_button_leads_to_the_next_level()
    {
        using var game = new RunningGame(data);
        SpinnerQuestProgressDelta[] advanced = [];
        SpinnerQuestEvents.RunProgressDeltasReady += deltas => advanced = [.. deltas];
        Win(game);
        game.GoOn();
        // The deltas are not out yet right after the button; they come on the way to the next
        // level.
        Assert.Empty(advanced);
        // Taken before the change of level and compared after it, to show that the time between
        // levels doesn't count as time in the air.
        var secondsInAir = SecondsInAir();
        // The level has changed only when its terrain is there and the idle screen is free; the
        // transition may still cover it, hence the second wait.
        game.RunUntil(() => game.World.FindFirst<IdleLevelTerrainHost>()!.ContentRoot?.Object.Name == "Level_2" && GameEvents.IsIdleScreenFree);
        game.RunUntil(() => !GameEvents.IsTransitionShowing);

        Assert.Equal(2, RunningGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
        // A win takes the player to the next level with no coins and 3 diamonds.
        Assert.Equal(["0", "3"], ShownBalances(game));
        Assert.Equal(1, advanced.Single(static delta => delta.Quest.Data.ProgressType == ProgressType.UseLauncher).ToValue);
        // While there was no level, there was nothing to fall from.
        Assert.Equal(secondsInAir, SecondsInAir());

        static double SecondsInAir() => RunningGame.Service<SpinnerQuestProgressService>().Get(ProgressType.AirSecond);
    }

    [Fact]
    public void What_a_run_earned_is_on_the_disk_before_the_player_touches_anything()
    {
        var file = data.PathOf("preferences.json");
        var saved = "";
        double earned;
        using (var game = new RunningGame(data))
        {
            Run(game, pull: 120);
            earned = LastRunResult.Current.TotalGranted + LastRunResult.Current.RunCoins;
            // Coins on the way are saved earlier.
            var balance = $"\"SoftCurrency11\": \"{GameEvents.GetMoney!().ToString(CultureInfo.InvariantCulture)}\"";
            // Polls for up to 60 s without running a frame, so the save must not depend on further
            // play. The text read last stays in saved for the restart.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(file) && (saved = File.ReadAllText(file)).Contains(balance), 60_000));
        }

        // As a killed game leaves it.
        File.WriteAllText(file, saved);
        // Starts from the text seen during the first game, so whatever was written while that game
        // shut down can't help.
        using (var game = new RunningGame(data))
        {
            game.RunToIdle();
            Assert.True(earned > 0);
            Assert.Equal(earned, GameEvents.GetMoney!(), 6);
        }
    }

    [Fact]
    public void A_win_is_kept_when_the_game_ends_over_its_result()
    {
        using (var game = new RunningGame(data))
        {
            game.RunToIdle();
            GameEvents.AddMoney!(500);
            Win(game);
            game.RunFrames(2);
            // The balances on screen still show the state before the win, while the saved state
            // below already has 0 coins, 3 diamonds and level 2.
            Assert.Equal(["500", "0"], ShownBalances(game));
        }

        using (new TestScreens(data))
        {
            Assert.Equal(2, TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
            Assert.Equal((0, 3), (GameEvents.GetMoney!(), GameEvents.GetGold!()));
            Assert.True(TestGame.Service<ILevelRunCompletionProvider>().IsLevelCompleted(1));
        }
    }

    [Fact]
    public void The_number_of_the_level_grows_on_when_the_levels_begin_again()
    {
        // Level 8 is the last: after it the funnel starts again at 1, while the number shown to
        // the player goes on to 9.
        using var game = new RunningGame(data, level: 8);
        Win(game);

        Assert.Equal(1, RunningGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
        Assert.Equal(9, RunningGame.Service<IIdleVisualLevelCounter>().Current);
    }

    /// <summary>Coins and diamonds.</summary>
    private static string[] ShownBalances(RunningGame game) => [.. game.World.FindAll<CurrencyCounter>()
        .Where(counter => counter.Currency is RewardType.Money or RewardType.Gold).Select(counter => counter.Pill.Amount.Text)];

    /// <summary>
    /// Returns right after game.Win, without waiting for the result or leaving it; callers do that
    /// themselves.
    /// </summary>
    private static void Win(RunningGame game)
    {
        game.RunToIdle();
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Controller!.IsSpinning);
        game.Win();
    }

    /// <summary>
    /// Both waits are needed: before the launch the whirlix doesn't spin either, so the second
    /// alone would end at once.
    /// </summary>
    private static void Run(RunningGame game, float pull)
    {
        game.RunToIdle();
        game.Pull(pull);
        game.RunUntil(() => CurrentWhirlix.Instance.Controller!.IsSpinning);
        game.RunUntil(() => !CurrentWhirlix.Instance.Controller!.IsSpinning);
    }

    /// <summary>
    /// Aims at the middle of the road 15 ahead. Within 3 degrees neither key is down, which avoids
    /// constant swinging. Both keys are sent on each call, so the one no longer needed is released.
    /// </summary>
    private static void KeepToRoad(RunningGame game, WhirlixController whirlix)
    {
        var ahead = game.World.FindFirst<LevelCourse>()!.Land.PoseAt(whirlix.Transform.Position.Z + 15, 0).Position;
        var turn = Vectors.SignedAngle(whirlix.GetTravelDirection(), (ahead - whirlix.Transform.Position).Planar(), Vector3.UnitY);
        var input = game.World.Get<PlayerInput>();
        input.Send(InputEvent.Key(Key.Left, turn < -3));
        input.Send(InputEvent.Key(Key.Right, turn > 3));
    }
}
