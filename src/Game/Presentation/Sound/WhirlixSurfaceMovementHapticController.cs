using Engine.Content;
using Game.Presentation;
using Kestrun.Whirlix;

namespace QL.Haptic;

/// <summary>Lets soft ground be felt, and mowing: each with a train of impacts that lasts as long as the whirlix runs over it.</summary>
public sealed class WhirlixSurfaceMovementHapticController : Component, IFrameUpdate
{
    private HapticCatalogSO settings = null!;
    private RunGroundSelector grounds = null!;
    private HapticPresetId? felt;
    private IHapticLoopHandle? train;

    public void FrameUpdate()
    {
        var wanted = PresetOf(grounds.Choose(settings.MinSpeedKmhForHaptic));
        if (wanted != felt)
            Stop();

        // Another train may have taken its place, or vibration was switched on again.
        if (wanted is { } preset && train is not { IsPlaying: true })
            (felt, train) = (wanted, HapticService.StartContinuousPreset(preset));
    }

    protected override void OnCreated()
    {
        settings = World.Settings<HapticCatalogSO>();
        grounds = new RunGroundSelector(Object.RequireInParents<WhirlixController>());
    }

    protected override void OnDisabled() => Stop();

    private static HapticPresetId? PresetOf(RunGround ground) => ground switch
    {
        RunGround.Grass => HapticPresetId.GrassMovementContinuous,
        RunGround.Mowing => HapticPresetId.GrassCuttingContinuous,
        RunGround.Sand => HapticPresetId.SandMovementContinuous,
        RunGround.Snow => HapticPresetId.SnowHardMovementContinuous,
        _ => null,
    };

    private void Stop()
    {
        train?.Stop();
        (felt, train) = (null, null);
    }
}
