using System.Globalization;
using System.Numerics;
using Engine.Physics;
using Environment.Props;
using Game.Core;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.LandShape;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.World;

/// <summary>Where ramps of the shipped levels lead those who don't steer. <c>scripts/ramps</c> tells it of all.</summary>
public sealed class RampLandingTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>As players read it. Physics has twice as much.</summary>
    private static readonly int[] Speeds = [50, 90];

    /// <summary>In which nothing hard stands in the way after a landing.</summary>
    private const float FreeSeconds = 1;

    /// <summary>On all sides of the whirlix, since nobody comes just as it does here.</summary>
    private const float FreeMetres = 1.5f;

    private readonly TestCourse course = TestCourse.WithShippedBalance();
    private readonly Collider[] near = new Collider[1];

    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    public void Dispose() => course.Dispose();

    [Theory]
    [MemberData(nameof(RandomRunTests.Levels), MemberType = typeof(RandomRunTests))]
    public void Ramps_lead_back_to_the_road_and_nothing_hard_stands_where_one_lands(int level)
    {
        course.Enter(level);
        var wrong = new List<string>();
        foreach (var ramp in TestCourse.Data(level).Ramps)
        {
            foreach (var speed in Speeds)
            {
                var landing = Jump(ramp, MathF.Max(2 * speed, ramp.MinPlanarSpeedKmh));
                var isWrong = landing.Obstacle is not null || (landing.FromRoad > 0 && !ramp.LeadsAway);
                var told = Tell($"level {level}, ramp at {ramp.Z} m, {speed} km/h: {(isWrong ? "WRONG" : "good")}, {landing}");
                output.WriteLine(told);
                if (isWrong)
                    wrong.Add(told);
            }
        }

        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    private static string Tell(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    private Landing Jump(Ramp ramp, float speedKmh)
    {
        course.Whirlix.ResetRun();
        course.Body.Position = Land.PoseAt(ramp.Z - 5, ramp.U).Position + new Vector3(0, 0.02f, 0);
        course.Step();
        course.Launch(1).Step();
        var way = Vector3.Transform(Land.Line.DirectionAt(ramp.Z), Rotations.FromEuler(0, ramp.YawDegrees, 0));
        course.Body.Velocity = way * Speed.ToMps(speedKmh);
        course.StepUntil(() => course.Whirlix.Flight.IsOn);
        course.StepUntil(() => !course.Whirlix.Flight.IsOn || !course.Whirlix.IsSpinning);
        var place = course.Body.Position;
        return new Landing(place.Z, course.Whirlix.IsOnRail ? 0 : FromRoad(place), FindObstacle());
    }

    /// <summary>Bridges, second roads and ice are roads too.</summary>
    private float FromRoad(Vector3 place) => course.Whirlix.CurrentSurfaceType == WhirlixSurfaceType.Ice
        ? 0
        : course.World.FindFirst<LevelCourse>()!.FromRoad(place);

    /// <summary>Null when the way is free.</summary>
    private string? FindObstacle()
    {
        for (var end = course.Seconds + FreeSeconds; course.Seconds < end && course.Whirlix.Phase != WhirlixPhase.Win; course.Step())
        {
            var place = course.Body.Position;
            if (!course.Whirlix.IsSpinning)
                return Tell($"the run ends at {place.Z:0} m");

            if (course.Physics.OverlapSphere(place, FreeMetres, near, LayerMask.Of(Layers.Obstacle), triggers: false) > 0)
                return Describe(near[0].Bounds);
        }

        return null;
    }

    private string Describe(Bounds obstacle)
    {
        var (middle, size) = (obstacle.Center, obstacle.Size);
        return Tell($"in the way at z {middle.Z:0}, u {middle.X - Land.Line.At(middle.Z).X:0.0}: {size.Y:0.0} m high, {size.X:0.0} m wide");
    }

    /// <param name="Z">Where it is.</param>
    /// <param name="FromRoad">Metres beside its edge; less than 0 on the road.</param>
    /// <param name="Obstacle">What stands there, or in the way right after it.</param>
    private readonly record struct Landing(float Z, float FromRoad, string? Obstacle)
    {
        public override string ToString() =>
            Tell($"lands at {Z:0} m, {(FromRoad > 0 ? Tell($"{FromRoad:0.0} m beside") : "on")} the road{(Obstacle is null ? "" : $"; {Obstacle}")}");
    }
}
