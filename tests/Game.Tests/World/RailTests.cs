using System.Numerics;
using Environment.Props;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.LandShape;

namespace Game.Tests.World;

/// <summary>Every rail of the shipped levels.</summary>
public sealed class RailTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();
    private Vector2? stick;

    /// <summary>To the right of where the whirlix travels, which on a circle is everywhere.</summary>
    private int push;

    public static IEnumerable<TheoryDataRow<int>> Levels => LevelRunTests.Levels;

    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    public void Dispose() => course.Dispose();

    [Theory]
    [MemberData(nameof(Levels))]
    public void Rails_carry_what_comes_into_their_mouth_and_nothing_else_and_no_run_hangs_on_them(int level)
    {
        foreach (var rail in Enter(level))
        {
            foreach (var (speedKmh, aside) in new[] { (40, -1.2f), (80, 0), (130, 1.2f), (200, 0.5f) })
                RideToTheEnd(rail, speedKmh, aside);

            // In its middle a rail bends back to the road.
            var bend = rail.Circle == 0 ? -MathF.Sign(rail.Bow) : MathF.Sign(rail.Circle);
            HoldOn(rail, bend);
            FallOff(rail, -bend);

            // Past it on the free half of the road, if it leaves one, across its mouth, and across below it.
            if (rail.U != 0)
                DrivePast(rail, 0, -MathF.Sign(rail.U) * (Land.Line.At(rail.Z).HalfWidth - 0.6f), 0);

            // On a ridge that leads down its slope.
            if (Land.Ridges.LowWayAt(rail.Z + 11) > 0)
                continue;

            DrivePast(rail, 11, rail.U - 3, 60);
            DrivePast(rail, 20, rail.U + 3, -60);
        }
    }

    private void RideToTheEnd(Rail rail, float speedKmh, float aside)
    {
        Approach(rail, speedKmh, aside);
        course.Step(15);
        Assert.True(course.Whirlix.IsOnRail, $"{speedKmh} km/h, {aside} m beside the middle of the rail at {rail.Z}");

        for (var last = course.Body.Velocity; course.Whirlix.IsOnRail; last = course.Body.Velocity)
        {
            course.Step();
            var jerk = Vector3.Distance(course.Body.Velocity, last);
            Assert.True(jerk < 5, $"{jerk} m/s in a step at {course.Body.Position}, {last}, {course.Body.Velocity}");
        }

        Assert.InRange(course.Body.Position.Z - rail.ToZ, -0.5f, 1.5f);
        course.StepUntil(() => course.Whirlix.IsTouchingGround);
        Assert.InRange(course.Body.Position.Z - rail.ToZ, 0, 14);
        Assert.True(Land.FromEdge(course.Body.Position.X, course.Body.Position.Z) < -0.5f);
        Assert.False(course.Whirlix.IsDisassembled);
    }

    private void HoldOn(Rail rail, int side)
    {
        Push(rail, side);
        if (rail.Circle == 0)
            course.StepUntil(() => course.Body.Position.Z > float.Lerp(rail.Z, rail.ToZ, 0.8f));
        else
            course.Step((int)(MathF.PI / 2 * MathF.Abs(rail.Circle) / course.Body.Velocity.Length() / Clock.FixedDelta));

        Assert.True(course.Whirlix.IsOnRail);
    }

    private void Push(Rail rail, int side)
    {
        Approach(rail, 90, 0);
        course.StepUntil(() => course.Body.Position.Z > float.Lerp(rail.Z, rail.ToZ, rail.Circle == 0 ? 0.3f : 0.45f));
        push = side;
    }

    private Vector2 Aside()
    {
        var ahead = course.Body.Velocity.Planar().NormalizedOrZero();
        return new Vector2(ahead.Z, -ahead.X) * push;
    }

    private void FallOff(Rail rail, int side)
    {
        Push(rail, side);
        course.StepUntil(() => !course.Whirlix.IsOnRail);
        Assert.InRange(course.Body.Position.Z, rail.Z, rail.ToZ - 5);

        (stick, push) = (null, 0);
        course.RunToEnd(60);
        course.Step(50);
        Assert.True(course.Whirlix.IsDisassembled || course.Body.Position.Y > Land.Height(course.Body.Position.X, course.Body.Position.Z) - 0.5f);
    }

    private void DrivePast(Rail rail, float along, float u, float yaw)
    {
        Approach(rail with { Z = rail.Z + along }, 80, u - rail.U, yaw);
        for (var i = 0; i < 15; i++)
        {
            course.Step();
            Assert.False(course.Whirlix.IsOnRail, $"The rail at {rail.Z} caught a whirlix at {course.Body.Position.Z}.");
        }

        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 60, 90);
    }

    private IReadOnlyList<Rail> Enter(int level)
    {
        course.Enter(level);
        course.Steer(_ => push != 0 ? Aside() : stick ?? course.StickAlong(Land.Line));
        course.Step(5);
        return TestCourse.Data(level).Rails;
    }

    /// <summary>Lets the whirlix come along the road, a moment before the rail's mouth or its ramp.</summary>
    private void Approach(Rail rail, float speedKmh, float aside, float yaw = 0)
    {
        course.Relaunch();
        course.Step();
        (stick, push) = (Vector2.Zero, 0);
        var (place, rotation) = Land.PoseAt(rail.Z - (rail.HasRamp ? 11 : 7), rail.U + aside);
        course.Body.Position = place + new Vector3(0, 0.02f, 0);
        // Only one tile wakes in a frame.
        course.Body.Velocity = Vector3.Zero;
        course.Step(5);
        course.Body.Velocity = Vector3.Transform(Vector3.UnitZ, rotation * Rotations.FromEuler(0, yaw, 0)) * (speedKmh / 3.6f);
    }
}
