using Engine.Platform;

namespace QL.Sound;

/// <summary>
/// Where everybody asks for sounds, by preset. Without a player, with sound off or without the preset a request
/// does nothing, so callers never check.
/// </summary>
public static class SoundService
{
    static SoundService() => StaticState.OnReset(static () => (SoundEffectsEnabled, PlayHandler) = (true, null));

    public static bool SoundEffectsEnabled { get; set; } = true;

    /// <summary>Plays a preset at a volume and pitch. The sound player of the scene puts itself here.</summary>
    public static Action<SoundPresetId, float, float>? PlayHandler { get; set; }

    /// <summary>False when sound effects are off or the volume is 0.</summary>
    public static bool Play(SoundPresetId preset, float volume = 1, float pitch = 1)
    {
        volume = Numbers.Clamp01(volume);
        if (!SoundEffectsEnabled || volume == 0)
            return false;

        PlayHandler?.Invoke(preset, volume, MathF.Max(pitch, 0.01f));
        return true;
    }
}
