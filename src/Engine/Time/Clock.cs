using System.Diagnostics;

namespace Engine;

/// <summary>Which of the clocks a wait follows.</summary>
public enum ClockKind
{
    Game,
    Unscaled,
    Real,
}

/// <summary>
/// The three clocks of a world: game time, which stops and slows with <see cref="TimeScale"/>; unscaled time, which
/// moves once a frame; real time, which moves within a frame too.
/// </summary>
public sealed class Clock
{
    /// <summary>Seconds of one physics step. Launch speeds and run lengths depend on it, so it never changes.</summary>
    public const float FixedDelta = 0.02f;

    /// <summary>Longer gaps, such as a suspended laptop, count as this much game time.</summary>
    private const double LongestFrame = 0.1;

    private readonly Stopwatch stopwatch = Stopwatch.StartNew();
    private double unsimulated;

    /// <summary>0 stands still: no physics steps, no game time. Frame calls go on.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Game time stands still whatever <see cref="TimeScale"/> says, and goes on at its pace afterwards.</summary>
    public bool IsHeld { get; set; }

    /// <summary>Game time at the start of this frame; within a physics step, the time of that step.</summary>
    public double Time => IsInPhysicsStep ? PhysicsTime : FrameTime;

    /// <summary>Game seconds since the last frame; within a physics step <see cref="FixedDelta"/>.</summary>
    public float Delta => IsInPhysicsStep ? FixedDelta : FrameDelta;

    public double UnscaledTime { get; private set; }

    /// <summary>Always above 0, so that it can be divided by.</summary>
    public float UnscaledDelta { get; private set; } = 1 / 60f;

    /// <summary>Seconds since the start. With <see cref="IsFixedFrame"/> it moves once a frame, so that a run repeats.</summary>
    public double RealTime => IsFixedFrame ? UnscaledTime : stopwatch.Elapsed.TotalSeconds;

    /// <summary>Every frame counts the same time, whatever it took. Set for runs that must repeat exactly.</summary>
    public bool IsFixedFrame { get; set; }

    /// <summary>Game time that has been simulated.</summary>
    public double PhysicsTime { get; private set; }

    /// <summary>Physics steps so far. Compare these, not times, to ask whether two things happened in the same step.</summary>
    public long StepCount { get; private set; }

    public long FrameCount { get; private set; }

    public bool IsInPhysicsStep { get; private set; }

    /// <summary>How far this frame lies between the last two physics steps, 0 to 1; poses are drawn there.</summary>
    public float StepFraction => (float)Math.Clamp(unsimulated / FixedDelta, 0, 1);

    private double FrameTime { get; set; }

    private float FrameDelta { get; set; }

    internal double Now(ClockKind kind) => kind switch
    {
        ClockKind.Game => Time,
        ClockKind.Unscaled => UnscaledTime,
        _ => RealTime,
    };

    /// <summary>When a wait that begins now is over: a hair early, or rounding would add a frame to some.</summary>
    internal double After(double seconds, ClockKind kind) => Now(kind) + seconds - 1e-6;

    internal void BeginFrame(double elapsedSeconds)
    {
        FrameCount++;
        UnscaledDelta = (float)Math.Max(elapsedSeconds, 1e-5);
        UnscaledTime += UnscaledDelta;
        FrameDelta = IsHeld ? 0 : (float)(Math.Min(elapsedSeconds, LongestFrame) * TimeScale);
        FrameTime += FrameDelta;
        unsimulated += FrameDelta;
    }

    /// <summary>Lets the next physics step be due a whole step from now.</summary>
    internal void AlignSteps() => unsimulated = 0;

    /// <summary>Enters the next physics step if one is due, or returns to frame time.</summary>
    internal bool TakePhysicsStep()
    {
        // Without the tolerance, steps of 1/50 s and frames of 1/50 s would drift apart by rounding.
        IsInPhysicsStep = TimeScale > 0 && !IsHeld && unsimulated >= FixedDelta - 1e-7;
        if (!IsInPhysicsStep)
            return false;

        unsimulated = Math.Max(0, unsimulated - FixedDelta);
        PhysicsTime += FixedDelta;
        StepCount++;
        return true;
    }
}
