using Engine.Effects;
using Kestrun.AForce;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

/// <summary>Leaves the track of the whirlix on the ground, on each ground in its own kind.</summary>
public sealed class WhirlixSurfaceSkidmarkController : WhirlixFx
{
    /// <summary>With this much asphalt under the whirlix, the track is one on asphalt.</summary>
    private const float AsphaltWeight = 0.35f;

    /// <summary>From this speed on marks are as clear as they get.</summary>
    private const float FullSpeedKmh = 110;

    private AForceStampEmitter? grooves;

    public required (TrailRenderer Trail, WhirlixSurfaceType[] Surfaces)[] Bindings { get; init; }

    private bool LeavesMarks => IsUnderWay && !Whirlix.Boost.IsBoostActive && Whirlix.DrawsTrack
        && Whirlix.GetPlanarSpeedKmh() >= Settings.GetSurfaceFxMinSpeedKmh();

    private float Strength => float.Lerp(0.35f, 1, Numbers.Clamp01(Whirlix.GetPlanarSpeedKmh() / FullSpeedKmh));

    public bool HasTrailFor(WhirlixSurfaceType surface)
    {
        foreach (var (_, surfaces) in Bindings)
        {
            if (surfaces.AsSpan().Contains(surface))
                return true;
        }

        return false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        grooves = Object.Get<AForceStampEmitter>();
    }

    protected override void Show(float delta)
    {
        var surface = LeavesMarks ? ChooseSurface() : WhirlixSurfaceType.Unknown;
        // The groove waits until the new ground is sure, and is the only track from then on.
        if (grooves is { Tracks: not null, Profile: not null } && grooves.ProfileOn(surface) is not null)
            surface = WhirlixSurfaceType.Unknown;

        foreach (var (trail, surfaces) in Bindings)
        {
            trail.IsEmitting = surfaces.AsSpan().Contains(surface);
            trail.Color = Color.White with { A = Strength };
        }
    }

    protected override void Clear()
    {
        foreach (var (trail, _) in Bindings)
        {
            trail.IsEmitting = false;
            trail.Clear();
        }
    }

    /// <summary>Asphalt wins. Where the ground has changed only just now, and leaves no track on its own, the new one already does.</summary>
    private WhirlixSurfaceType ChooseSurface()
    {
        var (committed, sample) = (Whirlix.CurrentSurfaceType, Whirlix.CurrentSurfaceSample);
        return IsUnder(WhirlixSurfaceType.Asphalt) ? WhirlixSurfaceType.Asphalt
            : IsUnder(WhirlixSurfaceType.Asphalt_2) ? WhirlixSurfaceType.Asphalt_2
            : HasTrailFor(committed) ? committed
            : sample.Type;

        bool IsUnder(WhirlixSurfaceType asphalt) =>
            HasTrailFor(asphalt) && (sample.Weights.WeightOf(asphalt) >= AsphaltWeight || asphalt == committed || asphalt == sample.Type);
    }
}
