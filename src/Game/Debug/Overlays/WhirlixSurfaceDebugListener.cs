using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Debug.Overlays;

/// <summary>Writes into the log what the whirlix runs on: each change of surface and of friction, and once a second all that lies there.</summary>
public sealed class WhirlixSurfaceDebugListener : Component, IPhysicsStep
{
    private const int StepsBetweenSamples = 50;

    private static readonly WhirlixSurfaceType[] Shown =
        [WhirlixSurfaceType.Grass, WhirlixSurfaceType.Sand, WhirlixSurfaceType.Asphalt, WhirlixSurfaceType.Snow, WhirlixSurfaceType.Ice];

    private WhirlixController whirlix = null!;
    private int steps;

    public void PhysicsStep()
    {
        if (!whirlix.IsSpinning || ++steps % StepsBetweenSamples != 0)
            return;

        var sample = whirlix.CurrentSurfaceSample;
        var weights = Shown.Select(type => $"{type.ToString().ToLowerInvariant()}={sample.Weights.WeightOf(type):0.##}");
        GameLog.Info($"[WhirlixSurface] sample type={sample.Type} committed={whirlix.CurrentSurfaceType} "
            + $"hitCollider={NameOf(sample)} {string.Join(' ', weights)} "
            + $"isGrounded={whirlix.IsTouchingGround} groundedForSurface={whirlix.IsOnGround} speed={whirlix.GetPlanarSpeedKmh():0.#}km/h "
            + $"track={whirlix.DrawsTrack} boost={whirlix.Boost.IsBoostActive}");
    }

    protected override void OnCreated() => whirlix = Object.Require<WhirlixController>();

    protected override void OnEnabled()
    {
        whirlix.Surface.SurfaceChanged += OnSurfaceChanged;
        whirlix.Terrain.TerrainPhysicsChanged += OnTerrainPhysicsChanged;
    }

    protected override void OnDisabled()
    {
        whirlix.Surface.SurfaceChanged -= OnSurfaceChanged;
        whirlix.Terrain.TerrainPhysicsChanged -= OnTerrainPhysicsChanged;
    }

    private static string NameOf(in WhirlixSurfaceSample sample) => sample.Collider.OrNull()?.Object.Name ?? "none";

    private static void OnSurfaceChanged(WhirlixSurfaceType type, WhirlixSurfaceSample sample) =>
        GameLog.Info($"[WhirlixSurface] {type} hitCollider={NameOf(sample)} @ {sample.HitPoint}");

    private static void OnTerrainPhysicsChanged(WhirlixTerrainPhysicsDisplayData physics) => GameLog.Info(
        $"[WhirlixSurface] {physics.SurfaceType} dyn {physics.CurrentDynamicFriction:0.###} → {physics.TargetDynamicFriction:0.###}");
}
