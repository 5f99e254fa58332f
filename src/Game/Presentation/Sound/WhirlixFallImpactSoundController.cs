using Engine.Content;
using Game.Presentation;
using Kestrun.Whirlix;

namespace QL.Sound;

/// <summary>Lets landings be heard.</summary>
public sealed class WhirlixFallImpactSoundController : Component, IFrameUpdate
{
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
        settings = World.Get<SettingsStore>().Get<FallImpactSoundSettingsSO>();
        flight = new FlightRecorder(whirlix);
    }

    private void Land(float intensity)
    {
        if (intensity > 0)
            SoundService.Play(SoundPresetId.FallImpact, intensity, Numbers.Lerp(settings.MinPitch, settings.MaxPitch, intensity));
    }
}
