namespace Kestrun.Whirlix;

/// <summary>Tells whom touches and keys belong to during a run.</summary>
public static class IdleScreenInputGate
{
    /// <summary>A popup covers the course: nothing steers, and a run stands still.</summary>
    public static bool IsSuspendedByPopup => GameEvents.CurrentPopup != ScreenType.None;
}
