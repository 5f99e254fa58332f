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
    private RunLog log = null!;

    public void FrameUpdate()
    {
        if (!whirlix.Phase.IsMoving())
            flight.Reset();
        else if (flight.Update(World.Clock.Delta))
        {
            var intensity = settings.Intensity(flight.Seconds, flight.Drop, flight.FallSpeed);
            Land(intensity);
            if (log.IsOn)
                Log(intensity);
        }
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Settings<FallImpactSoundSettingsSO>();
        flight = new FlightRecorder(whirlix);
        log = new RunLog("FallImpactSound", World, static logs => logs.Run.LogFallImpactDiagnostics);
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

    private void Log(float intensity) => log.Write(
        flight.Seconds < settings.MinAirborneSeconds ? $"skip shortAirborne seconds={flight.Seconds:F3} min={settings.MinAirborneSeconds:F3}"
        : $"{(intensity > 0 ? "play" : "skip lowIntensity")} height={flight.Drop:F2} downMps={flight.FallSpeed:F2} volume={intensity:F2}");

    private void Land(float intensity)
    {
        if (intensity > 0)
            SoundService.Play(SoundPresetId.FallImpact, intensity, Numbers.Lerp(settings.MinPitch, settings.MaxPitch, intensity));
    }
}
