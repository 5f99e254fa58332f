using Engine.Platform;
using OstrandSDK;
using Tickwell;

namespace Game.Services;

/// <summary>Lets developers see what the game does tomorrow: all its clocks jump ahead together.</summary>
public static class DebugTimeShift
{
    static DebugTimeShift() => StaticState.OnReset(static () => TimeShifted = null);

    public static event Action? TimeShifted;

    public static void ShiftTime(TimeSpan time)
    {
        if (!Stopwatch.IsInitialized || time <= TimeSpan.Zero)
            return;

        Ostrand.Add(time);
        Stopwatch.Now += (long)time.TotalMilliseconds;
        TimeShifted?.Invoke();
    }
}
