using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Engine.Platform.Desktop;

/// <summary>
/// Hears that the player logs out or shuts the computer down. Windows tells it to the window alone, SDL doesn't pass it on,
/// and the program ends when the window has answered.
/// </summary>
[SupportedOSPlatform("windows")]
internal sealed unsafe partial class WindowsSessionEnd : IDisposable
{
    private const uint EndSession = 0x16;

    private readonly nint window;
    private readonly Action save;
    private readonly GCHandle self;

    /// <param name="save">Called on the thread of the window.</param>
    public WindowsSessionEnd(nint window, Action save)
    {
        (this.window, this.save) = (window, save);
        self = GCHandle.Alloc(this);
        SetWindowSubclass(window, &Handle, 1, GCHandle.ToIntPtr(self));
    }

    public void Dispose()
    {
        RemoveWindowSubclass(window, &Handle, 1);
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Handle(nint window, uint message, nint isTrue, nint reason, nuint id, nint self)
    {
        if (message == EndSession && isTrue != 0)
            ((WindowsSessionEnd)GCHandle.FromIntPtr(self).Target!).save();

        return DefSubclassProc(window, message, isTrue, reason);
    }

    [LibraryImport("comctl32")]
    private static partial int SetWindowSubclass(
        nint window, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nuint, nint, nint> handler, nuint id, nint data);

    [LibraryImport("comctl32")]
    private static partial int RemoveWindowSubclass(
        nint window, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nuint, nint, nint> handler, nuint id);

    [LibraryImport("comctl32")]
    private static partial nint DefSubclassProc(nint window, uint message, nint wide, nint @long);
}
