using Engine.Effects;
using Engine.Graphics;
using Game.World;
using Kestrun.Whirlix;
using Managers.Loader;
using Managers.SceneManagement;
using UI.Screens;

namespace Builders;

/// <content>The first pictures take longest, so they are drawn while the loading screen still covers them.</content>
public sealed partial class IdleBuilder
{
    private const int FramesToWarmUp = 3;

    /// <summary>Nobody can play without them.</summary>
    private static readonly ScreenType[] NeededScreens = [ScreenType.Idle, ScreenType.StopedScreen, ScreenType.LevelCompleteScreen];

    /// <summary>They open in the midst of play, or are large.</summary>
    private static readonly ScreenType[] ScreensToWarmUp =
        [.. NeededScreens, ScreenType.Shop, ScreenType.PurchaseConfirm, ScreenType.QuestList];

    /// <summary>Only a screen that players need stops the build. All else comes later than it should, or not at all.</summary>
    private async Task WarmUp()
    {
        var shaders = RenderScene.Of(World).Uploads;
        foreach (var material in EffectMaterials.Kinds)
            shaders.Add(material);

        var tiles = World.FindFirst<SegmentStreamController>()?.WarmLaunchWindowAsync(
            WarmupSettings.BootSegmentWarmupAhead, WarmupSettings.BootSegmentWarmupSettleFrames, WarmupSettings.BootSegmentWarmupMaxSeconds,
            GetBuildToken());
        await Task.WhenAll(ScreensToWarmUp.Select(PrepareScreen));
        try
        {
            await (tiles ?? Task.CompletedTask);
            if (WarmupSettings is { Enabled: true, WaitForMinCoverageBeforeReveal: true })
                await WaitForShaders(shaders);

            PerformanceMarker.End(PreInitSceneLoader.WarmupMarker);
            await DrawWorld();
        }
        catch (Exception exception) when (IsFault(exception))
        {
            GameLog.Exception(exception, "[Boot] IdleBuild warmup failed:");
        }
    }

    private async Task PrepareScreen(ScreenType type)
    {
        try
        {
            await World.FindFirst<ScreenLoader>()!.PrepareAsync(type, FramesToWarmUp);
        }
        catch (Exception exception) when (IsFault(exception) && !NeededScreens.Contains(type))
        {
            GameLog.Exception(exception, $"[Boot] {type} can't be built, and won't open.");
        }
    }

    private Task WaitForShaders(UploadQueue shaders)
    {
        var end = World.Clock.RealTime + WarmupSettings.MaxExtraCoverageSeconds;
        return World.Tasks.Until(
            () => shaders.Coverage * 100 >= WarmupSettings.MinRevealCoveragePercent || World.Clock.RealTime >= end, GetBuildToken());
    }

    private async Task DrawWorld()
    {
        LoadingScreenController.ActiveInstance?.CoversWorld = false;
        if (World.FindFirst<WhirlixIdleCameraController>() is { } cameras)
        {
            await FirstWarmup.RunIfNeededAsync(cameras, CurrentWhirlix.Instance.Controller?.Transform ?? Transform, GetBuildToken());
            if (WarmupSettings.LaunchInGameWarmupFrames is > 0 and var frames)
                await cameras.RunLaunchInGameWarmupAsync(frames, GetBuildToken());
        }

        await World.Tasks.NextFrame(GetBuildToken());
        // The rest of the wait belongs to the loading bar.
        LoadingScreenController.ActiveInstance?.CoversWorld = true;
    }
}
