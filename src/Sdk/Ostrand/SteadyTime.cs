using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace OstrandSDK;

/// <summary>Time that nobody can set and that goes on while the machine sleeps, unlike the stopwatches of the runtime.</summary>
internal static partial class SteadyTime
{
    // Clocks that count sleep: CLOCK_BOOTTIME of Linux, CLOCK_MONOTONIC of macOS.
    private static readonly int ClockId = OperatingSystem.IsMacOS() ? 6 : 7;

    /// <summary>Since some moment in the past, which stays the same until the machine starts anew.</summary>
    public static TimeSpan Now =>
        !OperatingSystem.IsWindows() && GetTime(ClockId, out var time) == 0
            ? TimeSpan.FromSeconds(time.Seconds) + TimeSpan.FromTicks(time.Nanoseconds / TimeSpan.NanosecondsPerTick)
            : TimeSpan.FromMilliseconds(Environment.TickCount64);

    /// <summary>Another text after each start of the machine; empty where the system doesn't tell.</summary>
    public static string MachineStart { get; } = ReadMachineStart();

    private static string ReadMachineStart()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                return File.ReadAllText("/proc/sys/kernel/random/boot_id").Trim();

            if (OperatingSystem.IsWindows())
            {
                const string key = @"HKEY_LOCAL_MACHINE\SYSTEM\CurrentControlSet\Control\Session Manager\Memory Management\PrefetchParameters";
                return Registry.GetValue(key, "BootId", null)?.ToString() ?? "";
            }

            return OperatingSystem.IsMacOS() ? ReadSystemText("kern.bootsessionuuid") : "";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or System.Security.SecurityException)
        {
            return "";
        }
    }

    private static string ReadSystemText(string name)
    {
        var text = new byte[64];
        nint length = text.Length;
        return ReadSystemValue(name, text, ref length, 0, 0) == 0 ? System.Text.Encoding.ASCII.GetString(text, 0, (int)length).TrimEnd('\0') : "";
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);

    [LibraryImport("libc", EntryPoint = "sysctlbyname", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ReadSystemValue(string name, [Out] byte[] value, ref nint length, nint newValue, nint newLength);

    private readonly struct TimeSpec
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
