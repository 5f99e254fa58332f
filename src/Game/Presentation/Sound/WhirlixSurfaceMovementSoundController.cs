using Engine.Content;
using Game.Presentation;
using Kestrun.Whirlix;

namespace QL.Sound;

/// <summary>
/// Lets one hear what the whirlix runs on, and how fast. Each ground has its loop; they fade into each other. Above them flutters
/// the whirlix itself, on the ground and in the air.
/// </summary>
public sealed class WhirlixSurfaceMovementSoundController : Component, IFrameUpdate
{
    /// <summary>Keys steer at once, the ground answers softly.</summary>
    private const float CurveSeconds = 0.12f;

    private readonly List<(RunGround Ground, FadingLoop Loop)> loops = [];
    private FadingLoop top = null!;
    private WhirlixController whirlix = null!;
    private SurfaceMovementSoundSettingsSO settings = null!;
    private RunGroundSelector grounds = null!;
    private RunLog log = null!;
    private RunGround logged;
    private Damped curve;

    public void FrameUpdate()
    {
        var below = grounds.Choose(settings.MinSpeedKmhForSound);
        // A boost drowns the ground with a sound of its own, but not the whirlix.
        var ground = whirlix.Boost.IsBoostActive ? RunGround.None : below;
        var speed = whirlix.GetPlanarSpeedKmh();
        curve.Follow(whirlix.IsOnGround ? MathF.Abs(whirlix.SteeringSide) : 0, CurveSeconds, World.Clock.UnscaledDelta);
        var volume = settings.VolumeAt(speed) * (1 + (settings.CurveLoudness * curve.Value)) * SoundService.SoundEffectsVolume;
        // A rail screeches before one falls off it.
        var screech = 1 + whirlix.Rail.Danger;
        foreach (var (own, loop) in loops)
            loop.Update(own == ground, volume * screech, settings.FadeSecondsTo(ground), settings.PitchAt(speed) * screech);

        top.Update(below != RunGround.None, volume, settings.SurfaceFadeOutSeconds, settings.TopPitchAt(speed));
        if (log.IsOn)
            Log(ground);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Settings<SurfaceMovementSoundSettingsSO>();
        grounds = new RunGroundSelector(whirlix);
        log = new RunLog(
            "WhirlixSurfaceSound", World, static logs => logs.Run.LogSurfaceSoundDiagnostics || logs.Surfaces.LogSurfaceFxQaInRelease);
        top = FadingLoop.Add(Object, SoundPresetId.SpinningTopContinuous);
        foreach (var ground in Enum.GetValues<RunGround>())
        {
            if (PresetOf(ground) is { } preset)
                loops.Add((ground, FadingLoop.Add(Object, preset)));
        }
    }

    private void Log(RunGround ground)
    {
        if (PresetOf(ground) is not { } preset || SoundService.SoundEffectsVolume == 0)
        {
            logged = RunGround.None;
            if (log.IsReasonDue)
                log.WriteBlocked(DescribeBlockReason());
        }
        else if (ground != logged)
        {
            logged = ground;
            log.Write($"started preset={preset}");
        }
    }

    private string DescribeBlockReason() =>
        SoundService.SoundEffectsVolume == 0 ? "soundFxOff"
        : whirlix.Boost.IsBoostActive ? "boostActive"
        : grounds.DescribeBlockReason(settings.MinSpeedKmhForSound);

    private static SoundPresetId? PresetOf(RunGround ground) => ground switch
    {
        RunGround.Grass => SoundPresetId.GrassMovementContinuous,
        RunGround.Mowing => SoundPresetId.GrassCuttingContinuous,
        RunGround.Sand => SoundPresetId.SandMovementContinuous,
        RunGround.Stones => SoundPresetId.StonesMovementContinuous,
        RunGround.Asphalt => SoundPresetId.AsphaltMovementContinuous,
        RunGround.Wood => SoundPresetId.WoodMovementContinuous,
        RunGround.Snow => SoundPresetId.SnowMovementContinuous,
        RunGround.Ice => SoundPresetId.IceMovementContinuous,
        RunGround.Rail => SoundPresetId.RailMovementContinuous,
        RunGround.Air => SoundPresetId.FlightWindContinuous,
        _ => null,
    };
}
