using System.Runtime;
using Engine.Content;
using Engine.Effects;
using Engine.Graphics;
using Engine.Platform;
using Game.Flow;
using Game.Levels;
using Game.World;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Managers.Loader;
using MirelleAPI.Scripts.Builders;
using Scriptables;
using UI.Screens;

namespace Builders;

/// <summary>
/// Builds the world in which the player waits between runs, behind the loading screen, and reveals it when the bar is full. On
/// the way to the next level it changes that world in place.
/// </summary>
public sealed class IdleBuilder : Component, IGameModeBuilder
{
    private const double LongestWaitForBar = 4;
    private const int FramesToWarmUp = 3;

    /// <summary>They open in the midst of play, or are large.</summary>
    private static readonly ScreenType[] ScreensToWarmUp =
        [ScreenType.Idle, ScreenType.StopedScreen, ScreenType.LevelCompleteScreen, ScreenType.Shop, ScreenType.PurchaseConfirm, ScreenType.QuestList];

    private TaskCompletionSource? completion;
    private Exception? obstacle;
    private bool isRefreshing;

    [Inject]
    public ILevelTerrainRequestProvider TerrainRequests { get; set; } = null!;

    [Inject]
    public ISpinnerFunnelService Funnel { get; set; } = null!;

    [Inject]
    public LevelAdvanceTransitionRunner Transition { get; set; } = null!;

    [Inject]
    public SavedProgress Progress { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    [Inject]
    public BootGraphicsStateWarmupSettingsSO WarmupSettings { get; set; } = null!;

    [Inject]
    public FirstBootRenderWarmup FirstWarmup { get; set; } = null!;

    /// <summary>Ends with the build that runs, however that ends.</summary>
    public Task Completion => completion?.Task ?? Task.CompletedTask;

    public bool HasTerrain => Terrain?.ContentRoot is not null;

    public bool HasWhirlix => CurrentWhirlix.Instance.Controller is not null;

    private IdleLevelTerrainHost? Terrain => Object.GetInChildren<IdleLevelTerrainHost>(includeInactive: true);

    public Task PrepareAsync(CancellationToken cancellation) => World.Tasks.NextFrame(cancellation);

    public void Build() => BuildAsync().Forget("The idle build", World.Get<Application>().Fail);

    public async Task TearDownAsync(CancellationToken cancellation)
    {
        Terrain?.ClearTerrain();
        await World.Tasks.NextFrame(cancellation);
    }

    /// <summary>Brings the world of the current level. A launcher and a whirlix that also play there stay.</summary>
    public async Task RefreshAsync()
    {
        if (isRefreshing)
            return;

        isRefreshing = true;
        try
        {
            Progress.Reload();
            await BuildTerrain();
            if (!await Find<AsyncWhirlixBuilder>().ReapplyUpgradesAsync())
                await BuildWhirlix();

            await Find<LauncherVisualHost>().ShowCurrentLevelAsync();
            GameEvents.IsIdleWorldReady = true;
            // The last level has gone, and the screen still covers what this may cost.
            World.FindFirst<ProjectBuilder>()?.ReleaseUnusedAssets();
        }
        finally
        {
            isRefreshing = false;
        }
    }

    protected override void OnEnabled() => World.Get<SettingsStore>().Changed += MoveLauncher;

    protected override void OnDisabled() => World.Get<SettingsStore>().Changed -= MoveLauncher;

    private void MoveLauncher() => TestLauncherPositioner.Follow(World, Settings.TestLauncherPosition);

    private async Task BuildAsync()
    {
        completion = new TaskCompletionSource();
        var progress = BootProgressReporter.GetOrCreate();
        try
        {
            progress.ReportPhase(BootProgressPhase.IdleBuild, 0);
            GameEvents.IsIdleWorldReady = false;
            Progress.Reload();
            progress.ReportPhase(BootProgressPhase.IdleBuild, 0.25f);
            // Side by side: most of both happens in other threads.
            var whirlix = Attempt(BuildWhirlix, "The whirlix");
            await Attempt(BuildTerrain, "The level");
            progress.ReportPhase(BootProgressPhase.IdleBuild, 0.55f);
            GameEvents.IdleWorldBuilt.Raise();
            GameEvents.UnloadScenes.Raise([SceneType.Init]);
            GameEvents.IsIdleWorldReady = true;
            await whirlix;
            // It dresses as soon as it stands, which may be before the player's progress was read.
            Find<LauncherVisualHost>().ApplyUpgradeableParts();
            progress.ReportPhase(BootProgressPhase.IdleBuild, 0.75f);
            await WarmUp();
            progress.ReportPhase(BootProgressPhase.IdleBuild, 0.95f);
            await Reveal(progress);
        }
        finally
        {
            completion.TrySetResult();
        }
    }

    private T Find<T>() where T : class =>
        Object.GetInChildren<T>(includeInactive: true) ?? throw new InvalidOperationException($"The idle world has no {typeof(T).Name}.");

    private async Task BuildTerrain()
    {
        await Find<IdleLevelTerrainHost>().SpawnTerrainAsync(TerrainRequests.GetCurrentTerrainRequest(), DestroyToken);
        if (Settings.TestLauncherPosition is { } place)
            TestLauncherPositioner.Apply(World, place);
    }

    private async Task BuildWhirlix()
    {
        var builder = Find<AsyncWhirlixBuilder>();
        await World.Tasks.Until(() => !builder.IsBusy, DestroyToken);
        await builder.BuildForIdleAsync(DestroyToken);
    }

    /// <summary>What is missing in the end keeps the world from being revealed; the rest is built all the same.</summary>
    private async Task Attempt(Func<Task> step, string subject)
    {
        try
        {
            await step();
        }
        catch (Exception exception) when (exception is not (OperationCanceledException or MissingObjectException))
        {
            GameLog.Exception(exception, $"[IdleBuild] {subject} can't be built.");
            obstacle = exception;
        }
    }

    /// <summary>The first pictures take longest, so they are drawn while the loading screen still covers them.</summary>
    private async Task WarmUp()
    {
        var scene = RenderScene.Of(World);
        foreach (var material in EffectMaterials.Kinds)
            scene.Uploads.Add(material);

        var screens = World.FindFirst<ScreenLoader>()!;
        var tiles = World.FindFirst<SegmentStreamController>()?.WarmLaunchWindowAsync(
            WarmupSettings.BootSegmentWarmupAhead, WarmupSettings.BootSegmentWarmupSettleFrames, WarmupSettings.BootSegmentWarmupMaxSeconds,
            DestroyToken);
        await Task.WhenAll(ScreensToWarmUp.Select(screen => screens.PrepareAsync(screen, FramesToWarmUp)));
        await (tiles ?? Task.CompletedTask);
        if (WarmupSettings is { Enabled: true, WaitForMinCoverageBeforeReveal: true })
            await WaitForShaders(scene.Uploads);

        LoadingScreenController.ActiveInstance?.CoversWorld = false;
        if (World.FindFirst<WhirlixIdleCameraController>() is { } cameras)
        {
            await FirstWarmup.RunIfNeededAsync(cameras, CurrentWhirlix.Instance.Controller?.Transform ?? Transform, DestroyToken);
            if (WarmupSettings.LaunchInGameWarmupFrames is > 0 and var frames)
                await cameras.RunLaunchInGameWarmupAsync(frames, DestroyToken);
        }

        await World.Tasks.NextFrame(DestroyToken);
        // The rest of the wait belongs to the loading bar.
        LoadingScreenController.ActiveInstance?.CoversWorld = true;
    }

    private Task WaitForShaders(UploadQueue shaders)
    {
        var end = World.Clock.RealTime + WarmupSettings.MaxExtraCoverageSeconds;
        return World.Tasks.Until(
            () => shaders.Coverage * 100 >= WarmupSettings.MinRevealCoveragePercent || World.Clock.RealTime >= end, DestroyToken);
    }

    /// <summary>Back to the last one that can be played, if that helps.</summary>
    private void GoOnWithoutLevel(Exception reason)
    {
        if (World.Get<PackInspection>().GiveUp(Funnel.GetCurrentFunnelLevel(), reason))
            World.FindFirst<SceneLoader>()!.RenewMain();
        else
            World.Get<Application>().Fail(reason);
    }

    private async Task Reveal(BootProgressReporter progress)
    {
        if (!HasTerrain || !HasWhirlix)
        {
            GoOnWithoutLevel(obstacle ?? new InvalidOperationException("The idle world has no level or no whirlix."));
            return;
        }

        // Whoever covered the screen for the next level also uncovers it.
        if (Transition.IsRunning)
            return;

        progress.Complete();
        // Loading leaves much behind. It goes now, back to the system, and from here on no collection may hold up a picture for long.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        await LoadingScreenController.WaitUntilDisplayFilledAsync(World, LongestWaitForBar);
        LoadingScreenController.ActiveInstance?.CoversWorld = false;
        var shaders = RenderScene.Of(World).Uploads;
        GameLog.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"[BootGSC] At reveal: {shaders.ShadersReady}/{shaders.ShadersKnown} ({shaders.Coverage * 100:F0}% with those of loaded materials), "
                + $"budgetElapsed={World.Clock.RealTime:F2}s (Loaded ≠ warmed — low coverage needs re-trace)."));
        PerformanceMarker.Begin("Boot/Idle/Reveal");
        GameEvents.OpenScreen.Raise(ScreenType.Idle);
        GameEvents.IdleSceneReady.Raise();
        PerformanceMarker.End();
    }
}
