using Engine.Platform;
using QL.Sound;

namespace Managers;

/// <summary>
/// Silences the whole game for a while, whatever the player has chosen, such as for a film with a sound of its own. Also takes what older
/// code wants of sounds, which it calls by <see cref="SoundType"/>, to the sound player.
/// </summary>
public static class SoundManager
{
    static SoundManager() => StaticState.OnReset(static () =>
        (IsSuspended, PlayRequested, PreloadRequested, StopRequested) = (false, null, null, null));

    /// <summary>For a sound that <see cref="SoundService"/> doesn't play, since it is off or has no such name.</summary>
    public static event Action<SoundType>? PlayRequested;

    public static event Action<SoundType>? PreloadRequested;

    public static event Action<SoundType>? StopRequested;

    public static bool IsSuspended { get; private set; }

    public static void SuspendAll() => Suspend(true);

    /// <summary>What lasts is heard again; single sounds that were cut off or missed are not.</summary>
    public static void ResumeAll() => Suspend(false);

    public static void Play(SoundType type)
    {
        if (type != SoundType.None && !SoundService.PlayLegacy(type))
            PlayRequested?.Invoke(type);
    }

    /// <summary>Begins to read its file.</summary>
    public static void Preload(SoundType type) => PreloadRequested?.Invoke(type);

    /// <summary>Also ends the same sound when newer code has asked for it.</summary>
    public static void Stop(SoundType type) => StopRequested?.Invoke(type);

    private static void Suspend(bool isSuspended)
    {
        IsSuspended = isSuspended;
        GameEvents.SoundEnabledChanged.Raise(!isSuspended);
    }
}
