using Engine.Content;
using Kestrun.Whirlix;
using Scriptables;
using Utilities;

namespace Kestrun.AForce;

/// <summary>Leaves a groove where the whirlix runs over soft ground. Each run begins without any.</summary>
public sealed class AForceStampEmitter : Component, IFrameUpdate
{
    private const float MinSpeedKmh = 2;

    /// <summary>At this speed a track is as deep as it gets.</summary>
    private const float FullSpeedKmh = 80;

    /// <summary>Shorter pieces wait for the next frame.</summary>
    private const float LeastMetres = 0.08f;

    /// <summary>From nothing to a whole track and back. A hop that is shorter leaves only a shallow place in it.</summary>
    private const float EaseMetres = 1;

    private WhirlixController whirlix = null!;
    private AForceLayerProfileMapSO profiles = null!;
    private GameSetttingsSO settings = null!;
    private QualityController? quality;
    private AForceSurfaceProfileSO? ground;
    private TrackEnd? last;

    /// <summary>Keeps the tracks; null on tiers that have none.</summary>
    public AForceSystem? Tracks { get; private set; }

    /// <summary>How the ground below gives way; null when it is hard.</summary>
    public AForceSurfaceProfileSO? Profile => profiles.ProfileForSurface(whirlix.CurrentSurfaceType);

    public void FrameUpdate()
    {
        if (Tracks is null)
            return;

        Tracks.Fade(World.Clock.Delta);
        var speed = whirlix.GetPlanarSpeedKmh();
        if (!whirlix.HasLaunched || whirlix.IsDisassembled)
            last = null;
        else if (speed >= MinSpeedKmh)
            Lead(Profile, 0.35f + (0.65f * Numbers.Clamp01(speed / FullSpeedKmh)));
    }

    /// <summary>Paints a short groove where the whirlix is, on whatever ground.</summary>
    public void StampHere()
    {
        var ahead = whirlix.GetTravelDirection();
        var start = TrackEnd.Begin(Transform.Position - ahead, ahead) with { Strength = 1 };
        Tracks?.Stamp(start, start.Next(Transform.Position + ahead, ahead, strength: 1), Profile ?? new AForceSurfaceProfileSO());
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        profiles = World.Settings<AForceLayerProfileMapSO>();
        settings = World.Settings<GameSetttingsSO>();
        quality = World.Find<QualityController>();
    }

    protected override void OnEnabled()
    {
        whirlix.RunReset += ResetTrail;
        if (quality is null)
            return;

        quality.TierChanged += Use;
        Use(quality.CurrentTier);
    }

    protected override void OnDisabled()
    {
        whirlix.RunReset -= ResetTrail;
        if (quality is not null)
            quality.TierChanged -= Use;

        Tracks?.Dispose();
        Tracks = null;
    }

    /// <param name="profile">Null on hard ground.</param>
    private void Lead(AForceSurfaceProfileSO? profile, float strength)
    {
        var (here, way) = (Transform.Position, whirlix.Velocity);
        var leavesTrack = profile is not null && whirlix.DrawsTrack;
        if (leavesTrack)
            ground = profile;

        if (last is not { } from)
        {
            last = leavesTrack ? TrackEnd.Begin(here, way) : null;
        }
        else if ((here - from.Place).Planar().Length() is var metres and >= LeastMetres)
        {
            var end = from.Next(here, way, Numbers.MoveTowards(from.Strength, leavesTrack ? strength : 0, metres / EaseMetres));
            Tracks!.Stamp(from, end, ground!);
            last = end.Strength > 0 ? end : null;
        }
    }

    private void Use(QualityLevel tier)
    {
        Tracks?.Dispose();
        Tracks = settings.AForceEnabledTiers.Includes(tier) ? new AForceSystem(World, tier) : null;
        last = null;
    }

    private void ResetTrail()
    {
        Tracks?.ResetTrail();
        last = null;
    }
}
