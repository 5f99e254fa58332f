/*
 * Runs the boot as soon as the component starts. The main scene loads beside the project builder's
 * work but is held until that is done, then becomes the active scene, and the mode switcher goes
 * to idle. All progress goes to one sink, where the builder's single number is split into two
 * phases.
 */
using Builders;
using MirelleAPI.Scripts.Builders;

namespace Managers.Loader;

/// <summary>Carries the boot on from the first scenes to the idle world.</summary>
public sealed class SceneLoader : Component
{
    /// <summary>Of the asset loader's own progress, so much is its start; the rest is preloading.</summary>
    private const float AssetLoaderShare = 0.15f;

    public required ProjectBuilder ProjectBuilder { get; init; }

    internal static void MapProjectBuilderProgress(IBootProgressSink sink, float progress)
    {
        progress = Numbers.Clamp01(progress);
        // Each phase runs from 0 to 1: 0.15 completes the first, and 0.575 is half of preloading,
        // 0.425 / 0.85.
        if (progress <= AssetLoaderShare)
            sink.ReportPhase(BootProgressPhase.AssetLoaderInit, progress / AssetLoaderShare);
        else
            sink.ReportPhase(BootProgressPhase.Preload, (progress - AssetLoaderShare) / (1 - AssetLoaderShare));
    }

    protected override void OnStarted() => Boot().Forget("The boot");

    private async Task Boot()
    {
        var sink = BootProgressReporter.GetOrCreate();
        var main = World.Scenes.Load(SceneUtility.MainSceneName, additive: true, hold: true);
        await ProjectBuilder.Initialize(new ForwardedProgress(sink));
        sink.ReportPhase(BootProgressPhase.MainScene, 0);
        // Must come before the wait for completion, since the scene was loaded with a hold.
        main.AllowActivation = true;
        World.Scenes.Active = await main.Completion;
        sink.ReportPhase(BootProgressPhase.MainScene, 1);
        await World.FindFirst<ModeSwitcher>()!.SwitchModeAsync(GameMode.Idle);
    }

    private sealed class ForwardedProgress(IBootProgressSink sink) : IProgress<float>
    {
        public void Report(float value) => MapProjectBuilderProgress(sink, value);
    }
}
