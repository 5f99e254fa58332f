using Engine.Platform;

namespace Managers;

/// <summary>Silences the whole game for a while, whatever the player has chosen, such as for a film with a sound of its own.</summary>
public static class SoundManager
{
    static SoundManager() => StaticState.OnReset(static () => IsSuspended = false);

    public static bool IsSuspended { get; private set; }

    public static void SuspendAll() => Suspend(true);

    /// <summary>What lasts is heard again; single sounds that were cut off or missed are not.</summary>
    public static void ResumeAll() => Suspend(false);

    private static void Suspend(bool isSuspended)
    {
        IsSuspended = isSuspended;
        GameEvents.SoundEnabledChanged.Raise(!isSuspended);
    }
}
