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

    private readonly TestCourse course = TestCourse.WithShippedBalance();
    private readonly LauncherHandlingSO launcher = TestCourse.Settings.Get<LauncherHandlingSO>();
    private readonly Pilot pilot;
    private readonly bool steers;
    private readonly WhirlixStatsSO stats;
    private Helm? helm;

    /// <param name="pilot">Named as on the command line, or "straight": a good player who never steers, to see what short cuts are worth.</param>
    public PilotRuns(int level, string pilot)
    {
        steers = pilot != "straight";
        this.pilot = Pilot.Named(steers ? pilot : "good");
        stats = course.Enter(level);
        course.Steer(_ => new Vector2(Math.Clamp((helm?.TurnNow(course.Whirlix, course.Seconds) ?? 0) * StickPerDegree, -1, 1), 0));
        course.Step(5);
    }

    public float Goal => course.Whirlix.WinDistanceMeters;

    public void Dispose() => course.Dispose();

    /// <param name="upgrades">Of the whirlix and its launcher.</param>
    /// <param name="seed">Another one pulls a little otherwise; even ones take the other way where the road parts.</param>
    public PilotRun Play(int upgrades, int seed)
    {
        var random = new Random(seed);
        var pull = float.Lerp(pilot.LeastPull, SelfPlay.PullBeyond, random.NextSingle()) * launcher.FullPullPixels;
        var aside = pull * pilot.AimError * ((random.NextSingle() * 2) - 1);
        course.Whirlix.Configure(stats, upgrades, upgrades);
        var power = course.Whirlix.GetLaunchPowerBreakdown().Applied(MathF.Min(1, pull / launcher.FullPullPixels));
        course.Relaunch(power, Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, -aside * launcher.HorizontalAimSensitivity, 0)));
        helm = steers ? new Helm(pilot, course.World, leavesRoad: seed % 2 == 0) : null;
        return Follow();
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
