using Engine.Content;
using Engine.Haptics;
using Game.Presentation;
using Kestrun.Whirlix;
using QL.Haptic;

namespace QL.Sound;

/// <summary>A boost to hear and feel: it starts with a bang, roars while it lasts, and dies away like an engine that runs out of fuel.</summary>
public sealed class PlayerBoostSoundBridge : Component, IFrameUpdate
{
    private const float AttackSeconds = 0.05f;

    /// <summary>The roar starts high and soon calms down.</summary>
    private const float FirstPitch = 1.4f;
    private const float LastPitch = 0.55f;
    private const float CalmSeconds = 0.25f;
    private const float SinkSeconds = 0.3f;

    private WhirlixController whirlix = null!;
    private SoundCatalogSO catalogue = null!;
    private FadingLoop loop = null!;
    private RunLog log = null!;
    private bool wasHeard;
    private Damped pitch;
    private bool wasRoaring;

    public void FrameUpdate()
    {
        var roars = whirlix.Boost.IsBoostActive && whirlix.IsSpinning && World.Clock.TimeScale > 0;
        // A run that ends cuts it off.
        if (wasRoaring && !whirlix.Boost.IsBoostActive && whirlix.IsSpinning)
            Cough();

        wasRoaring = whirlix.Boost.IsBoostActive;
        pitch.Follow(roars ? 1 : LastPitch, roars ? CalmSeconds : SinkSeconds, World.Clock.Delta);
        var fadeSeconds = roars ? AttackSeconds : whirlix.IsSpinning ? catalogue.BoostFadeOutSeconds : catalogue.BoostCutSeconds;
        loop.Update(roars, SoundService.SoundEffectsVolume, fadeSeconds, pitch.Value);
        if (log.IsOn)
            Log(roars);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        catalogue = World.Settings<SoundCatalogSO>();
        loop = FadingLoop.Add(Object, SoundPresetId.BoosterContinuous);
        log = new RunLog("PlayerBoostSound", World, static logs => logs.Run.LogBoostSoundDiagnostics);
    }

    protected override void OnEnabled() => whirlix.Boost.BoostActivated += Ignite;

    protected override void OnDisabled() => whirlix.Boost.BoostActivated -= Ignite;

    private static void Cough()
    {
        SoundService.Play(SoundPresetId.BoostCough);
        HapticService.PlayType(HapticType.Light);
    }

    private void Log(bool roars)
    {
        var isOff = SoundService.SoundEffectsVolume == 0;
        var isHeard = loop.IsPlaying && !isOff;
        if (isHeard != wasHeard)
            log.Write(isHeard ? "started LoopBooster" : "stopped LoopBooster");

        if (roars && !isHeard)
            log.WriteBlocked(isOff ? "soundFxOff" : "noLoopBoosterClip");

        wasHeard = isHeard;
    }

    private void Ignite()
    {
        pitch.Set(FirstPitch);
        SoundService.Play(SoundPresetId.PowerUp);
        SoundService.Play(SoundPresetId.BoostIgnition);
        HapticService.PlayType(HapticType.Heavy);
    }
}
