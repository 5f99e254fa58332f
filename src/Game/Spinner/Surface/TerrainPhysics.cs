using Engine.Content;
using Engine.Physics;

namespace Kestrun.Whirlix.Surface;

/// <summary>What the ground does to the whirlix now, for whoever shows it.</summary>
/// <param name="TargetDynamicFriction">Where the friction is going after a change of surface.</param>
/// <param name="StoppedFrictionExtra">The part that brings a slow run to its end.</param>
public readonly record struct WhirlixTerrainPhysicsDisplayData(
    WhirlixSurfaceType SurfaceType,
    TerrainFriction Friction,
    float CurrentDynamicFriction,
    float TargetDynamicFriction,
    float StoppedFrictionExtra);

/// <summary>Gives the ground the friction of the surface that the whirlix is on. Friction is what ends a run.</summary>
public sealed class TerrainPhysics(WhirlixMotion motion, Downforce downforce, WhirlixServices services, GameWorld world)
{
    private static readonly TerrainFriction Fallback = new(0.4f, 1);

    private readonly PhysicsMaterial ground = GroundMaterial.Of(world).Material;
    private readonly WhirlixSurfacePhysicsCatalogSO catalog = world.Get<SettingsStore>().Get<WhirlixSurfacePhysicsCatalogSO>();
    private WhirlixSurfaceType type;
    private TerrainFriction friction = Fallback;
    private float blendStart;
    private float blendSeconds;
    private float current = Fallback.Dynamic;
    private float stoppedExtra;

    /// <summary>Before downforce is taken into account.</summary>
    public float CurrentDynamicFriction => current + stoppedExtra;

    public WhirlixTerrainPhysicsDisplayData DisplayData =>
        new(type, friction, CurrentDynamicFriction, friction.Dynamic + stoppedExtra, stoppedExtra);

    /// <summary>Takes on a surface within the catalogue's transition time.</summary>
    public void BlendTo(WhirlixSurfaceType surface, int spinnerLevel)
    {
        type = surface;
        friction = services.Friction?.Resolve(spinnerLevel, surface) ?? Fallback;
        blendStart = current;
        blendSeconds = 0;
    }

    /// <summary>Takes on a surface at once, as between runs.</summary>
    public void SwitchTo(WhirlixSurfaceType surface, int spinnerLevel)
    {
        BlendTo(surface, spinnerLevel);
        blendStart = current = friction.Dynamic;
        ground.Bounciness = catalog.Bounciness;
        Write();
    }

    public void Update(float delta)
    {
        blendSeconds += delta;
        current = catalog.MaterialTransitionSeconds > 0
            ? Numbers.Lerp(blendStart, friction.Dynamic, blendSeconds / catalog.MaterialTransitionSeconds)
            : friction.Dynamic;
        Write();
    }

    private void Write()
    {
        stoppedExtra = services.StoppedFriction?.ExtraDynamicFriction(motion.SpeedKmh, motion.PeakSpeedKmh, motion.Handling) ?? 0;
        ground.DynamicFriction = MathF.Max(CurrentDynamicFriction, 0) * downforce.FrictionCompensation;
    }
}
