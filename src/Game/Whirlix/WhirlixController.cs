namespace Kestrun.Whirlix;

/// <summary>
/// The spinning top from launch to rest. It owns the phase of the run and the order in which a physics step moves it; how
/// each step works lives in the classes it calls.
/// </summary>
[ExecutionOrder(LateOrder.Visuals)]
public sealed partial class WhirlixController : Component
{
    private WhirlixStatsSO? stats;
    private RunUpgrades upgrades = null!;
    private Vector3 launchDirection;

    /// <summary>Raised on every change, when all of the whirlix has taken the new phase.</summary>
    public event Action<WhirlixPhase>? PhaseChanged;

    /// <summary>Once a run, whatever ends it.</summary>
    public event Action<RunResult>? RunEnded;

    /// <summary>The whirlix is ready for the next run.</summary>
    public event Action? RunReset;

    /// <summary>The launcher's throw has become speed, in km/h, which takes a step.</summary>
    public event Action<float>? Thrown;

    /// <summary>With the force that drives the pieces apart, which also says how that sounds.</summary>
    public event Action<WhirlixDisassemblyScatterSettings>? Disassembled;

    public WhirlixPhase Phase { get; private set; }

    public bool IsAttached => Phase == WhirlixPhase.Attached;

    public bool IsSpinning => Phase == WhirlixPhase.Spinning;

    public bool HasLaunched => Phase is WhirlixPhase.Spinning or WhirlixPhase.Stopped or WhirlixPhase.Win;

    /// <summary>
    /// From the launcher to the goal, which stays where it is when the launcher is moved for a test. 0 when the level can't be won by distance.
    /// </summary>
    public float WinDistanceMeters => MathF.Max((stats?.GetWinDistanceMeters() ?? 0) - (Settings.TestLauncherPosition?.Y ?? 0), 0);

    public bool IsWinDistanceReached => IsSpinning && WinDistanceMeters > 0 && DistanceSinceLaunch >= WinDistanceMeters;

    /// <summary>Where the run began, or will begin; its distance counts from here.</summary>
    public float RunStartZ { get; private set; }

    /// <summary>Along the course; nothing behind the start.</summary>
    public float DistanceSinceLaunch => MathF.Max(Transform.Position.Z - RunStartZ, 0);

    /// <summary>What players read of the way, and what earns coins.</summary>
    public float CountedDistance => Settings.CountsFarthestMetre ? reach.Distance : DistanceSinceLaunch;

    public LaunchPowerBreakdown GetLaunchPowerBreakdown() =>
        Services.LaunchPower?.Evaluate(upgrades.Launcher, upgrades.Spinner, stats) ?? LaunchPowerBreakdown.Default;

    /// <summary>Along the ground. False between runs and for a launch straight up.</summary>
    public bool TryGetLaunchDirection(out Vector3 direction)
    {
        direction = launchDirection.ProjectOnPlane(ground.SupportNormal).NormalizedOrZero();
        return direction != Vector3.Zero;
    }

    /// <summary>Prepares a new whirlix, or one that was upgraded, for the level.</summary>
    public void Configure(WhirlixStatsSO? levelStats, int whirlixLevel, int launcherLevel)
    {
        stats = levelStats;
        upgrades.Configure(whirlixLevel, launcherLevel);
        Surface.Sampler = Services.Surfaces?.Create(stats, this);
        Terrain.Reset();
        LastRunResult.ClearAll();
        WaitForLaunch();
    }

    /// <summary>Begins a run. The launcher has just pushed the body.</summary>
    public void Launch(Vector3 direction)
    {
        Services.Distance?.ResetForRun();
        Services.Progress?.Begin();
        RunStartZ = Transform.Position.Z;
        launchDirection = direction.NormalizedOrZero();
        var run = new RunStart(launchDirection, stats, upgrades.Spinner);
        foreach (var part in runParts)
            part.BeginRun(run);

        (move, isBeingThrown) = (Run, true);
        SetPhase(WhirlixPhase.Spinning);
    }

    /// <summary>Puts the whirlix together again, at rest, for the launcher to take it back.</summary>
    public void ResetRun()
    {
        move = null;
        foreach (var part in runParts)
            part.Reset();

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

        EndRunHere(WhirlixPhase.Win);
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

        EndRun(WhirlixPhase.Stopped, new RunResult
        {
            Distance = MathF.Max(point.Z - RunStartZ, 0),
            EndPosition = point,
            EndDirection = DirectionOf(travelDirection),
            Fail = fail,
        });
    }

    /// <summary>
    /// Keeps a whirlix that has no ground below it where it is, until it is taken back. Else it would fall on for ever, and the
    /// camera after it.
    /// </summary>
    public void Hold()
    {
        motion.Body.IsKinematic = true;
        // A won one would roll on, and count that as flight.
        if (Phase == WhirlixPhase.Win)
            move = null;
    }

    private static Vector3 DirectionOf(Vector3 travel) =>
        travel.Planar().NormalizedOrZero() is var direction && direction != Vector3.Zero ? direction : Vector3.UnitZ;

    private void StopIfNotWon()
    {
        if (!IsSpinning || TryWin())
            return;

        // It would fall off now that nothing carries it.
        if (IsOnRail)
            Hold();

        EndRunHere(WhirlixPhase.Stopped);
    }

    private void EndRunHere(WhirlixPhase end) => EndRun(end, new RunResult
    {
        HasWon = end == WhirlixPhase.Win,
        Distance = DistanceSinceLaunch,
        EndPosition = Transform.Position,
        EndDirection = DirectionOf(heading.Travel),
        HasBroken = IsDisassembled,
    });

    private void EndRun(WhirlixPhase end, RunResult run)
    {
        // The last step counts as well, and whoever follows the distance only listens during the run.
        CountDistance();
        run = run with { WinDistance = WinDistanceMeters, Distance = Settings.CountsFarthestMetre ? reach.Distance : run.Distance };
        foreach (var part in runParts)
            part.EndRun(end);

        // A won whirlix rolls on, also when it was being braked.
        if (run.Fail is { CoastThrough: true } fail)
            BeginCoast(fail);
        else if (end == WhirlixPhase.Stopped)
            Rest();
        else if (!IsDisassembled)
            move = RollOut;

        TakePhase(end);
        // Now that it no longer runs, this is saved together with the rewards.
        Services.Progress?.Flush();
        LastRunResult.Current = Services.RunEnd?.OnRunEnded(run) ?? run;
        // Before anybody hears of the end, so that neither a listener that fails nor a killed game costs the player anything.
        Services.RunEnd?.CreditRewards(LastRunResult.Current);
        PhaseChanged?.Invoke(end);
        RunEnded?.Invoke(LastRunResult.Current);
    }

    private void BeginCoast(RunFail fail)
    {
        coast.Begin(fail);
        move = Coast;
    }

    private void Rest()
    {
        move = null;
        visuals.CaptureStoppedPose();
        motion.Halt();
        slopeRest.Hold();
    }

    private void WaitForLaunch()
    {
        isBeingThrown = false;
        Services.AirTime?.ResetForRun();
        Services.Diamonds?.Reset();
        RunStartZ = Transform.Position.Z;
        launchDirection = Vector3.Zero;
        SetPhase(WhirlixPhase.Upgrade);
        // A run that was given up has left its own distance there.
        Services.Distance?.ReloadBest();
        RunReset?.Invoke();
    }

    private void SetPhase(WhirlixPhase phase)
    {
        if (Phase == phase)
            return;

        TakePhase(phase);
        PhaseChanged?.Invoke(phase);
    }

    private void TakePhase(WhirlixPhase phase)
    {
        Phase = phase;
        if (!HasLaunched && disassembly.IsBroken)
            disassembly.Reset();

        RefreshColliderStates();
    }
}
