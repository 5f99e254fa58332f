using Engine.Content;
using Game.Presentation;

namespace QL.Sound;

/// <summary>How the ground sounds that the whirlix runs on.</summary>
[SettingsFile("Sound/SurfaceMovementSoundSettings")]
public sealed record SurfaceMovementSoundSettingsSO
{
    public float MinSpeedKmhForSound { get; init; } = 8;

    /// <summary>From one ground to the next.</summary>
    public float SurfaceCrossfadeSeconds { get; init; } = 0.35f;

    /// <summary>To asphalt and wood: hard ground begins sharply.</summary>
    public float AsphaltInterruptFadeSeconds { get; init; } = 0.1f;

    /// <summary>When nothing is to be heard any more.</summary>
    public float SurfaceFadeOutSeconds { get; init; } = 0.25f;

    public float VolumeMinSpeedKmh { get; init; }

    public float VolumeMaxSpeedKmh { get; init; } = 120;

    /// <summary>Slow speeds are louder than the straight line makes them.</summary>
    public bool EaseSpeedVolumeCurve { get; init; }

    /// <summary>By what share the ground is louder in the sharpest curve, where the pin digs in.</summary>
    public float CurveLoudness { get; init; } = 0.4f;

    /// <summary>Of the ground, from standing still to <see cref="PitchMaxSpeedKmh"/>.</summary>
    public float MinPitch { get; init; } = 0.75f;

    public float MaxPitch { get; init; } = 1.4f;

    /// <summary>Of the whirlix itself. Its flutter tells the speed, so it changes much more than the ground does.</summary>
    public float TopMinPitch { get; init; } = 0.45f;

    public float TopMaxPitch { get; init; } = 2.1f;

    public float PitchMaxSpeedKmh { get; init; } = 200;

    public float PitchAt(float speedKmh) => Numbers.Lerp(MinPitch, MaxPitch, ShareOfPitch(speedKmh));

    public float TopPitchAt(float speedKmh) => Numbers.Lerp(TopMinPitch, TopMaxPitch, ShareOfPitch(speedKmh));

    public float FadeSecondsTo(RunGround ground) => ground switch
    {
        RunGround.None => SurfaceFadeOutSeconds,
        RunGround.Asphalt or RunGround.Wood or RunGround.RoadEdge => AsphaltInterruptFadeSeconds,
        _ => SurfaceCrossfadeSeconds,
    };

    /// <summary>0 to 1.</summary>
    public float VolumeAt(float speedKmh)
    {
        var volume = Numbers.RisingShare(VolumeMinSpeedKmh, VolumeMaxSpeedKmh, speedKmh);
        return EaseSpeedVolumeCurve ? MathF.Sin(volume * MathF.PI / 2) : volume;
    }

    private float ShareOfPitch(float speedKmh) => Numbers.InverseLerp(0, PitchMaxSpeedKmh, speedKmh);
}
