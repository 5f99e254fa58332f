using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>
/// The spinning top from launch to rest. It owns the phase of the run and the order in which a physics step moves it; how
/// each step works lives in the classes it calls.
/// </summary>
public sealed partial class WhirlixController : Component, IWhirlixMotionSource
{
    private WhirlixStatsSO? stats;
    private int spinnerLevel;
    private int launcherLevel;
    private float runStartZ;
    private Vector3? launchDirection;
    private bool hasRunEnded;

    /// <summary>Raised on every change, when all of the whirlix has taken the new phase.</summary>
    public event Action<WhirlixPhase>? PhaseChanged;

    /// <summary>Once a run, whatever ends it.</summary>
    public event Action? RunEnded;

    /// <summary>The whirlix is ready for the next run.</summary>
    public event Action? RunReset;

    public WhirlixServices Services { get; set; } = new();

    public WhirlixPhase Phase { get; private set; }

    public bool IsAttached => Phase == WhirlixPhase.Attached;

    public bool IsSpinning => Phase == WhirlixPhase.Spinning;

    public bool HasLaunched => Phase is WhirlixPhase.Spinning or WhirlixPhase.Stopped or WhirlixPhase.Win;

    /// <summary>0 when the level can't be won by distance.</summary>
    public float WinDistanceMeters => stats?.GetWinDistanceMeters() ?? 0;

    public bool IsWinDistanceReached => IsSpinning && WinDistanceMeters > 0 && DistanceSinceLaunch >= WinDistanceMeters;

    /// <summary>Along the course; nothing behind the start.</summary>
    public float DistanceSinceLaunch => MathF.Max(Transform.Position.Z - runStartZ, 0);

    public bool IsOnGround => throw new NotSupportedException("The ground isn't probed yet.");

    public WhirlixSurfaceType CurrentSurfaceType => throw new NotSupportedException("Surfaces aren't tracked yet.");

    public WhirlixSurfaceSample CurrentSurfaceSample => throw new NotSupportedException("Surfaces aren't tracked yet.");

    public float BaseLaunchPower => Services.LaunchPower?.BasePower ?? LaunchPowerBreakdown.Default.Base;

    public float LaunchPowerTotal => GetLaunchPowerBreakdown().Total;

    public LaunchPowerBreakdown GetLaunchPowerBreakdown() => Services.LaunchPower?.Evaluate(
        Services.UpgradeLevel(WhirlixUpgradeChannel.Launcher, launcherLevel),
        Services.UpgradeLevel(WhirlixUpgradeChannel.Spinner, spinnerLevel)) ?? LaunchPowerBreakdown.Default;

    public float GetPlanarSpeedKmh() => throw new NotSupportedException("The body doesn't move yet.");

    /// <summary>Along the ground. False between runs and for a launch straight up.</summary>
    public bool TryGetLaunchDirection(out Vector3 direction)
    {
        direction = launchDirection?.Planar().NormalizedOrZero() ?? Vector3.Zero;
        return direction != Vector3.Zero;
    }

    /// <summary>Prepares a new whirlix, or one that was upgraded, for the level.</summary>
    public void Configure(WhirlixStatsSO? levelStats, int newSpinnerLevel, int newLauncherLevel)
    {
        stats = levelStats;
        spinnerLevel = Math.Max(newSpinnerLevel, 0);
        launcherLevel = Math.Max(newLauncherLevel, 0);
        LastRunResult.ClearAll();
        BeginAtRest();
        SetPhase(WhirlixPhase.Upgrade);
        RunReset?.Invoke();
    }

    /// <summary>Begins a run. The launcher has just pushed the body.</summary>
    public void Launch(Vector3 direction)
    {
        LastRunResult.ClearFailInfo();
        LastRunResult.SetBestDistanceInfo(0, false);
        Services.AirTime?.ResetForRun();
        Services.Diamonds?.Reset();
        Services.Distance?.ResetForRun();
        Services.Progress?.Begin(this);
        runStartZ = Transform.Position.Z;
        launchDirection = direction;
        SetPhase(WhirlixPhase.Spinning);
    }

    /// <summary>Puts the whirlix together again, at rest, for the launcher to take it back.</summary>
    public void ResetRun()
    {
        LastRunResult.ClearFailInfo();
        BeginAtRest();
        SetPhase(WhirlixPhase.Upgrade);
        RunReset?.Invoke();
    }

    /// <summary>Shows the whirlix for upgrades. Does nothing during a run.</summary>
    public void EnterUpgrade()
    {
        if (IsAttached)
            SetPhase(WhirlixPhase.Upgrade);
    }

    /// <summary>Makes the whirlix ready to be pulled, after it was shown for upgrades.</summary>
    public void ReturnToAttached()
    {
        if (Phase == WhirlixPhase.Upgrade)
            SetPhase(WhirlixPhase.Attached);
    }

    /// <summary>Ends the run as won if it has come far enough, and tells whether it did.</summary>
    public bool TryWin()
    {
        if (!IsWinDistanceReached)
            return false;

        EndRun(WhirlixPhase.Win);
        return true;
    }

    /// <summary>Ends the run in a fail zone, unless it is already won.</summary>
    /// <param name="point">Where the run counts as ended.</param>
    /// <param name="travelDirection">Along the ground.</param>
    /// <param name="fail">What the zone does with the whirlix.</param>
    public void FailInZone(Vector3 point, Vector3 travelDirection, RunFail fail)
    {
        if (!IsSpinning || TryWin())
            return;

        LastRunResult.RecordFail(point, travelDirection, point.Z - runStartZ, fail);
        FinishRun(WhirlixPhase.Stopped);
    }

    private void EndRun(WhirlixPhase end)
    {
        LastRunResult.ClearFailInfo();
        LastRunResult.SetDistance(DistanceSinceLaunch);
        LastRunResult.SetEndPose(Transform.Position, Transform.Forward.Planar());
        FinishRun(end);
    }

    private void FinishRun(WhirlixPhase end)
    {
        Services.Progress?.Flush();
        SetPhase(end);
        if (hasRunEnded)
            return;

        hasRunEnded = true;
        RunEnded?.Invoke();
    }

    private void BeginAtRest()
    {
        hasRunEnded = false;
        runStartZ = Transform.Position.Z;
        launchDirection = null;
    }

    private void SetPhase(WhirlixPhase phase)
    {
        if (Phase == phase)
            return;

        Phase = phase;
        PhaseChanged?.Invoke(phase);
    }
}
