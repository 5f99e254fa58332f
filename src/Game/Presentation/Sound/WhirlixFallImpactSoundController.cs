using Engine.Content;
using Game.Presentation;
using Kestrun.Whirlix;
using QL.Haptic;

namespace QL.Sound;

/// <summary>Lets landings be heard. Those off a ramp and the skips after a launch are also felt.</summary>
public sealed class WhirlixFallImpactSoundController : Component, IFrameUpdate
{
    /// <summary>Of the first skip; a whirlix that falls from a hill is louder.</summary>
    private const float SkipIntensity = 0.5f;

    private WhirlixController whirlix = null!;
    private FlightRecorder flight = null!;
    private FallImpactSoundSettingsSO settings = null!;

    public void FrameUpdate()
    {
        if (!whirlix.Phase.IsMoving())
            flight.Reset();
        else if (flight.Update(World.Clock.Delta))
            Land(settings.Intensity(flight.Seconds, flight.Drop, flight.FallSpeed));
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Settings<FallImpactSoundSettingsSO>();
        flight = new FlightRecorder(whirlix);
    }

    protected override void OnEnabled()
    {
        whirlix.Skip.Bounced += Skip;
        whirlix.Flight.TouchedDown += Shake;
    }

    protected override void OnDisabled()
    {
        whirlix.Skip.Bounced -= Skip;
        whirlix.Flight.TouchedDown -= Shake;
    }

    private static void Shake() => HapticService.PlayPreset(HapticPresetId.RampJumpMedium);

    private void Skip(float strength)
    {
        Land(SkipIntensity * strength);
        Shake();
    }

    private void Land(float intensity)
    {
        if (intensity > 0)
            SoundService.Play(SoundPresetId.FallImpact, intensity, Numbers.Lerp(settings.MinPitch, settings.MaxPitch, intensity));
    }
}
