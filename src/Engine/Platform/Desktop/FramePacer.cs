using System.Diagnostics;
using SDL;

namespace Engine.Platform.Desktop;

/// <summary>
/// Holds the frame rate. The display's refresh paces the frames where it can; where frames come too fast all the same,
/// as on a virtual display, a timer takes over.
/// </summary>
internal sealed class FramePacer
{
    private const int FramesToJudge = 20;

    private readonly Window window;
    private readonly bool usesDisplay;
    private int chosenFor;
    private double period;
    private bool usesTimer;
    private int fastFrames;
    private long due;
    private long lastStart = Stopwatch.GetTimestamp();

    /// <param name="usesDisplay">False for measurements, which waiting for the display would spoil.</param>
    public FramePacer(Window window, bool usesDisplay)
    {
        this.window = window;
        this.usesDisplay = usesDisplay;
        window.SetSwapInterval(0);
    }

    /// <summary>Whether the frame took so little that nothing is lost by waiting for its picture.</summary>
    public bool HasTime => Stopwatch.GetElapsedTime(lastStart).TotalSeconds < period / 2;

    /// <summary>Waits until the next frame is due and returns the seconds since the last one began.</summary>
    public double WaitForFrame(int targetRate)
    {
        if (chosenFor != targetRate)
            Choose(targetRate);

        if (usesTimer)
            WaitUntilDue();

        var now = Stopwatch.GetTimestamp();
        var elapsed = Stopwatch.GetElapsedTime(lastStart, now).TotalSeconds;
        lastStart = now;
        fastFrames = elapsed < period * 0.8 ? fastFrames + 1 : 0;
        usesTimer |= fastFrames > FramesToJudge;
        return elapsed;
    }

    /// <summary>Forgets the time that passed, so that the game goes on where it was held.</summary>
    public void Restart() => lastStart = Stopwatch.GetTimestamp();

    /// <summary>Frames are due at even distances, so that one which began late doesn't delay all others.</summary>
    private void WaitUntilDue()
    {
        var late = Stopwatch.GetElapsedTime(due).TotalSeconds;
        if (late < 0)
            SDL3.SDL_DelayPrecise((ulong)(-late * 1e9));

        var next = late < period ? due : Stopwatch.GetTimestamp();
        due = next + (long)(period * Stopwatch.Frequency);
    }

    /// <summary>Takes the slowest whole fraction of the display's rate that still reaches the target.</summary>
    private void Choose(int targetRate)
    {
        chosenFor = targetRate;
        fastFrames = 0;
        var target = Math.Max(targetRate, 1);
        period = 1.0 / target;
        usesTimer = true;
        if (!usesDisplay)
            return;

        var refreshRate = window.RefreshRate;
        var interval = Math.Max(1, (int)((refreshRate + 1) / target));
        usesTimer = !window.SetSwapInterval(interval);
        period = 1 / Math.Max(target, refreshRate / interval);
    }
}
