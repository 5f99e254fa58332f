using Engine.Platform;
using QL.Sound;

namespace Managers;

/// <summary>
/// Silences the whole game for a while, whatever the player has chosen, such as for a film with a sound of its own. Also answers older
/// code, which asks for sounds by <see cref="SoundType"/>.
/// </summary>
public static class SoundManager
{
    static SoundManager() => StaticState.OnReset(static () => IsSuspended = false);

    public static bool IsSuspended { get; private set; }

    public static void SuspendAll() => Suspend(true);

    /// <summary>What lasts is heard again; single sounds that were cut off or missed are not.</summary>
    public static void ResumeAll() => Suspend(false);

    public static void Play(SoundType type)
    {
        if (type != SoundType.None && SoundService.Player is { } player && player.FindPreset(type) is null)
            GameLog.Warning($"[SoundService] No catalog mapping for legacy SoundType.{type}");
        else
            SoundService.PlayLegacy(type);
    }

    /// <summary>Begins to read its file.</summary>
    public static void Preload(SoundType type)
    {
        if (SoundService.Player?.FindPreset(type) is { } preset)
            SoundService.Prepare(preset);
    }

    /// <summary>Also ends the same sound when newer code has asked for it.</summary>
    public static void Stop(SoundType type)
    {
        if (SoundService.Player?.FindPreset(type) is { } preset)
            SoundService.Player.StopOneShots(preset);
    }

    private static void Suspend(bool isSuspended)
    {
        IsSuspended = isSuspended;
        GameEvents.SoundEnabledChanged.Raise(!isSuspended);
    }
}
