namespace Kestrun.Whirlix;

/// <summary>
/// The spinning top from launch to rest. It owns the phase of the run and the order in which a physics step moves it; how
/// each step works lives in the classes it calls.
/// </summary>
[ExecutionOrder(LateOrder.Visuals)]
public sealed partial class WhirlixController : Component, IWhirlixMotionSource
{
    private WhirlixStatsSO? stats;
    private int configuredSpinnerLevel;
    private int configuredLauncherLevel;
    private Vector3 launchDirection;
    private bool hasRunEnded;

    /// <summary>Raised on every change, when all of the whirlix has taken the new phase.</summary>
    public event Action<WhirlixPhase>? PhaseChanged;

    /// <summary>Once a run, whatever ends it.</summary>
    public event Action? RunEnded;

    /// <summary>The whirlix is ready for the next run.</summary>
    public event Action? RunReset;

    public WhirlixPhase Phase { get; private set; }

    public bool IsAttached => Phase == WhirlixPhase.Attached;

    public bool IsSpinning => Phase == WhirlixPhase.Spinning;

    public bool HasLaunched => Phase is WhirlixPhase.Spinning or WhirlixPhase.Stopped or WhirlixPhase.Win;

    /// <summary>0 when the level can't be won by distance.</summary>
    public float WinDistanceMeters => stats?.GetWinDistanceMeters() ?? 0;

    public bool IsWinDistanceReached => IsSpinning && WinDistanceMeters > 0 && DistanceSinceLaunch >= WinDistanceMeters;

    /// <summary>Where the run began, or will begin; its distance counts from here.</summary>
    public float RunStartZ { get; private set; }

    /// <summary>Along the course; nothing behind the start.</summary>
    public float DistanceSinceLaunch => MathF.Max(Transform.Position.Z - RunStartZ, 0);

    public float BaseLaunchPower => Services.LaunchPower?.BasePower ?? LaunchPowerBreakdown.Default.Base;

    public float LaunchPowerTotal => GetLaunchPowerBreakdown().Total;

    private int SpinnerLevel => Services.UpgradeLevel(WhirlixUpgradeChannel.Spinner, configuredSpinnerLevel);

    private int LauncherLevel => Services.UpgradeLevel(WhirlixUpgradeChannel.Launcher, configuredLauncherLevel);

    public LaunchPowerBreakdown GetLaunchPowerBreakdown() =>
        Services.LaunchPower?.Evaluate(LauncherLevel, SpinnerLevel) ?? LaunchPowerBreakdown.Default;

    /// <summary>Along the ground. False between runs and for a launch straight up.</summary>
    public bool TryGetLaunchDirection(out Vector3 direction)
    {
        direction = launchDirection.ProjectOnPlane(ground.SupportNormal).NormalizedOrZero();
        return direction != Vector3.Zero;
    }

    /// <summary>Prepares a new whirlix, or one that was upgraded, for the level.</summary>
    public void Configure(WhirlixStatsSO? levelStats, int spinnerLevel, int launcherLevel)
    {
        stats = levelStats;
        configuredSpinnerLevel = Math.Max(spinnerLevel, 0);
        configuredLauncherLevel = Math.Max(launcherLevel, 0);
        surface.Sampler = Services.Surfaces?.Create(stats, Transform);
        terrain.SwitchTo(surface.Type, SpinnerLevel);
        LastRunResult.ClearAll();
        WaitForLaunch();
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
        RunStartZ = Transform.Position.Z;
        launchDirection = direction.NormalizedOrZero();
        BeginMotion();
        SetPhase(WhirlixPhase.Spinning);
    }

    /// <summary>Puts the whirlix together again, at rest, for the launcher to take it back.</summary>
    public void ResetRun()
    {
        LastRunResult.ClearFailInfo();
        disassembly.Reassemble();
        motion.Body.IsKinematic = false;
        motion.Halt();
        ResetMotion();
        visuals.Reset();
        surface.Reset();
        WaitForLaunch();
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

        RecordEnd();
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

        LastRunResult.RecordFail(point, travelDirection, point.Z - RunStartZ, fail);
        EndRun(WhirlixPhase.Stopped);
    }

    /// <summary>
    /// Keeps a whirlix that has no ground below it where it is, until it is taken back. Else it would fall on for ever, and the
    /// camera after it.
    /// </summary>
    public void Hold() => motion.Body.IsKinematic = true;

    private void StopIfNotWon()
    {
        if (TryWin())
            return;

        RecordEnd();
        EndRun(WhirlixPhase.Stopped);
    }

    private void RecordEnd()
    {
        LastRunResult.ClearFailInfo();
        LastRunResult.SetDistance(DistanceSinceLaunch);
        LastRunResult.SetEndPose(Transform.Position, heading.Travel.Planar());
    }

    private void EndRun(WhirlixPhase end)
    {
        tip.Release();
        Services.Progress?.Flush();
        if (end == WhirlixPhase.Stopped)
        {
            visuals.CaptureStoppedPose();
            motion.Halt();
        }

        SetPhase(end);
        if (hasRunEnded)
            return;

        hasRunEnded = true;
        RunEnded?.Invoke();
    }

    private void WaitForLaunch()
    {
        hasRunEnded = false;
        RunStartZ = Transform.Position.Z;
        launchDirection = Vector3.Zero;
        SetPhase(WhirlixPhase.Upgrade);
        RunReset?.Invoke();
    }

    private void SetPhase(WhirlixPhase phase)
    {
        if (Phase == phase)
            return;

        Phase = phase;
        if (!phase.IsMoving())
            landingSwap.Reset();
        if (!HasLaunched && disassembly.IsBroken)
            disassembly.Reassemble();

        RefreshColliderStates();
        PhaseChanged?.Invoke(phase);
    }
}
