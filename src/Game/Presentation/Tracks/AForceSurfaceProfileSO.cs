using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Kestrun.AForce;

/// <summary>How a kind of soft ground gives way below the whirlix. All but the radius from 0 to 1.</summary>
/// <param name="StampRadiusMeters">Half the width of the track with its rims.</param>
/// <param name="StampIntensity">How deep the groove is.</param>
/// <param name="PileAmount">How much lies piled up on both sides of it.</param>
/// <param name="ScratchAmount">How deep the waves in its bottom are.</param>
public sealed record AForceSurfaceProfileSO(
    float StampRadiusMeters = 0.6f, float StampIntensity = 1, float PileAmount = 0.5f, float ScratchAmount = 0);

/// <summary>The grounds that keep a track. All others stay as they are.</summary>
[SettingsFile("WhirlixSettings/AForceLayerProfileMap")]
public sealed record AForceLayerProfileMapSO
{
    public IReadOnlyDictionary<WhirlixSurfaceType, AForceSurfaceProfileSO> Surfaces { get; init; } =
        new Dictionary<WhirlixSurfaceType, AForceSurfaceProfileSO>();

    public AForceSurfaceProfileSO? ProfileForSurface(WhirlixSurfaceType surface) => Surfaces.GetValueOrDefault(surface);
}
