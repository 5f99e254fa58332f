using Engine.Audio;
using Engine.Content;
using Kestrun.Whirlix;

namespace QL.Sound;

/// <summary>Lets one hear what the whirlix runs on, and how fast. Each ground has its loop; they fade into each other.</summary>
public sealed class WhirlixSurfaceMovementSoundController : Component, IFrameUpdate
{
    /// <summary>A short hop doesn't interrupt the sound.</summary>
    private const double HoldSeconds = 0.2;

    private readonly List<SurfaceLoop> loops = [];
    private WhirlixController whirlix = null!;
    private SurfaceMovementSoundSettingsSO settings = null!;
    private SoundPresetId? heard;
    private double heardUntil;

    public void FrameUpdate()
    {
        var wanted = Choose();
        var speed = whirlix.GetPlanarSpeedKmh();
        var volume = settings.VolumeAt(speed) * SoundService.SoundEffectsVolume;
        var seconds = wanted is null ? settings.SurfaceFadeOutSeconds : settings.SurfaceCrossfadeSeconds;
        foreach (var loop in loops)
            loop.Update(loop.Preset == wanted, volume, settings.PitchAt(speed), World.Clock.UnscaledDelta / MathF.Max(seconds, 1e-4f));
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Get<SettingsStore>().Get<SurfaceMovementSoundSettingsSO>();
        if (World.Find<SettingsStore>()?.Get<SoundCatalogSO>() is not { } catalog || World.Find<ContentStore>() is not { } content)
            return;

        foreach (var (preset, profile) in catalog.ContinuousPresets)
        {
            if (SurfaceLoop.Presets.Contains(preset) && content.LoadOptional<AudioClip>(profile.SoundKey, "This ground is not heard.") is { } clip)
                loops.Add(new SurfaceLoop(preset, profile.Volume, Object.Add(new AudioSource { Clip = clip, IsLooping = true })));
        }
    }

    private SoundPresetId? Choose()
    {
        var clock = World.Clock;
        if (whirlix.Boost.IsBoostActive || !whirlix.IsSpinning || clock.TimeScale == 0)
            return heard = null;

        if (whirlix.IsOnRail)
            (heard, heardUntil) = (SoundPresetId.RailMovementContinuous, clock.Time);
        else if (whirlix.IsOnGround && whirlix.GetPlanarSpeedKmh() >= settings.MinSpeedKmhForSound)
            (heard, heardUntil) = (SurfaceLoop.PresetOf(whirlix.CurrentSurfaceType), clock.Time + HoldSeconds);
        else if (clock.Time > heardUntil)
            heard = null;

        return heard;
    }
}
