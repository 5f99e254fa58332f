using System.Numerics;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.LandShape;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.World;

/// <summary>
/// Plays a level as many careless players do: any pull, any upgrades, a boost at any time, a stick that turns at random or stays at one side. It can
/// also throw the whirlix at the borders of the land. The same seed plays the same runs.
/// </summary>
internal sealed class RandomPilot : IDisposable
{
    private const int MaxUpgrade = 10;
    private const float LongestSeconds = 120;

    /// <summary>After a win the whirlix rolls on; that long somebody looks on.</summary>
    private const float SecondsAfterEnd = 15;

    private const float ThrowMps = 45;

    /// <summary>In steps, so that most boosts come within the first seconds.</summary>
    private const int BoostEvery = 200;

    private readonly IntParameter booster = new();
    private readonly TestCourse course;
    private readonly LauncherHandlingSO launcher = TestCourse.Settings.Get<LauncherHandlingSO>();
    private readonly WhirlixStatsSO stats;
    private readonly Random random;
    private Vector2 stick;
    private int played;

    public RandomPilot(int level, int seed)
    {
        random = new Random(seed);
        course = TestCourse.WithShippedBalance(new PlayerBoostProvider(LevelSettingsSO.Load(TestCourse.Settings), booster));
        stats = course.Enter(level);
        course.Steer(_ => stick);
        course.Step(5);
        Land = course.World.FindFirst<LevelCourse>()!.Land;
    }

    private delegate Vector2 Habit();

    public CourseLand Land { get; }

    public void Dispose() => course.Dispose();

    public PlayedRun Play(bool isThrown)
    {
        var upgrades = random.Next(3) == 0 ? MaxUpgrade : random.Next(MaxUpgrade + 1);
        booster.Value = random.Next(MaxUpgrade + 1);
        var charge = random.Next(2) == 0 ? 1 : float.Lerp(launcher.MinLaunchPullChargePercent / 100, 1, random.NextSingle());
        var aim = Rotations.FromEuler(0, Around(launcher.AimYawMaxDegrees), 0);
        course.Whirlix.Configure(stats, upgrades, upgrades);
        course.Relaunch(course.Whirlix.GetLaunchPowerBreakdown().Applied(charge), Vector3.Transform(Vector3.UnitZ, aim));
        if (isThrown)
            ThrowAtBorder();

        Habit[] habits = [() => -Vector2.UnitX, () => Vector2.UnitX, AlongTheRoad, Anywhere, Anywhere];
        var run = new PlayedRun { Number = played++, IsThrown = isThrown };
        Follow(run, habits[random.Next(habits.Length)]);
        return run;
    }

    private void Follow(PlayedRun run, Habit habit)
    {
        var start = course.Seconds;
        var afterEnd = 0f;
        while (course.Seconds - start < LongestSeconds && afterEnd < SecondsAfterEnd && (afterEnd == 0 || course.Body.Velocity.Length() > 0.3f))
        {
            stick = habit();
            if (random.Next(BoostEvery) == 0)
                course.Whirlix.Boost.TryStartBoost();

            course.Step();
            run.See(course.Body.Position, Land);
            if (course.Whirlix.IsSpinning)
                run.Follow(course.Whirlix, course.Seconds - start);
            else
                afterEnd += Clock.FixedDelta;
        }

        run.Phase = course.Whirlix.Phase;
    }

    private float Around(float reach) => ((random.NextSingle() * 2) - 1) * reach;

    private Vector2 Anywhere() => random.Next(25) > 0 ? stick : new Vector2(Around(1), random.NextSingle());

    private Vector2 AlongTheRoad() => course.StickAlong(Land.Line);

    private void ThrowAtBorder()
    {
        course.Step();
        var z = float.Lerp(CourseLand.StartZ + Bluffs.BehindStart, Land.EndZ - 30, random.NextSingle());
        course.Body.Position = Land.PoseAt(z, Around(100)).Position + new Vector3(0, 0.5f + (2 * random.NextSingle()), 0);
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        course.Body.Velocity = new Vector3(sin * ThrowMps, random.NextSingle() * 5, cos * ThrowMps);
    }
}

/// <summary>How a run went.</summary>
internal sealed record PlayedRun
{
    private const float CreepingKmh = 10;
    private const float FastKmh = 45;

    private float? creepingSince;

    /// <summary>Counted from 0, among those of its pilot.</summary>
    public required int Number { get; init; }

    public required bool IsThrown { get; init; }

    public float Seconds { get; private set; }

    /// <summary>How long it went on after it had nearly stopped. Nobody likes to watch that.</summary>
    public float CreepingSeconds => Seconds - (creepingSince ?? Seconds);

    public WhirlixPhase Phase { get; set; }

    /// <summary>From the road's edge.</summary>
    public float FarthestAside { get; private set; }

    public float LeastZ { get; private set; }

    public float FarthestZ { get; private set; }

    /// <summary>Above the ground; negative once it fell.</summary>
    public float Lowest { get; private set; }

    public void Follow(WhirlixController whirlix, float seconds)
    {
        Seconds = seconds;
        var speed = whirlix.GetPlanarSpeedKmh();
        if (speed > FastKmh || whirlix.Boost.IsBoostActive)
            creepingSince = null;
        else if (speed < CreepingKmh)
            creepingSince ??= seconds;
    }

    public void See(Vector3 place, CourseLand land)
    {
        FarthestAside = MathF.Max(FarthestAside, land.FromEdge(place.X, place.Z));
        (LeastZ, FarthestZ) = (MathF.Min(LeastZ, place.Z), MathF.Max(FarthestZ, place.Z));
        Lowest = MathF.Min(Lowest, place.Y - land.Height(place.X, place.Z));
    }

    /// <summary>On a cliff's face a hand's breadth sideways is a metre in height, so that much is no fall.</summary>
    public bool StayedOn(CourseLand land) =>
        Lowest > -2 && FarthestAside < Bluffs.Offsets[^1] && LeastZ > CourseLand.StartZ && FarthestZ < land.EndZ;
}
