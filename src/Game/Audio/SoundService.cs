using Engine.Platform;

namespace QL.Sound;

/// <summary>A loop that somebody has started, and may stop.</summary>
public interface ISoundLoopHandle : IDisposable
{
    /// <summary>False once another loop has taken the place of this one, but not when it only has come to its end.</summary>
    bool IsPlaying { get; }

    /// <summary>Stops this loop only, never a newer one.</summary>
    void Stop();

    void IDisposable.Dispose() => Stop();
}

/// <summary>What the facade asks to play.</summary>
public interface ISoundPlayer
{
    void Play(SoundPresetId preset, float volume, float pitch);

    /// <summary>Null when it can't be played now.</summary>
    ISoundLoopHandle? StartLoop(SoundPresetId preset);

    /// <summary>Begins to read the file of a sound that will soon be wanted.</summary>
    void Prepare(SoundPresetId preset);

    bool IsBusPlaying(SoundBus bus);

    void StopBus(SoundBus bus);

    /// <summary>Ends what plays once; null for all of it.</summary>
    void StopOneShots(SoundPresetId? preset);

    /// <summary>Null when the catalogue has none for an older name.</summary>
    SoundPresetId? FindPreset(SoundType type);
}

/// <summary>
/// Where everybody asks for sounds, by preset. Without a player, with sound off or without the preset a request
/// does nothing, so callers never check.
/// </summary>
public static class SoundService
{
    static SoundService() => StaticState.OnReset(static () =>
        (SoundEffectsEnabled, SoundEffectsVolume, MusicEnabled, Player) = (true, 1, true, null));

    /// <summary>False while the player has switched them off, or all sound is suspended.</summary>
    public static bool SoundEffectsEnabled { get; set; } = true;

    /// <summary>0 to 1, for those who play loops of their own.</summary>
    public static float SoundEffectsVolume { get; set; } = 1;

    /// <inheritdoc cref="SoundEffectsEnabled"/>
    public static bool MusicEnabled { get; set; } = true;

    /// <summary>The sound player of the scene puts itself here.</summary>
    public static ISoundPlayer? Player { get; set; }

    /// <summary>False when sound effects are off or the volume is 0.</summary>
    public static bool Play(SoundPresetId preset, float volume = 1, float pitch = 1)
    {
        volume = Numbers.Clamp01(volume);
        if (!SoundEffectsEnabled || volume == 0)
            return false;

        Player?.Play(preset, volume, MathF.Max(pitch, 0.01f));
        return true;
    }

    /// <summary>Starts what lasts until it is stopped. Null when nothing plays.</summary>
    public static ISoundLoopHandle? StartLoop(SoundPresetId preset) => Player?.StartLoop(preset);

    /// <inheritdoc cref="StartLoop"/>
    public static bool TryStartLoop(SoundPresetId preset, [NotNullWhen(true)] out ISoundLoopHandle? loop) => (loop = StartLoop(preset)) is not null;

    /// <inheritdoc cref="ISoundPlayer.Prepare"/>
    public static void Prepare(SoundPresetId preset) => Player?.Prepare(preset);

    /// <summary>By the name that older code knows the sound by. False when nothing can be heard, or the catalogue doesn't know the name.</summary>
    public static bool PlayLegacy(SoundType type) =>
        SoundEffectsEnabled && type != SoundType.None && Player?.FindPreset(type) is { } preset && Play(preset);

    /// <summary>Whether the player wants to hear what belongs to the bus.</summary>
    public static bool IsBusEnabled(SoundBus bus) => bus == SoundBus.Sfx ? SoundEffectsEnabled : MusicEnabled;

    /// <summary>Whether a loop plays there. <see cref="SoundBus.Ambient"/> stands for the wind as well, also when it is stopped.</summary>
    public static bool IsBusPlaying(SoundBus bus) => Player?.IsBusPlaying(bus) == true;

    /// <summary>Ends the loop of a bus at once. Whoever still wants it starts it again.</summary>
    public static void StopBus(SoundBus bus) => Player?.StopBus(bus);

    public static void StopAllLoops()
    {
        StopBus(SoundBus.Sfx);
        StopBus(SoundBus.Ambient);
    }

    /// <summary>Loops go on.</summary>
    public static void StopAllOneShots() => Player?.StopOneShots(null);
}
