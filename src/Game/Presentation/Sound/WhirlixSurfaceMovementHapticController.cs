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
    private RunLog log = null!;

    public void FrameUpdate()
    {
        var wanted = PresetOf(grounds.Choose(settings.MinSpeedKmhForHaptic));
        if (wanted != felt)
            Stop();

        // Another train may have taken its place, or vibration was switched on again.
        var isNew = wanted is not null && train is not { IsPlaying: true };
        if (isNew)
            (felt, train) = (wanted, HapticService.StartContinuousPreset(wanted!.Value));

        if (log.IsOn)
            Log(isNew);
    }

    protected override void OnCreated()
    {
        settings = World.Settings<HapticCatalogSO>();
        grounds = new RunGroundSelector(Object.RequireInParents<WhirlixController>());
        log = new RunLog(
            "WhirlixSurfaceHaptic", World, static logs => logs.Run.LogSurfaceHapticDiagnostics || logs.Surfaces.LogSurfaceFxQaInRelease);
    }

    protected override void OnDisabled() => Stop();

    private static HapticPresetId? PresetOf(RunGround ground) => ground switch
    {
        RunGround.Grass => HapticPresetId.GrassMovementContinuous,
        RunGround.Mowing => HapticPresetId.GrassCuttingContinuous,
        RunGround.Sand => HapticPresetId.SandMovementContinuous,
        RunGround.Snow => HapticPresetId.SnowHardMovementContinuous,
        RunGround.Rail => HapticPresetId.RailMovementContinuous,
        _ => null,
    };

    private void Log(bool isNew)
    {
        if (train is null && log.IsReasonDue)
            log.WriteBlocked(felt is null ? grounds.DescribeBlockReason(settings.MinSpeedKmhForHaptic) : $"hapticServiceNull preset={felt}");
        else if (isNew && train is not null)
            log.Write($"started preset={felt}");
    }

    private void Stop()
    {
        train?.Stop();
        (felt, train) = (null, null);
    }
}
