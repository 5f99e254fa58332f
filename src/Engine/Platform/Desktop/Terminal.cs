using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Engine.Platform.Desktop;

/// <summary>
/// On Windows a program with a window of its own is not joined to the terminal that started it, and what it writes there is
/// lost.
/// </summary>
internal static partial class Terminal
{
    private const int ParentProcess = -1;
    private const int Output = -11;
    private const int Error = -12;
    private const uint UnknownFile = 0;

    /// <summary>Call it before anything is written.</summary>
    public static void Join()
    {
        if (OperatingSystem.IsWindows())
            JoinOnWindows();
    }

    [SupportedOSPlatform("windows")]
    private static void JoinOnWindows()
    {
        // Joining may lead output away from the file or the program that it was meant for.
        var (output, error) = (GetStdHandle(Output), GetStdHandle(Error));
        if (AttachConsole(ParentProcess) == 0)
            return;

        if (GetFileType(output) != UnknownFile)
            SetStdHandle(Output, output);

        if (GetFileType(error) != UnknownFile)
            SetStdHandle(Error, error);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int stream);

    [LibraryImport("kernel32")]
    private static partial int SetStdHandle(int stream, nint handle);

    [LibraryImport("kernel32")]
    private static partial uint GetFileType(nint handle);
}
