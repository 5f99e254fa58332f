using System.Text.Json.Serialization;
using Engine.Content;
using Kestrun.Whirlix.Surface;
using Utilities;

namespace Kestrun.AForce;

/// <summary>How a kind of soft ground gives way below the whirlix. All but the radius from 0 to 1.</summary>
/// <param name="StampRadiusMeters">Half the width of the track with its rims.</param>
/// <param name="StampIntensity">How deep the groove is.</param>
/// <param name="PileAmount">How much lies piled up on both sides of it.</param>
/// <param name="ScratchAmount">How deep the waves in its bottom are.</param>
public sealed record AForceSurfaceProfileSO(
    float StampRadiusMeters = 0.6f, float StampIntensity = 1, float PileAmount = 0.5f, float ScratchAmount = 0);

/// <summary>The grounds that keep a track, and how the whirlix leaves one. All other grounds stay as they are.</summary>
[SettingsFile("WhirlixSettings/AForceLayerProfileMap")]
public sealed record AForceLayerProfileMapSO
{
    public IReadOnlyDictionary<WhirlixSurfaceType, AForceSurfaceProfileSO> Surfaces { get; init; } =
        new Dictionary<WhirlixSurfaceType, AForceSurfaceProfileSO>();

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

    public AForceSurfaceProfileSO? ProfileForSurface(WhirlixSurfaceType surface) => Surfaces.GetValueOrDefault(surface);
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
