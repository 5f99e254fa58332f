using OstrandSDK;
using Tickwell;

namespace Game.Services;

/// <summary>Lets developers see what the game does tomorrow: all its clocks jump ahead together.</summary>
public static class DebugTimeShift
{
    public static void ShiftTime(TimeSpan time)
    {
        if (!Stopwatch.IsInitialized || time <= TimeSpan.Zero)
            return;

        Ostrand.Add(time);
        Stopwatch.Now += (long)time.TotalMilliseconds;
    }
}
