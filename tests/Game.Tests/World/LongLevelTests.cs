/*
 * Drives the long levels 7 and 8 and checks how their tiles are computed, woken and put to sleep
 * around a subject. Before wraps the computing of one tile, so that a test can delay, block or
 * count it. Drive uses this to slow the tiles down, launches a whirlix, pushes it along the road
 * with Tailwind and returns its place in each physics step. The other tests move the subject of
 * the SegmentStreamController by hand and look at its bundles.
 */
using System.Numerics;
using Engine.Content;
using Engine.Physics;
using Game.Tests.Whirlix;
using Game.Tests.Whirlix.Launch;
using Game.World;
using Game.World.Courses;
using Game.World.Road;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>Runs from the launcher to the goal of the levels that are too long to be there at once.</summary>
[OwnContent]
public sealed class LongLevelTests
{
    [Theory]
    [InlineData(7)]
    [InlineData(8)]
    public void A_fast_whirlix_wins_and_neither_late_tiles_nor_long_frames_change_its_way(int level)
    {
        var way = Drive(level, static _ => 0, static _ => Clock.FixedDelta);
        var random = new Random(1);
        // Tiles come 0, 60 or 120 ms late by their index, and frames last between 4 and 84 ms. The
        // seeded Random makes the same frames in each run of the test.
        var slowWay = Drive(level, static index => 60 * (index % 3), _ => 0.004 + (0.08 * random.NextDouble()));

        // Compares the two lists place by place without tolerance, so a single step more or a
        // slightly different position fails.
        Assert.Equal(way, slowWay);
    }

    [Fact]
    public void What_stands_on_later_tiles_is_not_read_anew_in_the_midst_of_a_run()
    {
        using var course = TestCourse.WithShippedBalance();
        course.Enter(8);
        var content = course.World.Get<ContentStore>();
        string[] names = ["props/Coin", "props/Crate", "props/Cone", "props/Ramp", "props/Rail_End"];
        // Weak references don't keep the models alive themselves. What is still there after the
        // collection is held by the course or its content.
        WeakReference[] models = [.. names.Select(name => new WeakReference(content.Load<Model>(name)))];

        // As when a level stands.
        content.ReleaseUnused();
        GC.Collect();

        Assert.All(models, model => Assert.True(model.IsAlive));
    }

    [Fact]
    public void Between_runs_the_game_goes_on_while_far_tiles_are_computed()
    {
        using var course = TestCourse.WithShippedBalance();
        course.Enter(8);
        var segments = course.World.FindFirst<SegmentStreamController>()!;
        using var mayEnd = new ManualResetEventSlim();
        var far = segments.Bundles[6];
        // Must be in place before the subject comes near and tile 6 is begun. The time limit lets
        // the computing thread go on even if the test fails before mayEnd is set.
        Before(segments.Tiles, tile: 6, () => mayEnd.Wait(TimeSpan.FromSeconds(5)));

        // 4.5 lengths is the middle of tile 4, which makes tiles 5 and 6 the next two ahead.
        segments.Subject = course.NewObject("eye", position: new Vector3(0, 0, 4.5f * CourseTile.Length)).Transform;
        course.Step(5);
        Assert.True(segments.Bundles[5].IsActive);
        Assert.False(far.IsActive);

        mayEnd.Set();
        // Waits for the computing alone. The bundle is switched on in the step after it.
        SpinWait.SpinUntil(() => far.Begin().IsCompleted);
        course.Step();
        Assert.True(far.IsActive);
    }

    [Fact]
    public void A_tile_that_is_late_for_the_start_holds_up_neither_that_nor_the_launch_and_is_computed_once()
    {
        using var course = TestCourse.WithShippedBalance();
        // The launcher stands in the middle of tile 5, so tile 7 is the second one ahead of it.
        var launcher = course.NewObject("launcher", position: new Vector3(0, 0, 5.5f * CourseTile.Length)).Transform;
        launcher.Object.Add(new AsyncWhirlixBuilder { SpawnPoint = launcher });
        course.Enter(8);
        var segments = course.World.FindFirst<SegmentStreamController>()!;
        using var mayEnd = new ManualResetEventSlim();
        var (late, count) = (segments.Bundles[7], 0);
        Before(segments.Tiles, tile: 7, () =>
        {
            // Counted with Interlocked, as tiles are computed in other threads than the one that
            // reads the count.
            Interlocked.Increment(ref count);
            mayEnd.Wait(TimeSpan.FromSeconds(20));
        });

        segments.Subject = course.NewObject("eye", position: new Vector3(0, 0, 4.5f * CourseTile.Length)).Transform;
        var start = Task.CompletedTask;
        // The wait for tiles ends after 0.01 seconds, so the start completes although tile 7 is
        // still blocked.
        course.World.Run(() => start = segments.WarmLaunchWindowAsync(5, settleFrames: 1, longestSeconds: 0.01, default));
        course.StepUntil(() => start.IsCompleted);
        Assert.False(late.IsActive);
        course.Launch().Step(20);
        Assert.False(late.IsActive);

        course.Whirlix.ResetRun();
        mayEnd.Set();
        // Allows 60 seconds, well beyond the 20 for which the computing may be blocked.
        Assert.True(SpinWait.SpinUntil(() => late.IsReady, 60_000));
        course.StepUntil(() => late.IsActive);
        // Start, launch and reset have all passed while the tile was under way, and none of them
        // began it a second time.
        Assert.Equal(1, count);

        // The hold is what kept tile 7 awake. Without it, one step puts the tile to sleep.
        segments.CancelBootHold();
        course.Step();
        Assert.False(late.IsActive);
    }

    [Fact]
    public void The_tiles_around_the_launcher_outlast_a_run_wherever_it_stands()
    {
        using var course = TestCourse.WithShippedBalance();
        var launcher = course.NewObject("launcher", position: new Vector3(0, 0, 5.5f * CourseTile.Length)).Transform;
        launcher.Object.Add(new AsyncWhirlixBuilder { SpawnPoint = launcher });
        course.Enter(8);
        var segments = course.World.FindFirst<SegmentStreamController>()!;
        segments.Subject = course.NewObject("eye", position: launcher.Position).Transform;
        course.Step();

        // Five tiles on, for a thousand steps, which is time enough to drop whatever nothing
        // holds.
        segments.Subject.Position = new Vector3(0, 0, 10.5f * CourseTile.Length);
        course.Step(1000);

        // Looks at the first seven tiles and leaves out those nearer to the subject's new place.
        // Tiles 4 to 6 are the launcher's own and its neighbours.
        Assert.Equal([4, 5, 6], Enumerable.Range(0, 7).Where(i => segments.Bundles[i].HasBegun));
    }

    /// <summary>
    /// The subject is in tile 5. Without wishes of the level, one tile behind and two ahead are
    /// awake, which gives 4 to 7. A value that is left out keeps that default by itself: with
    /// segmentsAhead 0 there is still tile 4 behind.
    /// </summary>
    [Theory]
    [InlineData("{}", new[] { 4, 5, 6, 7 })]
    [InlineData("""{ "segmentsBehind": 0, "segmentsAhead": 3 }""", new[] { 5, 6, 7, 8 })]
    [InlineData("""{ "segmentsAhead": 0 }""", new[] { 4, 5 })]
    public void A_level_may_ask_for_other_tiles_than_its_quality_does(string segments, int[] awake)
    {
        using var course = TestCourse.WithShippedBalance().With("Levels/Level_8", $$"""{ "segmentStreamConfig": {{segments}} }""");
        var stats = new TestStats { Level = course.World.Get<SettingsStore>().Get<WhirlixStatsSO>("Levels/Level_8") };
        // Hands the stats to the stream controller and passes over other components. It is set
        // ahead of Enter, so that it is there when the level is built.
        course.World.Serve = component => (component as SegmentStreamController)?.Stats = stats;
        course.Enter(8);
        var land = course.World.FindFirst<SegmentStreamController>()!;
        land.Subject = course.NewObject("eye", position: new Vector3(0, 0, 5.5f * CourseTile.Length)).Transform;
        course.Launch().Step(400);

        Assert.Equal(awake, Enumerable.Range(0, land.Bundles.Count).Where(i => land.Bundles[i].IsActive));
    }

    /// <summary>Does something in the thread that computes a tile, before it begins.</summary>
    private static void Before(CourseTiles tiles, int tile, Action act)
    {
        // The delegate of now is kept in a local, since reading tiles.Compute inside the wrapper
        // would call the wrapper itself without end. Calls can be stacked: Drive wraps once for
        // each tile, and each wrapper acts on its own index alone.
        var compute = tiles.Compute;
        tiles.Compute = index =>
        {
            if (index == tile)
                act();

            return compute(index);
        };
    }

    /// <param name="lateness">Of each tile, in milliseconds.</param>
    /// <returns>The whirlix' place in each step.</returns>
    private static List<Vector3> Drive(int level, Func<int, int> lateness, Func<int, double> frame)
    {
        using var course = TestCourse.WithShippedBalance();
        course.Enter(level);
        var segments = course.World.FindFirst<SegmentStreamController>()!;
        foreach (var tile in Enumerable.Range(0, segments.Tiles.Count))
            Before(segments.Tiles, tile, () => Thread.Sleep(lateness(tile)));

        var road = course.World.FindFirst<LevelCourse>()!.Land.Line;
        course.Step(5);
        course.Launch(140);
        var wind = course.NewObject("wind").Add(new Tailwind(course.Whirlix, road));
        var mostAwake = 0;
        // Goes on until the whirlix stops spinning, be it by a win or a failure. Way grows by one
        // in each step, so its length serves as the limit against a run without end.
        for (var i = 0; course.Whirlix.IsSpinning; i++)
        {
            Assert.True(wind.Way.Count < 10_000, $"The run goes on at {course.Body.Position}.");
            course.World.Frame(frame(i));
            mostAwake = Math.Max(mostAwake, segments.Bundles.Count(static bundle => bundle.IsActive));
        }

        Assert.True(course.Whirlix.Phase == WhirlixPhase.Win,
            $"The run ended at {course.Body.Position}, broken: {course.Whirlix.IsDisassembled}, failed: {LastRunResult.Current.Fail is not null}.");
        // At least four tiles were awake at some moment, but never more than six, so the level was
        // not there as a whole.
        Assert.InRange(mostAwake, 4, 6);
        return wind.Way;
    }

    /// <summary>Carries a whirlix along the road, as fast as the best parts and ramps would.</summary>
    private sealed class Tailwind(WhirlixController whirlix, CourseLine road) : Component, IPhysicsStep
    {
        private const float SpeedMps = 40;
        private const float LooksAhead = 15;
        /// <summary>
        /// The share of the missing speed that is added in each step. From rest towards 40 m/s that
        /// is 4, then 3.6 more, so the whirlix is drawn onto the road and not thrown onto it.
        /// </summary>
        private const float Strength = 0.1f;

        public List<Vector3> Way { get; } = [];

        public void PhysicsStep()
        {
            // A long frame goes on for some steps after the end.
            if (!whirlix.IsSpinning)
                return;

            var body = whirlix.Object.Require<RigidBody>();
            Way.Add(body.Position);
            var ahead = road.At(body.Position.Z + LooksAhead);
            // Aims at the road 15 m ahead. If it lies 3 m to the side there, the direction (3, 0,
            // 15) becomes about (7.8, 0, 39.2) at 40 m/s. Y stays 0, so height is left to the
            // physics.
            var wanted = new Vector3(ahead.X - body.Position.X, 0, LooksAhead).NormalizedOrZero() * SpeedMps;
            body.ChangeVelocity((wanted - body.Velocity.Planar()) * Strength);
        }
    }
}
