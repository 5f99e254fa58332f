/*
 * Logs the ground under the whirlix in three ways, each with its own switches in settings:
 * PhysicsStep writes a sample at intervals, and two event handlers write when the surface or the
 * terrain physics change. OnCreated finds the whirlix and the settings that all of them use, so it
 * must run before OnEnabled subscribes. OnDisabled takes both handlers off again.
 */
using Engine.Content;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Game.Debug.Overlays;

/// <summary>Writes into the log what the whirlix runs on, as far as <see cref="SurfaceLogSettings"/> asks for it.</summary>
public sealed class WhirlixSurfaceDebugListener : Component, IPhysicsStep
{
    /// <summary>
    /// The surfaces whose weights a sample lists, in this order; one that is missing here doesn't
    /// appear in that list.
    /// </summary>
    private static readonly WhirlixSurfaceType[] Shown =
        [WhirlixSurfaceType.Grass, WhirlixSurfaceType.Sand, WhirlixSurfaceType.Asphalt, WhirlixSurfaceType.Snow, WhirlixSurfaceType.Ice];

    private WhirlixController whirlix = null!;
    private SurfaceLogSettings settings = null!;
    /// <summary>
    /// The surface of the last terrain event, or the one at creation before there was any.
    /// OnTerrainPhysicsChanged compares with it.
    /// </summary>
    private WhirlixSurfaceType surface;
    private int steps;

    public void PhysicsStep()
    {
        // The order matters: steps counts up only while the whirlix spins and one of the two
        // switches is on, so otherwise the count pauses and isn't reset. With a FixedDelta of 0.02
        // and an interval of 0.09, four steps make 0.08 and return, and the fifth makes 0.10 and
        // writes.
        if (!whirlix.IsSpinning || settings is { LogSurfaceSamples: false, LogSurfaceFxQaInRelease: false }
            || ++steps * Clock.FixedDelta < settings.SurfaceSampleLogInterval)
            return;

        steps = 0;
        var sample = whirlix.CurrentSurfaceSample;
        var weights = Shown.Select(type => $"{type.ToString().ToLowerInvariant()}={sample.Weights.WeightOf(type):0.##}");
        GameLog.Info($"[WhirlixSurface] sample type={sample.Type} committed={whirlix.CurrentSurfaceType} "
            + $"hitCollider={NameOf(sample)} {string.Join(' ', weights)} "
            + $"isGrounded={whirlix.IsTouchingGround} groundedForSurface={whirlix.IsOnGround} speed={whirlix.GetPlanarSpeedKmh():0.#}km/h"
            + (settings.LogSurfaceSkidGates ? DescribeSkidGates() : ""));
    }

    protected override void OnCreated()
    {
        (whirlix, settings) = (Object.Require<WhirlixController>(), World.Settings<DiagnosticsSettings>().Surfaces);
        // Without this start value, the first terrain event could be taken for a change of surface
        // when only the numbers had changed.
        surface = whirlix.CurrentSurfaceType;
    }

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

    /// <summary>Whether there is a track now, and what it and the dust of asphalt wait for.</summary>
    private string DescribeSkidGates()
    {
        var game = World.Settings<GameSetttingsSO>();
        // Without a skidmark controller the question gives null, and the comparison with true
        // turns that into false.
        var leavesMarks = Object.GetInChildren<WhirlixSurfaceSkidmarkController>()?.Bindings.Any(static binding => binding.Trail.IsEmitting) == true;
        // Asked for asphalt at the present speed, whatever the whirlix is on, so asphaltFxOn can
        // be true on grass.
        var asphaltFx = game.GetSurfaceFxIntensity(whirlix.GetPlanarSpeedKmh(), WhirlixSurfaceType.Asphalt);
        return $" shouldShowSkid={leavesMarks} minSkidSpeed={game.GetSurfaceFxMinSpeedKmh():0.#} asphaltFxOn={asphaltFx > 0} "
            + $"minAsphaltFxSpeed={game.SpinnerAsphaltSurfaceFxMinSpeedKmh:0.#} boost={whirlix.Boost.IsBoostActive}";
    }

    private void OnSurfaceChanged(WhirlixSurfaceType type, WhirlixSurfaceSample sample)
    {
        if (settings.LogSurfaceChanges)
            GameLog.Info($"[WhirlixSurface] {type} hitCollider={NameOf(sample)} weights=[{sample.Weights}] @ {sample.HitPoint}");
    }

    private void OnTerrainPhysicsChanged(WhirlixTerrainPhysicsDisplayData physics)
    {
        // The same surface as last time means that only its numbers changed, which has its own
        // switch. The comparison must come before the next line overwrites the field.
        var isWanted = physics.SurfaceType == surface ? settings.LogTerrainPhysicsOnUpgrade : settings.LogTerrainPhysics;
        // Remembered even when nothing is logged, so that the next event is still judged rightly
        // if a switch is turned on in between.
        surface = physics.SurfaceType;
        if (isWanted)
            GameLog.Info(
                $"[WhirlixSurface] {surface} dyn {physics.CurrentDynamicFriction:0.###} → {physics.TargetDynamicFriction:0.###} "
                + $"base {physics.Friction.Base:0.###} × {physics.Friction.Multiplier:0.###} + stop {physics.StoppedFrictionExtra:0.###}");
    }
}
