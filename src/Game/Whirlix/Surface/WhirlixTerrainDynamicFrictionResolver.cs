namespace Kestrun.Whirlix.Surface;

/// <inheritdoc cref="IWhirlixTerrainDynamicFrictionResolver"/>
public sealed class WhirlixTerrainDynamicFrictionResolver(FrictionSettingsSO friction, WhirlixSurfacePhysicsCatalogSO surfaces)
    : IWhirlixTerrainDynamicFrictionResolver
{
    public TerrainFriction Resolve(int whirlixLevel, WhirlixSurfaceType type) =>
        new(friction.FrictionAt(whirlixLevel), surfaces.MultiplierFor(type));
}

/// <inheritdoc cref="IWhirlixStoppedFrictionCalculator"/>
public sealed class WhirlixStoppedFrictionCalculator : IWhirlixStoppedFrictionCalculator
{
    /// <summary>It grows as the whirlix slows down, so that no run ends in a long crawl. One that was never fast needs none.</summary>
    public float ExtraDynamicFriction(float speedKmh, float peakSpeedKmh, WhirlixHandlingSO handling)
    {
        var below = handling.StoppedFrictionMaxSpeedKmh;
        return handling.EnableStoppedFriction && speedKmh > 0 && speedKmh < below && peakSpeedKmh >= below
            ? Numbers.Lerp(handling.StoppedFrictionMaxExtraDynamicFriction, handling.StoppedFrictionMinExtraDynamicFriction, speedKmh / below)
            : 0;
    }
}
