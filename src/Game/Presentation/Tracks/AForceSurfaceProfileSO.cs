using System.Text.Json.Serialization;
using Engine.Content;
using Kestrun.Whirlix.Surface;
using Utilities;

namespace Kestrun.AForce;

/// <summary>How a kind of soft ground gives way below the whirlix.</summary>
public sealed record AForceSurfaceProfileSO
{
    /// <summary>Off, it keeps no tracks: for a level on which it is hard.</summary>
    public bool Enabled { get; init; } = true;

    /// <summary>Metres of loose ground. No groove goes deeper.</summary>
    [From(0)]
    public float ShellHeight { get; init; } = 0.1f;

    /// <summary>Of a whole groove, in metres.</summary>
    [From(0)]
    public float DigDepth { get; init; } = 0.1f;

    /// <summary>Of what lies piled up on both sides of it, in metres.</summary>
    [From(0)]
    public float PileHeight { get; init; } = 0.06f;

    /// <summary>Tints the ground where it was dug up. White leaves it as it is.</summary>
    public Color DigColor { get; init; } = Color.FromHex("8CA6B8");

    /// <summary>How much of that tint there is.</summary>
    [From(0, to: 1)]
    public float DigBlend { get; init; } = 0.85f;

    /// <summary>How much of the ground's grain is gone in a groove.</summary>
    [From(0, to: 1)]
    public float NormalFlatten { get; init; } = 0.35f;

    /// <summary>How high the waves in its bottom can be, as a part of its depth.</summary>
    [From(0, to: 1)]
    public float ScratchStrength { get; init; } = 0.15f;

    /// <summary>Half the width of the track with its rims.</summary>
    [From(0.01, to: 10)]
    public float StampRadiusMeters { get; init; } = 2.5f;

    /// <summary>1 digs a whole groove at full speed, more also does so at a lower one.</summary>
    [From(0)]
    public float StampIntensity { get; init; } = 1.2f;

    /// <summary>How much of <see cref="PileHeight"/> a whole groove leaves.</summary>
    [From(0, to: 1)]
    public float PileAmount { get; init; } = 0.25f;

    /// <summary>How much of <see cref="ScratchStrength"/> it has.</summary>
    [From(0, to: 1)]
    public float ScratchAmount { get; init; } = 0.15f;
}

/// <summary>The grounds that keep a track, and how the whirlix leaves one. All other grounds stay as they are.</summary>
[SettingsFile("WhirlixSettings/AForceLayerProfileMap")]
public sealed record AForceLayerProfileMapSO
{
    public IReadOnlyDictionary<WhirlixSurfaceType, AForceSurfaceProfileSO> Surfaces { get; init; } =
        new Dictionary<WhirlixSurfaceType, AForceSurfaceProfileSO>();

    /// <summary>Grounds that are different on a level, by the name of its file, such as Level_2.</summary>
    public IReadOnlyDictionary<string, IReadOnlyDictionary<WhirlixSurfaceType, AForceSurfaceProfileSO>> Levels { get; init; } =
        new Dictionary<string, IReadOnlyDictionary<WhirlixSurfaceType, AForceSurfaceProfileSO>>();

    /// <summary>What "Stamp here" in the debug console leaves on hard ground.</summary>
    public AForceSurfaceProfileSO FallbackProfile { get; init; } = new();

    /// <summary>Slower, it leaves nothing.</summary>
    [From(0)]
    public float MinSpeedKmh { get; init; } = 2;

    /// <summary>With 1 a track is as deep as it gets from 80 km/h on, with 2 from 40 on. With 0 all are shallow.</summary>
    [From(0)]
    public float IntensityBySpeed { get; init; } = 1;

    /// <summary>The least length of a piece. Shorter ones wait for the next frame.</summary>
    [From(0.01)]
    public float StampSpacingMeters { get; init; } = 0.08f;

    /// <summary>Off, a track also goes on below a whirlix that flies.</summary>
    public bool EmitWhileGroundedOnly { get; init; } = true;

    /// <summary>No higher hop cuts a track.</summary>
    [From(0)]
    public float MaxTrailClearanceMeters { get; init; } = 0.1f;

    public AForceQualityTiers Quality { get; init; } = new();

    /// <summary>Null for hard ground.</summary>
    public AForceSurfaceProfileSO? ProfileForSurface(WhirlixSurfaceType surface, string level) =>
        (Levels.GetValueOrDefault(level)?.GetValueOrDefault(surface) ?? Surfaces.GetValueOrDefault(surface)) is { Enabled: true } profile
            ? profile
            : null;
}

/// <summary>How good tracks are. Whether a tier has any is said by the game's own settings.</summary>
public sealed record AForceQualityTiers
{
    /// <summary>Also for the tier above the lowest.</summary>
    public AForceQualitySettings Low { get; init; } = new(8, 20, 512);

    public AForceQualitySettings Medium { get; init; } = new(10, 24, 1024);

    /// <summary>For the two highest tiers.</summary>
    public AForceQualitySettings High { get; init; } = new(12, 32, 1024);

    public AForceQualitySettings Of(QualityLevel tier) => tier switch
    {
        QualityLevel.High or QualityLevel.MidHigh => High,
        QualityLevel.Medium => Medium,
        _ => Low,
    };
}

/// <summary>How fine tracks are and how long they last.</summary>
/// <param name="TrailVisibleSeconds">Until a third of a track is left.</param>
/// <param name="OrthographicSize">Half the side of the land around the whirlix that can show tracks, in metres.</param>
/// <param name="TextureSize">Pixels for that whole side.</param>
[method: JsonConstructor]
public readonly record struct AForceQualitySettings(
    [property: From(0.1)] float TrailVisibleSeconds,
    [property: From(10)] float OrthographicSize,
    [property: From(16, to: 4096)] int TextureSize)
{
    [JsonIgnore]
    public float Side => OrthographicSize * 2;
}
