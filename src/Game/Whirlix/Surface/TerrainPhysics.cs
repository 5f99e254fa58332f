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
public sealed class TerrainPhysics : RunPart
{
    private static readonly TerrainFriction Fallback = new(0.4f, 1);

    private readonly WhirlixMotion motion;
    private readonly Downforce downforce;
    private readonly SurfaceTracker surface;
    private readonly RunUpgrades upgrades;
    private readonly WhirlixServices services;
    private readonly PhysicsMaterial ground;
    private readonly WhirlixSurfacePhysicsCatalogSO catalog;
    private TerrainFriction friction = Fallback;
    private float blendStart;
    private float blendSeconds;
    private float current = Fallback.Dynamic;
    private float stoppedExtra;

    public TerrainPhysics(
        WhirlixMotion motion, Downforce downforce, SurfaceTracker surface, RunUpgrades upgrades, WhirlixServices services, GameWorld world)
    {
        (this.motion, this.downforce, this.surface, this.upgrades, this.services) = (motion, downforce, surface, upgrades, services);
        ground = GroundMaterial.Of(world).Material;
        catalog = world.Settings<WhirlixSurfacePhysicsCatalogSO>();
        surface.SurfaceChanged += (_, _) => RefreshTerrainPhysicsForLevels();
    }

    public event Action<WhirlixTerrainPhysicsDisplayData>? TerrainPhysicsChanged;

    /// <summary>Before downforce is taken into account.</summary>
    public float CurrentTerrainDynamicFriction => current + stoppedExtra;

    public WhirlixTerrainPhysicsDisplayData DisplayData =>
        new(surface.CurrentSurfaceType, friction, CurrentTerrainDynamicFriction, friction.Dynamic + stoppedExtra, stoppedExtra);

    /// <summary>
    /// Takes on the present surface and upgrade within the catalogue's transition time. Call it after the whirlix was upgraded.
    /// </summary>
    public void RefreshTerrainPhysicsForLevels()
    {
        BeginBlend();
        TerrainPhysicsChanged?.Invoke(DisplayData);
    }

    /// <summary>Takes them on at once: between runs there is nothing to blend from.</summary>
    public override void Reset()
    {
        BeginBlend();
        blendStart = current = friction.Dynamic;
        Write();
        TerrainPhysicsChanged?.Invoke(DisplayData);
    }

    public void Update(float delta)
    {
        blendSeconds += delta;
        current = catalog.MaterialTransitionSeconds > 0
            ? Numbers.Lerp(blendStart, friction.Dynamic, blendSeconds / catalog.MaterialTransitionSeconds)
            : friction.Dynamic;
        Write();
    }

    private void BeginBlend()
    {
        friction = services.Friction?.Resolve(upgrades.Spinner, surface.CurrentSurfaceType) ?? Fallback;
        blendStart = current;
        blendSeconds = 0;
    }

    private void Write()
    {
        stoppedExtra = services.StoppedFriction?.ExtraDynamicFriction(motion.SpeedKmh, motion.PeakSpeedKmh, motion.Handling) ?? 0;
        ground.Bounciness = catalog.Bounciness;
        ground.DynamicFriction = MathF.Max(CurrentTerrainDynamicFriction, 0) * downforce.FrictionCompensation;
    }
}
