using System.Numerics;
using Game.Debug;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;

namespace Game.Tests.Balance;

/// <summary>The runs of a player on one level with any upgrades, without what lies between them. The same runs come again each time.</summary>
internal sealed class PilotRuns : IDisposable
{
    /// <summary>How far the stick on the screen moves for each degree off the way.</summary>
    private const float StickPerDegree = 0.06f;

    private const float PushSeconds = 0.3f;

    private readonly TestCourse course = TestCourse.WithShippedBalance();
    private readonly LauncherHandlingSO launcher = TestCourse.Settings.Get<LauncherHandlingSO>();
    private readonly Pilot pilot;
    private readonly bool steers;
    private readonly WhirlixStatsSO stats;
    private Helm? helm;
    private (float Side, float Until) push;

    /// <param name="pilot">Named as on the command line, or "straight": a good player who never steers, to see what short cuts are worth.</param>
    public PilotRuns(int level, string pilot)
    {
        steers = pilot != "straight";
        this.pilot = Pilot.Named(steers ? pilot : "good");
        stats = course.Enter(level);
        course.Steer(_ => new Vector2(Stick(), 0));
        course.Step(5);
    }

    public float Goal => course.Whirlix.WinDistanceMeters;

    public void Dispose() => course.Dispose();

    /// <param name="upgrades">Of the whirlix and its launcher.</param>
    /// <param name="seed">Another one pulls a little otherwise; even ones take the other way where the road parts.</param>
    public PilotRun Play(int upgrades, int seed)
    {
        Begin(upgrades, seed);
        return Follow();
    }

    /// <summary>Plays up to a moment. Then the player pushes the stick to one side, as a twitch does, and lets go for good.</summary>
    /// <param name="side">-1 left, 1 right.</param>
    /// <returns>Null when the run is over by then.</returns>
    public PushedRun? PlayAndPush(int upgrades, int seed, float seconds, int side)
    {
        Begin(upgrades, seed);
        for (var start = course.Seconds; course.Seconds < start + seconds && course.Whirlix.IsSpinning;)
            course.Step();

        if (!course.Whirlix.IsSpinning)
            return null;

        var metres = course.Whirlix.DistanceSinceLaunch;
        (helm, push) = (null, (side, course.Seconds + PushSeconds));
        Follow();
        return new PushedRun(metres, LastRunResult.Current.Fail is not null);
    }

    private float Stick() => course.Seconds < push.Until
        ? push.Side
        : Math.Clamp((helm?.TurnNow(course.Whirlix, course.Seconds) ?? 0) * StickPerDegree, -1, 1);

    private void Begin(int upgrades, int seed)
    {
        var random = new Random(seed);
        var pull = float.Lerp(pilot.LeastPull, SelfPlay.PullBeyond, random.NextSingle()) * launcher.FullPullPixels;
        var aside = pull * pilot.AimError * ((random.NextSingle() * 2) - 1);
        course.Whirlix.Configure(stats, upgrades, upgrades);
        var power = course.Whirlix.GetLaunchPowerBreakdown().Applied(MathF.Min(1, pull / launcher.FullPullPixels));
        course.Relaunch(power, Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, -aside * launcher.HorizontalAimSensitivity, 0)));
        (helm, push) = (steers ? new Helm(pilot, course.World, leavesRoad: seed % 2 == 0) : null, default);
    }

    private PilotRun Follow()
    {
        var (start, ride, longest) = (course.Seconds, 0f, 0f);
        while (course.Whirlix.IsSpinning && course.Seconds - start < 180)
        {
            course.Step();
            ride = course.Whirlix.IsOnRail ? ride + Clock.FixedDelta : 0;
            longest = MathF.Max(longest, ride);
        }

        var whirlix = course.Whirlix;
        return new PilotRun(
            whirlix.Phase == WhirlixPhase.Win, whirlix.Phase == WhirlixPhase.Win ? Goal : LastRunResult.Current.Distance,
            course.Seconds - start, longest);
    }
}

/// <param name="LongestRide">Seconds on a rail.</param>
internal sealed record PilotRun(bool HasWon, float Metres, float Seconds, float LongestRide);

/// <param name="Metres">Where the stick was pushed.</param>
/// <param name="IsLost">It ended in water or in a chasm, however much later.</param>
internal sealed record PushedRun(float Metres, bool IsLost);
