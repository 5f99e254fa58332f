using Engine.Content;
using Engine.Graphics;
using Engine.Platform;
using Game.Flow;
using Managers.Loader;
using UI.Screens;

namespace Managers.SceneManagement;

/// <summary>
/// The gate of the game: loads the next scene behind the loading screen and lets it in once the game is online and its services
/// have started. It waits for as long as that takes.
/// </summary>
public sealed class PreInitSceneLoader : Component
{
    /// <summary>It ends when the loading screen waits for no more shaders.</summary>
    internal const string WarmupMarker = "Boot/GraphicsState/WarmUp";

    private const float CreepPerSecond = 0.35f;
    private const float CreepUpTo = 0.95f;
    private const double SecondsBetweenReports = 5;

    public static bool CanActivateInitScene => ConnectionManager.Instance?.IsOnlineAfterProbe == true && SDKController.IsSdksReady();

    protected override void OnCreated()
    {
        GameLog.Info("[Boot] PreInit started");
        BootProgressReporter.StartNew();
        // Before the first picture, since shaders get ready from then on.
        var settings = World.Settings<BootGraphicsStateWarmupSettingsSO>();
        RenderScene.Of(World).Warmup = new WarmupPlan
        {
            UsesRecording = settings.Enabled,
            StatesPerFrame = settings.EarlyStatesPerFrame,
            FramesPerReport = settings.ProgressLogIntervalFrames,
        };
        if (settings.Enabled)
            PerformanceMarker.Begin(WarmupMarker);

        GameLog.Info(settings.Enabled
            ? $"[BootGSC] Early start (batch={settings.EarlyStatesPerFrame}/frame) — overlapping SDK/preload."
            : "[BootGSC] Early start skipped — warmup disabled.");
    }

    protected override void OnStarted() => LoadScene().Forget("Leaving the first scene", World.Get<Application>().Fail);

    private async Task LoadScene()
    {
        // The loading screen comes first.
        await World.Tasks.NextFrame(DestroyToken);
        if (World.FindFirst<SDKController>() is null)
            GameLog.Error("PreInitSceneLoader: SDKController is missing; Init wait on IsSdksReady will stall.");

        // The next scene lists all levels, sounds and settings that there are.
        await new PackUpdate(World).Run(DestroyToken);
        var load = World.Scenes.Load(SceneUtility.InitSceneName, additive: false, hold: true);
        var progress = BootProgressReporter.GetOrCreate();
        var (waited, nextReport) = (0.0, SecondsBetweenReports);
        while (!CanActivateInitScene)
        {
            waited += World.Clock.UnscaledDelta;
            progress.ReportPhase(BootProgressPhase.Sdk, MathF.Min((float)waited * CreepPerSecond, CreepUpTo));
            if (waited >= nextReport)
            {
                GameLog.Warning($"[Boot] Waiting for online+SDK (elapsed={waited:0}s, "
                    + $"probeDone={ConnectionManager.Instance?.HasCompletedInitialProbe == true}, "
                    + $"online={ConnectionManager.Instance?.IsOnlineAfterProbe == true}, sdkReady={SDKController.IsSdksReady()})");
                nextReport += SecondsBetweenReports;
            }

            await World.Tasks.NextFrame(DestroyToken);
        }

        GameLog.Info("[Boot] Online + SDK ready — activating Init scene");
        progress.ReportPhase(BootProgressPhase.Sdk, 1);
        load.AllowActivation = true;
        await load.Completion;
    }
}
