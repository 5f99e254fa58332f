/*
 * Tests the debug overlays together with the launcher position they can change. ToggleAll opens
 * and closes each kind that can be made without arguments, at rest, during a run and without a
 * level. Put moves the launcher to a place on the road or, with null, back to the start. Further
 * tests check that a win from such a place changes no progress, and which overlay comes back at
 * the next start.
 */
using System.Numerics;
using Engine.Content;
using Game.Core;
using Game.Debug.Overlays;
using Game.Flow;
using Game.Levels;
using Game.World;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Tests.Debug.Overlays;

public sealed class DebugOverlayTests
{
    /// <summary>All that can be opened over the game; others belong to a test scene.</summary>
    private static readonly Type[] Kinds =
        [.. typeof(DebugOverlay).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(DebugOverlay)) && !type.IsAbstract && type.GetConstructor([]) is not null)];

    [Fact]
    public void A_place_far_down_the_road_is_tried_with_all_overlays()
    {
        using var game = new RunningGame();
        // As the game settings may ask for, before there are services.
        DebugOverlay.Toggle<WhirlixHandlingSteerDebugOverlay>(game.World);
        game.RunToIdle();
        // Closes the one opened above. ToggleAll expects to start with none open; otherwise its
        // first round would close this one and end with one overlay too few.
        DebugOverlay.Toggle<WhirlixHandlingSteerDebugOverlay>(game.World);
        game.RunFrames(1);
        var whirlix = CurrentWhirlix.Instance.Controller!;
        var finish = game.World.FindFirst<FinishLine>()!.Transform.Find("FinishArch")!;
        // Kept to compare later: moving the launcher must not move the finish along.
        var goal = finish.Position;
        ToggleAll(game);

        Put(game, new Vector2(-4, 490));
        Assert.Equal(490, whirlix.Transform.Position.Z, 1.5f);
        // The height is measured from the land at that very place, so the spinner must neither
        // sink into a slope nor hang above it.
        Assert.InRange(whirlix.Transform.Position.Y - game.World.FindFirst<LevelCourse>()!.Land.Height(-4, 490), 0.3f, 2);
        game.Pull();
        game.RunUntil(() => whirlix.IsSpinning);
        game.RunFrames(60);
        // Distance counts from the place of the launch. Counted from the start of the road it
        // would be over 490 here.
        Assert.InRange(whirlix.DistanceSinceLaunch, 5, 40);
        Assert.True(whirlix.IsOnGround);
        Assert.Equal(goal.Z, finish.Position.Z, 0.1f);

        var tried = whirlix.Services.Movement!.Overrides;
        DebugOverlay.Toggle<WhirlixHandlingSteerDebugOverlay>(game.World);
        game.RunFrames(2);
        // Far too much is held at the limit: 9 reads back as 0.5.
        tried.SteerAngleMidStickFraction = 9;
        Assert.Equal(0.5f, tried.SteerAngleMidStickFraction);
        // Closing the overlay must also drop what was tried with it, or the next run would still
        // steer by it.
        DebugOverlay.Toggle<WhirlixHandlingSteerDebugOverlay>(game.World);
        game.RunFrames(1);
        Assert.False(tried.AnyOverride);

        ToggleAll(game);
        // Takes the launcher back to the start in the middle of a run, which ends the run as well.
        Put(game, null);
        Assert.Equal(WhirlixPhase.Upgrade, whirlix.Phase);
        Assert.Equal(0, whirlix.Transform.Position.Z, 1.5f);
    }

    [Fact]
    public void A_win_from_a_place_that_is_tried_counts_for_nothing_and_leads_back_there()
    {
        using var game = new RunningGame();
        game.RunToIdle();
        var whirlix = CurrentWhirlix.Instance.Controller!;
        game.ReadAnew("GameSettings/GameSettings", """{ "testLauncherPosition": [0, 100] }""");
        game.Pull();
        game.RunUntil(() => whirlix.IsSpinning);
        // Changes the reward during the run but repeats the same place, so the launcher has no
        // reason to move.
        game.ReadAnew("GameSettings/GameSettings", """{ "testLauncherPosition": [0, 100], "winDiamonds": 4 }""");
        game.Win();
        game.GoOn();
        game.RunUntil(static () => GameEvents.IsIdleScreenFree);

        // After the win the spinner stands at the tried place again, not at the start of the road.
        Assert.Equal(100, whirlix.Transform.Position.Z, 1.5f);
        // The run began 100 down the road, so it must set no record, and the level must stay the
        // first in both services below.
        Assert.Equal(0, TestGame.Service<IMaxDistanceTracker>().BestDistance);
        Assert.Equal(
            (1, 1), (TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel(), TestGame.Service<IIdleVisualLevelCounter>().Current));
    }

    /// <summary>As while all data is cleared.</summary>
    [Fact]
    public void All_overlays_can_be_open_while_there_is_no_level()
    {
        using var game = new TestScreens();
        ToggleAll(game);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_tells_of_tracks_is_there_again_after_the_next_start_unless_somebody_closed_it()
    {
        using var game = new TestScreens();
        DebugOverlay.Toggle<AForceDebugOverlay>(game.World);
        // Destroyed without Toggle, as when the game ends. The switch stays on, so Apply has to
        // bring the overlay back.
        game.World.FindFirst<AForceDebugOverlay>()!.Object.Destroy();
        game.RunFrames(1);

        OverlaySwitches.Apply(game.World);
        Assert.True(DebugOverlay.IsShown<AForceDebugOverlay>(game.World));

        // Closed by Toggle, the switch goes off with it, and Apply must leave the overlay closed.
        DebugOverlay.Toggle<AForceDebugOverlay>(game.World);
        game.RunFrames(1);
        OverlaySwitches.Apply(game.World);
        Assert.False(DebugOverlay.IsShown<AForceDebugOverlay>(game.World));
    }

    /// <summary>Each shows itself for a while.</summary>
    private static void ToggleAll(TestGame game)
    {
        // The first round opens one overlay of each kind, the second closes them, so the counts
        // are Kinds.Length and then 0. The frames between let them draw while the others are open.
        for (var i = 0; i < 2; i++)
        {
            // Toggle takes its kind as a type parameter, but here the kinds are known only at run
            // time, so the method is made for each by reflection.
            foreach (var kind in Kinds)
                typeof(DebugOverlay).GetMethod(nameof(DebugOverlay.Toggle))!.MakeGenericMethod(kind).Invoke(null, [game.World]);

            game.RunFrames(12);
            Assert.Equal(i == 0 ? Kinds.Length : 0, game.World.FindAll<DebugOverlay>().Count);
        }
    }

    private static void Put(RunningGame game, Vector2? place)
    {
        // The setting is changed along with the launcher, so that whatever reads it later, such as
        // the next launch, finds the same place.
        game.World.Settings<GameSetttingsSO>().TestLauncherPosition = place;
        TestLauncherPositioner.Apply(game.World, place);
        game.RunFrames(2);
    }
}
