namespace Kestrun.Whirlix;

/// <summary>Tells whom touches and keys belong to during a run.</summary>
public static class IdleScreenInputGate
{
    /// <summary>A popup covers the course: the run goes on, but nothing steers it.</summary>
    public static bool IsSuspendedByPopup => GameEvents.CurrentPopup != ScreenType.None;
}
