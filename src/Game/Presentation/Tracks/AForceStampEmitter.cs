using Engine.Content;
using Game.World;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using Scriptables;
using Utilities;

namespace Kestrun.AForce;

/// <summary>Leaves a groove where the whirlix runs over soft ground. Each run begins without any.</summary>
public sealed class AForceStampEmitter : Component, IFrameUpdate
{
    /// <summary>At this speed a track is usually as deep as it gets.</summary>
    private const float FullSpeedKmh = 80;

    /// <summary>From nothing to a whole track and back. A hop that is shorter leaves only a shallow place in it.</summary>
    private const float EaseMetres = 1;

    private WhirlixController whirlix = null!;
    private AForceLayerProfileMapSO profiles = null!;
    private GameSetttingsSO settings = null!;
    private QualityController? quality;
    private AForceSurfaceProfileSO? ground;
    private TrackEnd? last;
    private LevelCourse? level;

    /// <summary>Keeps the tracks; null on tiers that have none.</summary>
    public AForceSystem? Tracks { get; private set; }

    /// <summary>How the ground below gives way; null when it is hard.</summary>
    public AForceSurfaceProfileSO? Profile => ProfileOn(whirlix.CurrentSurfaceType);

    public AForceSurfaceProfileSO? ProfileOn(WhirlixSurfaceType surface)
    {
        // At the start of the game the whirlix is there before its level.
        level = level.OrNull() ?? World.FindFirst<LevelCourse>();
        return profiles.ProfileForSurface(surface, level?.Object.Name ?? "");
    }

    public void FrameUpdate()
    {
        if (Tracks is null)
            return;

        Tracks.Fade(World.Clock.Delta);
        var speed = whirlix.GetPlanarSpeedKmh();
        if (!whirlix.HasLaunched || whirlix.IsDisassembled)
            last = null;
        else if (speed >= profiles.MinSpeedKmh)
            Lead(Profile, 0.35f + (0.65f * Numbers.Clamp01(speed / FullSpeedKmh * profiles.IntensityBySpeed)));
    }

    /// <summary>Paints a short groove where the whirlix is, on whatever ground.</summary>
    public void StampHere()
    {
        var ahead = whirlix.GetTravelDirection();
        var start = TrackEnd.Begin(Transform.Position - ahead, ahead) with { Strength = 1 };
        Tracks?.Stamp(start, start.Next(Transform.Position + ahead, ahead, strength: 1), Profile ?? profiles.FallbackProfile);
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
        World.Find<SettingsStore>()?.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        whirlix.RunReset -= ResetTrail;
        quality?.TierChanged -= Use;
        World.Find<SettingsStore>()?.Changed -= Refresh;
        Tracks?.Dispose();
        Tracks = null;
    }

    /// <param name="profile">Null on hard ground.</param>
    private void Lead(AForceSurfaceProfileSO? profile, float strength)
    {
        var (here, way) = (Transform.Position, whirlix.Velocity);
        var leavesTrack = profile is not null
            && (!profiles.EmitWhileGroundedOnly || whirlix.DrawsTrackWithin(profiles.MaxTrailClearanceMeters));
        if (leavesTrack)
            ground = profile;

        if (last is not { } from)
        {
            last = leavesTrack ? TrackEnd.Begin(here, way) : null;
        }
        else if ((here - from.Place).Planar().Length() is var metres && metres >= profiles.StampSpacingMeters)
        {
            var end = from.Next(here, way, Numbers.MoveTowards(from.Strength, leavesTrack ? strength : 0, metres / EaseMetres));
            Tracks!.Stamp(from, end, ground!);
            last = end.Strength > 0 ? end : null;
        }
    }

    private void Refresh() => Use(quality!.CurrentTier);

    private void Use(QualityLevel tier)
    {
        AForceQualitySettings? wanted = settings.AForceEnabledTiers.Includes(tier) ? profiles.Quality.Of(tier) : null;
        if (wanted == Tracks?.Quality)
            return;

        Tracks?.Dispose();
        Tracks = wanted is { } tracks ? new AForceSystem(World, tracks) : null;
        last = null;
    }

    private void ResetTrail()
    {
        Tracks?.ResetTrail();
        last = null;
    }
}
