using Engine.Audio;
using Kestrun.Whirlix.Surface;

namespace QL.Sound;

/// <summary>The sound of one ground, which fades in and out.</summary>
internal sealed class SurfaceLoop(SoundPresetId preset, float ownVolume, AudioSource source)
{
    private float share;

    public static IReadOnlyList<SoundPresetId> Presets { get; } =
    [
        SoundPresetId.GrassMovementContinuous, SoundPresetId.SandMovementContinuous, SoundPresetId.AsphaltMovementContinuous,
        SoundPresetId.SnowMovementContinuous, SoundPresetId.IceMovementContinuous, SoundPresetId.RailMovementContinuous,
    ];

    public SoundPresetId Preset => preset;

    /// <summary>Null for grounds without a sound.</summary>
    public static SoundPresetId? PresetOf(WhirlixSurfaceType surface) => surface switch
    {
        WhirlixSurfaceType.Grass => SoundPresetId.GrassMovementContinuous,
        WhirlixSurfaceType.Sand or WhirlixSurfaceType.Sand_Hard => SoundPresetId.SandMovementContinuous,
        WhirlixSurfaceType.Asphalt or WhirlixSurfaceType.Asphalt_2 => SoundPresetId.AsphaltMovementContinuous,
        WhirlixSurfaceType.Snow => SoundPresetId.SnowMovementContinuous,
        WhirlixSurfaceType.Ice => SoundPresetId.IceMovementContinuous,
        _ => null,
    };

    /// <param name="isWanted">Whether the whirlix runs on this ground.</param>
    /// <param name="volume">Of all grounds together.</param>
    /// <param name="pitch">1 as recorded.</param>
    /// <param name="step">How much of a fade belongs to this frame.</param>
    public void Update(bool isWanted, float volume, float pitch, float step)
    {
        share = Numbers.MoveTowards(share, isWanted ? 1 : 0, step);
        source.Volume = ownVolume * share * volume;
        source.Pitch = pitch;
        if (share == 0)
            source.Stop();
        else if (!source.IsPlaying)
            Start();
    }

    /// <summary>As long as the file is being read, playing it does nothing.</summary>
    private void Start()
    {
        source.Clip!.Load();
        source.Play();
    }
}
