/*
 * Throws a running whirlix into water and checks how its run ends: as a failure with a surface
 * height, coasting down and falling apart, or staying whole where the settings or the level say
 * so. Each test loads a level, launches and steps a little, then Throw overwrites the body's place
 * and velocity and StepUntil waits for the spin to end. The outcome is read from the static
 * LastRunResult.Current as well as from the whirlix itself, so a check belongs to the latest run
 * only. The test course is made anew for each case and disposed after it.
 */
using System.Numerics;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.LandShape;
using Kestrun.Whirlix;

namespace Game.Tests.World;

public sealed class WaterTests : IDisposable
{
    /// <summary>The pond of level 1, left of the road.</summary>
    private const float PondZ = 407;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    public void Dispose() => course.Dispose();

    /// <summary>
    /// A height of 0 sends the whirlix from the shore along -X; any other height drops it from the
    /// air along +Z. So (40, 4) starts at 399, which is 8 before PondZ, and 4 above the road line,
    /// at 40 km/h.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(60, 0)]
    [InlineData(160, 0)]
    [InlineData(40, 4)]
    [InlineData(5, 8)]
    public void Water_swallows_a_whirlix_however_it_comes_and_the_next_run_begins_clean(float speedKmh, float height)
    {
        course.Enter(1);
        course.AddPart("Dome");
        course.Launch().Step(5);
        // From the shore, or out of the air.
        var start = height > 0 ? Land.PoseAt(PondZ - 8, -11).Position : FindShore();
        // Both ways of starting get their height from the road line at the pond, so the ground
        // under the chosen place has no influence.
        start.Y = Land.Line.At(PondZ).Y + height;
        Throw(start, Speed.ToMps(speedKmh) * (height > 0 ? Vector3.UnitZ : -Vector3.UnitX));
        course.StepUntil(() => !course.Whirlix.IsSpinning);

        // Taken at the moment the spin ends, while the body still coasts. The later distances are
        // measured from here, so no step may come in between.
        var end = course.Body.Position;
        var fail = LastRunResult.Current.Fail!;
        Assert.Equal(WhirlixPhase.Stopped, course.Whirlix.Phase);
        Assert.Equal(fail.SurfaceHeight!.Value, LastRunResult.Current.EndPosition.Y, 0.01f);
        Assert.InRange(Vector3.Distance(LastRunResult.Current.EndPosition, end), 0.4f, 1.5f);
        Assert.True(course.Whirlix.IsCoasting);

        course.StepUntil(() => course.Whirlix.IsDisassembled);
        Assert.InRange(course.Body.Position.Y, fail.SurfaceHeight.Value - 3, fail.SurfaceHeight.Value - 0.4f);
        Assert.InRange(Vector3.Distance(course.Body.Position, end), 0.3f, 6.5f);

        // Gives the pieces 200 steps to come to rest; by then each settler must have switched
        // itself off below the surface.
        course.Step(200);
        var pieces = course.World.FindAll<UnderwaterPieceSettler>(includeInactive: true).ToList();
        Assert.NotEmpty(pieces);
        Assert.All(pieces, piece => Assert.False(piece.Enabled));
        Assert.All(pieces, piece => Assert.True(piece.Transform.Position.Y < fail.SurfaceHeight));

        // Also the second time, in the same lake.
        course.Relaunch().Step(5);
        Assert.False(course.Whirlix.IsCoasting || course.Whirlix.IsDisassembled);
        Assert.Empty(course.World.FindAll<UnderwaterPieceSettler>(includeInactive: true));
        // Aims at the place where the first run ended, one unit above the first start, so that the
        // relaunched whirlix has to meet the same water again.
        Throw(end with { Y = start.Y + 1 }, Vector3.UnitZ * 8);
        course.StepUntil(() => !course.Whirlix.IsSpinning);
        Assert.NotNull(LastRunResult.Current.Fail);
    }

    [Theory]
    [InlineData("{}", true)]
    [InlineData("""{ "coastThroughOnFail": false }""", false)]
    public void Designers_may_let_a_whirlix_stay_whole(string lake, bool coasts)
    {
        // With two dollar signs only double braces are filled in, so the single ones stay JSON:
        // the first case becomes { "lake": {} } and shows what happens when nothing is set.
        course.With("WhirlixSettings/RoadThings", $$"""{ "lake": {{lake}} }""").Enter(1);
        course.Launch().Step(5);
        Throw(FindShore(), Speed.ToMps(60) * -Vector3.UnitX);
        course.StepUntil(() => !course.Whirlix.IsSpinning);
        Assert.Equal(coasts, course.Whirlix.IsCoasting);

        // Without coasting this condition is already met, and the 50 steps that follow are the
        // whole wait.
        course.StepUntil(() => !course.Whirlix.IsCoasting);
        course.Step(50);
        Assert.False(course.Whirlix.IsDisassembled);
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 0, 5);
    }

    [Fact]
    public void A_lake_may_differ_from_the_others()
    {
        course.Level("Level_Test");
        // Assigned by hand before the launch, which the tests that go through Enter do without.
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Launch().Step(5);
        Throw(new Vector3(14, 1, 943), Vector3.UnitZ * 5);
        course.StepUntil(() => !course.Whirlix.IsSpinning);
        Assert.NotNull(LastRunResult.Current.Fail?.SurfaceHeight);

        course.Step(300);
        Assert.False(course.Whirlix.IsDisassembled);
    }

    /// <summary>
    /// Tries 100 places from 0 to -9.9 in steps of 0.1 and takes the last one where surface and
    /// ground are exactly equal. Last throws if there is none.
    /// </summary>
    private Vector3 FindShore() => Enumerable.Range(0, 100).Select(step => Land.PoseAt(PondZ, -0.1f * step).Position)
        .Last(place => Land.Surface(place.X, place.Z) == Land.Height(place.X, place.Z));

    /// <summary>
    /// Sets place and velocity only, so the spin that the launch gave is not touched here.
    /// </summary>
    private void Throw(Vector3 place, Vector3 velocity) => (course.Body.Position, course.Body.Velocity) = (place, velocity);
}
