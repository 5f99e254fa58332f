using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>Helps the driver that draws with the processor.</summary>
internal static partial class SoftwareDriver
{
    /// <summary>So many triangles keep its threads busy; smaller portions cost more to hand over than they gain.</summary>
    public const int Portion = 10_000;

    private const int TrimThreshold = -1;
    private const int TopPad = -2;
    private const int MapThreshold = -3;

    /// <summary>
    /// The driver takes tens of megabytes for every frame and gives them back after it. By default the C library hands them
    /// to the system each time, and getting them again then costs more than all the drawing.
    /// </summary>
    public static void KeepMemory()
    {
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            _ = SetOption(TrimThreshold, 512 << 20);
            _ = SetOption(TopPad, 64 << 20);
            _ = SetOption(MapThreshold, 32 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries than the usual one have no such options.
        }
    }

    /// <summary>Gives back what a thread has left that drew for a while.</summary>
    public static void ReturnMemory()
    {
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            _ = Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
