using System.Numerics;
using Engine.Content;
using Environment.Props;
using Game.Core;
using Game.Debug.Tools;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.LevelDesign;
using Kestrun.Whirlix;
using UI.Screens;

namespace Game.Tests.World;

/// <summary>The chasm of the test level, from 876 to 892 m, and what lies around it.</summary>
public sealed class ChasmTests : IDisposable
{
    private const float Edge = 876;
    private const float FarEdge = 892;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(40, 0)]
    [InlineData(90, 0)]
    [InlineData(160, 1.5f)]
    [InlineData(90, 12)]
    public void Who_falls_into_a_chasm_stays_there_and_has_come_to_its_edge(float speedKmh, float u)
    {
        Throw(new Vector3(u, 0, Edge - 4), speedKmh);
        course.StepUntil(() => !course.Whirlix.IsSpinning);
        Assert.InRange(LastRunResult.Current.Distance, Edge - 6, Edge + 2);
        Assert.Equal(Land.Line.At(Edge).Y, LastRunResult.Current.EndPosition.Y, 0.01f);

        course.StepUntil(() => !course.Whirlix.IsCoasting);
        Assert.InRange(course.Body.Position.Z, Edge - 4, FarEdge + 4);
        Assert.InRange(course.Body.Position.Y, -12.5f, -5);
        Assert.Equal(0, Garbage.Of(() => course.Step()));
    }

    [Fact]
    public void A_fast_whirlix_gets_over_a_chasm_in_frames_of_any_length()
    {
        for (var i = 0; i < 30; i++)
        {
            // In each step it is at another place before the far edge.
            var (frame, start) = (i % 3 == 0 ? 0.1 : 0.02, 4 + (0.05f * i));
            Throw(new Vector3(0, 0.3f, Edge - start), 250, upwards: 2);
            for (var seconds = 0.0; seconds < 1; seconds += frame)
                course.World.Frame(frame);

            Assert.True(course.Whirlix.IsSpinning, $"It ended at {course.Body.Position} with frames of {frame} s.");
            Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 200, 250);
            Assert.InRange(course.Body.Position.Y, -0.1f, 1.5f);
        }
    }

    [Fact]
    public void A_flight_over_a_chasm_allocates_nothing()
    {
        Throw(new Vector3(0, 9, Edge + 1), 36);
        course.Step(2);
        Assert.Equal(0, Garbage.Of(() => course.Step(8), check: () => Assert.True(course.Whirlix.IsSpinning)));
    }

    [Fact]
    public void Land_and_road_end_at_the_same_edge()
    {
        course.Level("Level_Test");
        foreach (var u in (float[])[0, 2.2f, 2.4f, 3])
        {
            Assert.Equal(0, Land.Height(u, Edge), 0.1f);
            Assert.Equal(-12, Land.Height(u, Edge + 1), 1f);
            Assert.Equal(-12, Land.Height(u, FarEdge - 1), 1f);
            Assert.Equal(0, Land.Height(u, FarEdge), 0.1f);
        }

        // Far out it ends, and all that one puts on the road hangs at the road's height.
        Assert.InRange(Land.Height(70, (Edge + FarEdge) / 2), -2, 40);
        Assert.Equal(0, Land.PoseAt(Edge + 5, 0).Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(30, false)]
    [InlineData(250, false)]
    [InlineData(250, true)]
    public void A_run_fails_in_a_zone_however_fast_and_each_time_anew(float speedKmh, bool breaks)
    {
        course.Flat().Put(new FailZone { Z = 40, HalfLength = 0.5f, HalfWidth = 3, DisassembleOnFail = breaks });
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        for (var run = 0; run < 2; run++)
        {
            course.Relaunch().Step(5);
            // Beside it one passes.
            (course.Body.Position, course.Body.Velocity) = (new Vector3(5, 0, 35), new Vector3(0, 0, Speed.ToMps(speedKmh)));
            course.Step(20);
            Assert.True(course.Whirlix.IsSpinning);

            // A hop leads nobody over it.
            (course.Body.Position, course.Body.Velocity) = (new Vector3(0, 0.3f, 35), new Vector3(0, 0, Speed.ToMps(speedKmh)));
            course.StepUntil(() => !course.Whirlix.IsSpinning);
            Assert.InRange(LastRunResult.Current.EndPosition.Z, 38, 41);
            Assert.True(course.Whirlix.IsCoasting);
            course.StepUntil(() => !course.Whirlix.IsCoasting);
            Assert.Equal(breaks, course.Whirlix.IsDisassembled);
        }
    }

    [Theory]
    [InlineData(9, false)]
    [InlineData(-9, true)]
    public void A_bridge_leads_over_a_swamp_at_its_height(float x, bool passes)
    {
        var land = new CourseLand(new CourseData { Bridges = [new BridgePath { Z = 10, ToZ = 90, Waypoints = [new(50, -9)] }] });
        new FailZone { Z = 50, HalfLength = 1, HalfWidth = 15 }.PutOn(course.Flat().NewObject("things").Transform, land);
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Relaunch().Step(5);
        (course.Body.Position, course.Body.Velocity) = (new Vector3(x, 0, 45), new Vector3(0, 0, 20));

        course.Step(25);

        Assert.InRange(course.Body.Position.Z, 50, 60);
        Assert.Equal(passes, course.Whirlix.IsSpinning);
    }

    [Fact]
    public void A_level_says_how_low_one_may_fall()
    {
        Throw(Vector3.Zero, 0);
        // Into the hollow beside the road.
        (course.Body.Position, course.Body.Velocity) = (new Vector3(-14, 0, 943), new Vector3(0, -4, 5));
        course.StepUntil(() => !course.Whirlix.IsSpinning);

        Assert.NotNull(LastRunResult.Current.Fail);
        Assert.InRange(course.Body.Position.Y, -3.5f, -3);
    }

    [Fact]
    public void A_chasm_comes_and_goes_with_the_file_while_the_game_runs()
    {
        using var folder = new TestFolder();
        using var game = new RunningGame(level: 1);
        game.RunToIdle();
        using var log = new LogLines("levels/Level_1.json");
        var index = game.World.Get<ContentStore>().Index;
        index.LeaveOut(index.Get("levels/Level_1.json"));

        // There would be nothing below the finish.
        var goal = CurrentWhirlix.Instance.Controller!.WinDistanceMeters;
        var old = game.World.FindFirst<LevelCourse>();
        Write($$"""{ "z": {{goal - 5}}, "toZ": {{goal + 5}} }""");
        Assert.Contains("gaps[0].z", Assert.Single(log.All));
        Assert.Same(old, game.World.FindFirst<LevelCourse>());

        foreach (var (gap, isDeep) in ((string, bool)[])[("""{ "z": 15, "toZ": 60 }""", true), ("", false), ("""{ "z": 15, "toZ": 60 }""", true)])
        {
            Write(gap);
            game.RunUntil(() => game.World.FindFirst<LevelCourse>() is { } level && level != old);
            game.RunUntil(static () => !TestGame.Service<LevelAdvanceTransitionRunner>().IsRunning);
            old = game.World.FindFirst<LevelCourse>();
            game.Pull();
            game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Stopped);
            Assert.Equal(isDeep, LastRunResult.Current.Fail is { IsIntoChasm: true });
            Assert.Equal(isDeep, LastRunResult.Current.Distance < 17);
            game.GoOn();
            game.RunUntil(static () => GameEvents.CurrentScreen == ScreenType.Idle);
        }

        Assert.Empty(game.Errors);

        void Write(string gaps)
        {
            index.Add(folder.Write("levels/Level_1.json", $$"""{ "length": 900, "gaps": [{{gaps}}] }"""));
            game.Do(TestGame.Service<FileReloader>().ReadAnew);
        }
    }

    private void Throw(Vector3 place, float speedKmh, float upwards = 0)
    {
        if (CurrentWhirlix.Instance.Controller is null)
        {
            CurrentWhirlix.Instance.Controller = course.Whirlix;
            course.Level("Level_Test");
            course.World.FindFirst<SegmentStreamController>()!.Subject = course.Whirlix.Transform;
        }

        course.Relaunch().Step(5);
        (course.Body.Position, course.Body.Velocity) = (place, new Vector3(0, upwards, Speed.ToMps(speedKmh)));
    }
}
