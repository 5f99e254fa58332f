using Engine.Content;

namespace Kestrun.Whirlix.Surface;

/// <summary>How the surfaces differ to a sliding top.</summary>
[SettingsFile(DefaultResourcesPath)]
public sealed record WhirlixSurfacePhysicsCatalogSO
{
    public const string DefaultResourcesPath = "WhirlixSettings/WhirlixSurfacePhysicsCatalog";

    public float Bounciness { get; init; }

    /// <summary>The time in which friction changes from one surface to the next.</summary>
    public float MaterialTransitionSeconds { get; init; } = 0.25f;

    /// <summary>A surface without an entry takes that of <see cref="WhirlixSurfaceType.Unknown"/>, or 1.</summary>
    public IReadOnlyDictionary<WhirlixSurfaceType, float> FrictionMultipliers { get; init; } =
        new Dictionary<WhirlixSurfaceType, float>();

    /// <summary>How long after the top its way turns, in seconds. Surfaces without an entry don't slide.</summary>
    public IReadOnlyDictionary<WhirlixSurfaceType, float> SlideSeconds { get; init; } = new Dictionary<WhirlixSurfaceType, float>();

    /// <summary>So far the way lags behind at most.</summary>
    [From(0, to: 90)]
    public float MostSlideDegrees { get; init; } = 25;

    public float SlideSecondsOf(WhirlixSurfaceType type) => SlideSeconds.TryGetValue(type, out var seconds) ? MathF.Max(seconds, 0) : 0;

    public float MultiplierFor(WhirlixSurfaceType type) => MathF.Max(
        FrictionMultipliers.TryGetValue(type, out var multiplier)
        || FrictionMultipliers.TryGetValue(WhirlixSurfaceType.Unknown, out multiplier) ? multiplier : 1,
        0);
}
