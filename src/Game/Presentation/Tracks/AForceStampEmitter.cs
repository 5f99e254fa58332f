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

    /// <summary>Shorter pieces wait for the next frame. The first one is long, so that no track begins with an edge.</summary>
    private const float LeastMetres = 0.08f;
    private const float FirstMetres = 0.9f;

    private WhirlixController whirlix = null!;
    private AForceLayerProfileMapSO profiles = null!;
    private GameSetttingsSO settings = null!;
    private AForceSystem? system;
    private Vector3? last;
    private bool isFirst;

    [Inject]
    public QualityController? Quality { get; set; }

    /// <summary>Whether soft ground keeps tracks on this tier.</summary>
    public bool IsOn => system is not null;

    public void FrameUpdate()
    {
        if (system is null)
            return;

        system.Fade(World.Clock.Delta);
        var speed = whirlix.GetPlanarSpeedKmh();
        if (!whirlix.HasLaunched || whirlix.IsDisassembled || !whirlix.IsTouchingGround
            || profiles.ProfileForSurface(whirlix.CurrentSurfaceType) is not { } profile)
        {
            last = null;
        }
        else if (speed >= MinSpeedKmh)
        {
            Lead(profile, speed);
        }
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        profiles = World.Get<SettingsStore>().Get<AForceLayerProfileMapSO>();
        settings = World.Get<SettingsStore>().Get<GameSetttingsSO>();
    }

    protected override void OnEnabled()
    {
        whirlix.RunReset += ResetTrail;
        if (Quality is null)
            return;

        Quality.TierChanged += Use;
        Use(Quality.CurrentTier);
    }

    protected override void OnDisabled()
    {
        whirlix.RunReset -= ResetTrail;
        if (Quality is not null)
            Quality.TierChanged -= Use;

        system?.Dispose();
        system = null;
    }

    private void Lead(AForceSurfaceProfileSO profile, float speed)
    {
        var here = Transform.Position;
        if (last is not { } from)
        {
            (last, isFirst) = (here, true);
        }
        else if ((here - from).Planar().Length() >= (isFirst ? FirstMetres : LeastMetres))
        {
            system!.Stamp(from, here, profile, 0.35f + (0.65f * Numbers.Clamp01(speed / FullSpeedKmh)), isFirst);
            (last, isFirst) = (here, false);
        }
    }

    private void Use(QualityLevel tier)
    {
        system?.Dispose();
        system = settings.AForceEnabledTiers.Includes(tier) ? new AForceSystem(World, tier) : null;
        last = null;
    }

    private void ResetTrail()
    {
        system?.ResetTrail();
        last = null;
    }
}
