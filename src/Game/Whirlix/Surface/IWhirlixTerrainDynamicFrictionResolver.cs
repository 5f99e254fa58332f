namespace Kestrun.Whirlix.Surface;

/// <summary>How much each surface brakes a whirlix of an upgrade level.</summary>
public interface IWhirlixTerrainDynamicFrictionResolver
{
    TerrainFriction Resolve(int whirlixLevel, WhirlixSurfaceType type);
}

/// <param name="Base">Of the upgrade level.</param>
/// <param name="Multiplier">Of the surface.</param>
public readonly record struct TerrainFriction(float Base, float Multiplier)
{
    public float Dynamic => MathF.Max(Base * Multiplier, 0);
}

/// <summary>Friction that is added shortly before a run comes to rest.</summary>
public interface IWhirlixStoppedFrictionCalculator
{
    float ExtraDynamicFriction(float speedKmh, float peakSpeedKmh, WhirlixHandlingSO handling);
}
