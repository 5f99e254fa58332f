using Engine.Content;
using Engine.Effects;
using Kestrun.AForce;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Kestrun.Whirlix.Fx;

/// <summary>Leaves the track of the whirlix on the ground, on each ground in its own kind.</summary>
public sealed class WhirlixSurfaceSkidmarkController : Component, IFrameUpdate
{
    /// <summary>So much asphalt under the whirlix, and the track is one on asphalt.</summary>
    private const float AsphaltWeight = 0.35f;

    private WhirlixController whirlix = null!;
    private GameSetttingsSO settings = null!;

    private AForceStampEmitter? grooves;
    private AForceLayerProfileMapSO soft = null!;

    public required (TrailRenderer Trail, WhirlixSurfaceType[] Surfaces)[] Bindings { get; init; }

    private bool LeavesMarks => whirlix.HasLaunched && !whirlix.IsCoasting && !whirlix.IsDisassembled && !whirlix.Boost.IsBoostActive && whirlix.DrawsTrack
        && whirlix.GetPlanarSpeedKmh() >= settings.GetSurfaceFxMinSpeedKmh();

    public void FrameUpdate()
    {
        var surface = LeavesMarks ? ChooseSurface() : WhirlixSurfaceType.Unknown;
        if (grooves is { IsOn: true } && soft.ProfileForSurface(surface) is not null)
            surface = WhirlixSurfaceType.Unknown;

        foreach (var (trail, surfaces) in Bindings)
            trail.IsEmitting = surfaces.AsSpan().Contains(surface);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Get<SettingsStore>().Get<GameSetttingsSO>();
        soft = World.Get<SettingsStore>().Get<AForceLayerProfileMapSO>();
        grooves = Object.Get<AForceStampEmitter>();
    }

    protected override void OnEnabled() => whirlix.RunReset += Clear;

    protected override void OnDisabled()
    {
        whirlix.RunReset -= Clear;
        Clear();
    }

    private WhirlixSurfaceType ChooseSurface()
    {
        var weights = whirlix.CurrentSurfaceSample.Weights;
        return weights.WeightOf(WhirlixSurfaceType.Asphalt) >= AsphaltWeight ? WhirlixSurfaceType.Asphalt
            : weights.WeightOf(WhirlixSurfaceType.Asphalt_2) >= AsphaltWeight ? WhirlixSurfaceType.Asphalt_2
            : whirlix.CurrentSurfaceType;
    }

    private void Clear()
    {
        foreach (var (trail, _) in Bindings)
        {
            trail.IsEmitting = false;
            trail.Clear();
        }
    }
}
