using System.Runtime.InteropServices;

namespace OstrandSDK;

/// <summary>Time that nobody can set and that goes on while the machine sleeps, unlike the stopwatches of the runtime.</summary>
internal static partial class SteadyTime
{
    // Clocks that count sleep: CLOCK_BOOTTIME of Linux, CLOCK_MONOTONIC of macOS.
    private static readonly int ClockId = OperatingSystem.IsMacOS() ? 6 : 7;

    /// <summary>Since some moment in the past.</summary>
    public static TimeSpan Now =>
        !OperatingSystem.IsWindows() && GetTime(ClockId, out var time) == 0
            ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromTicks(time.Nanoseconds / TimeSpan.NanosecondsPerTick)
            : TimeSpan.FromMilliseconds(Environment.TickCount64);

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);

    private readonly struct TimeSpec
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
