using System.Runtime;
using Engine.Content;
using Engine.Graphics;
using Engine.Platform;
using Game.Flow;
using Game.Levels;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Managers.Loader;
using Scriptables;
using UI.Screens;

namespace Builders;

/// <summary>
/// Builds the world in which the player waits between runs, behind the loading screen, and reveals it when the bar is full. On
/// the way to the next level it changes that world in place.
/// </summary>
public sealed partial class IdleBuilder : Component, IGameModeBuilder
{
    private const double LongestWaitForBar = 4;

    private TaskCompletionSource? completion;
    private Exception? obstacle;
    private CancellationTokenSource? buildCancellation;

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

    /// <summary>Whether this world has been taken down, or is about to be.</summary>
    public bool IsBuildCancelled => buildCancellation is not { IsCancellationRequested: false };

    public bool HasTerrain => Terrain?.ContentRoot is not null;

    public bool HasWhirlix => CurrentWhirlix.Instance.Controller is not null;

    private IdleLevelTerrainHost? Terrain => Object.GetInChildren<IdleLevelTerrainHost>(includeInactive: true);

    /// <summary>Ends with the build that runs, however that ends.</summary>
    public Task GetBuildCompletion() => completion?.Task ?? Task.CompletedTask;

    /// <summary>For all that works on this world: a build, or the way to the next level.</summary>
    public CancellationToken GetBuildToken() => buildCancellation?.Token ?? new CancellationToken(canceled: true);

    public Task PrepareAsync(CancellationToken cancellation) => World.Tasks.NextFrame(cancellation);

    public void Build() => BuildAsync().Forget("The idle build", World.Get<Application>().Fail);

    public async Task TearDownAsync(CancellationToken cancellation)
    {
        // A build that goes on would miss its level.
        buildCancellation?.Cancel();
        Terrain?.ClearTerrain();
        await World.Tasks.NextFrame(cancellation);
    }

    protected override void OnCreated() => ResetBuildCancellation();

    protected override void OnEnabled() => World.Get<SettingsStore>().Changed += MoveLauncher;

    protected override void OnDisabled() => World.Get<SettingsStore>().Changed -= MoveLauncher;

    private void ResetBuildCancellation()
    {
        if (IsBuildCancelled)
            buildCancellation = CancellationTokenSource.CreateLinkedTokenSource(DestroyToken);
    }

    private void MoveLauncher() => TestLauncherPositioner.Follow(World, Settings.TestLauncherPosition);

    private async Task BuildAsync()
    {
        completion = new TaskCompletionSource();
        try
        {
            Reach(0, "start");
            GameEvents.IsIdleWorldReady = false;
            Progress.Reload();
            Reach(0.25f, "terrain spawn begin");
            Reach(0.25f, "spinner spawn begin");
            // Side by side: most of both happens in other threads.
            var whirlix = Attempt(BuildWhirlix, "The whirlix");
            // Touches are computed a hair differently when the ground was there first.
            if (World.Clock.IsFixedFrame)
                await whirlix;

            await Attempt(BuildTerrain, "The level");
            Reach(0.55f, $"terrain spawn end ready={HasTerrain}");
            GameEvents.IdleWorldBuilt.Raise();
            GameEvents.UnloadScenes.Raise([SceneType.Init]);
            GameEvents.IsIdleWorldReady = true;
            await whirlix;
            Reach(0.75f, $"spinner spawn end ready={HasWhirlix}");
            // It dresses as soon as it stands, which may be before the player's progress was read.
            Find<LauncherVisualHost>().ApplyUpgradeableParts();
            Reach(0.75f, "warmup begin");
            await WarmUp();
            Reach(0.95f, "warmup end");
            await Reveal();
        }
        finally
        {
            completion.TrySetResult();
        }
    }

    private static void Reach(float fraction, string step)
    {
        BootProgressReporter.GetOrCreate().ReportPhase(BootProgressPhase.IdleBuild, fraction);
        GameLog.Info($"[Boot] IdleBuild {step}");
    }

    private T Find<T>() where T : class =>
        Object.GetInChildren<T>(includeInactive: true) ?? throw new InvalidOperationException($"The idle world has no {typeof(T).Name}.");

    private async Task BuildTerrain()
    {
        await Find<IdleLevelTerrainHost>().SpawnTerrainAsync(TerrainRequests.GetCurrentTerrainRequest(), GetBuildToken());
        if (Settings.TestLauncherPosition is { } place)
            TestLauncherPositioner.Apply(World, place);
    }

    private async Task BuildWhirlix()
    {
        var builder = Find<AsyncWhirlixBuilder>();
        await World.Tasks.Until(() => !builder.IsBusy, GetBuildToken());
        await builder.BuildForIdleAsync(GetBuildToken());
    }

    /// <summary>Cancellation, and the loss of the world that something worked on, are normal ends.</summary>
    private static bool IsFault(Exception exception) => exception is not (OperationCanceledException or MissingObjectException);

    /// <summary>What is missing in the end keeps the world from being revealed; the rest is built all the same.</summary>
    private async Task Attempt(Func<Task> step, string subject)
    {
        try
        {
            await step();
        }
        catch (Exception exception) when (IsFault(exception))
        {
            GameLog.Exception(exception, $"[IdleBuild] {subject} can't be built.");
            obstacle = exception;
        }
    }

    /// <summary>Back to the last one that can be played, if that helps.</summary>
    private void GoOnWithoutLevel(Exception reason)
    {
        if (World.Get<PackInspection>().GiveUp(Funnel.GetCurrentFunnelLevel(), reason))
            World.FindFirst<SceneLoader>()!.RenewMain();
        else
            World.Get<Application>().Fail(reason);
    }

    private async Task Reveal()
    {
        GetBuildToken().ThrowIfCancellationRequested();
        if (!HasTerrain || !HasWhirlix)
        {
            GoOnWithoutLevel(obstacle ?? new InvalidOperationException("The idle world has no level or no whirlix."));
            return;
        }

        // Whoever covered the screen for the next level also uncovers it.
        if (Transition.IsRunning)
        {
            GameLog.Info("[IdleBuild] Win-advance transition active — deferring Idle reveal to runner.");
            return;
        }

        BootProgressReporter.GetOrCreate().Complete();
        GameLog.Info("[Boot] IdleBuild Complete — revealing Idle");
        // Loading leaves much behind. It goes now, back to the system, and from here on no collection may hold up a picture for long.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        await LoadingScreenController.WaitUntilDisplayFilledAsync(World, LongestWaitForBar);
        GetBuildToken().ThrowIfCancellationRequested();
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
