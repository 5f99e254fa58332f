using System.Numerics;
using Engine.Content;
using Environment.Props;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Road;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>Jumps from every ramp of the shipped levels.</summary>
public sealed class RampPlaceTests : IDisposable
{
    /// <summary>Most come as fast as this, or between.</summary>
    private static readonly float[] UsualKmh = [60, 90];

    private const float FastKmh = 155;

    private readonly TestCourse course = TestCourse.WithShippedBalance();
    private bool isSteered;

    public void Dispose() => course.Dispose();

    [Theory]
    [MemberData(nameof(LevelRunTests.Levels), MemberType = typeof(LevelRunTests))]
    public void Whoever_jumps_lands_on_the_road_or_beside_it_and_runs_on(int level)
    {
        course.Enter(level);
        var shipped = course.World.FindFirst<LevelCourse>()!;
        var land = shipped.Land;
        var file = course.World.Get<ContentStore>().Index.Get(LevelScenes.FileName($"Level_{level}"));
        course.Steer(_ => isSteered ? StickBackTo(land.Line) : Vector2.Zero);
        foreach (var ramp in ContentJson.Read<CourseData>(file).Ramps)
        {
            // A fast flight is so long that the road bends below it.
            foreach (var (speed, hand) in UsualKmh.Select(speed => (speed, false)).Append((FastKmh, true)))
            {
                isSteered = hand;
                // A little is lost on the way to the ramp.
                Approach(land, ramp, MathF.Max(speed, ramp.MinPlanarSpeedKmh + 5));
                var jump = $"{speed} km/h at {ramp.Z} m";
                course.StepUntil(() => course.Whirlix.Flight.IsOn);
                course.StepUntil(() => !course.Whirlix.Flight.IsOn);
                var (place, landed) = (course.Body.Position, course.Whirlix.GetPlanarSpeedKmh());
                Assert.True(shipped.FromRoad(place) < 3, $"{jump} leads {shipped.FromRoad(place)} m off the road.");

                course.Step(25);
                Assert.True(course.Whirlix.IsSpinning, $"{jump} ends the run at {place}.");
                Assert.True(course.Whirlix.GetPlanarSpeedKmh() > landed * 0.75f, $"{jump} ends at something near {place}.");
            }
        }
    }

    private void Approach(CourseLand land, Ramp ramp, float speedKmh)
    {
        course.Whirlix.ResetRun();
        course.Body.Position = land.PoseAt(ramp.Z - 5, ramp.U).Position + new Vector3(0, 0.02f, 0);
        course.Step();
        course.Launch(1).Step();
        var way = Vector3.Transform(land.Line.DirectionAt(ramp.Z), Rotations.FromEuler(0, ramp.YawDegrees, 0));
        course.Body.Velocity = way * Speed.ToMps(speedKmh);
    }

    /// <summary>The stick of somebody who wants to land on the road.</summary>
    private Vector2 StickBackTo(CourseLine road)
    {
        var (at, velocity) = (course.Body.Position, course.Body.Velocity);
        var reach = MathF.Max(8, velocity.Z * 0.6f);
        var travel = MathF.Atan2(velocity.X, velocity.Z);
        var wanted = MathF.Atan2(road.At(at.Z + reach).X - at.X, reach);
        var (sin, cos) = MathF.SinCos(travel + Math.Clamp((wanted - travel) * 4, -1, 1));
        return new Vector2(sin, cos);
    }
}
