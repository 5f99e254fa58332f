/*
 * Builds the idle world in steps that run one after another. BuilderManager awaits PrepareAsync,
 * then calls Build, which starts BuildAsync without waiting for it; TearDownAsync runs before the
 * builder's object is destroyed. BuildAsync spawns the terrain, raises GameEvents, builds the
 * whirlix and ends in Reveal, which opens the idle screen.
 */
using Kestrun.Whirlix;
using UI.Screens;

namespace Builders;

/// <summary>
/// Builds the world in which the player waits between runs, behind the loading screen, and reveals it when the bar is full.
/// </summary>
public sealed class IdleBuilder : Component, IGameModeBuilder
{
    private const double LongestWaitForBar = 4;

    [Inject]
    public ILevelTerrainRequestProvider TerrainRequests { get; set; } = null!;

    [Inject]
    public IWhirlixStatsProvider Stats { get; set; } = null!;

    public Task PrepareAsync(CancellationToken cancellation) => World.Tasks.NextFrame(cancellation);

    /// <summary>
    /// Returns at the first await that has to wait, so the caller goes on while the world is
    /// unfinished.
    /// </summary>
    public void Build() => BuildAsync().Forget("The idle build");

    public async Task TearDownAsync(CancellationToken cancellation)
    {
        Object.GetInChildren<IdleLevelTerrainHost>(includeInactive: true)?.ClearTerrain();
        await World.Tasks.NextFrame(cancellation);
    }

    private async Task BuildAsync()
    {
        var progress = BootProgressReporter.GetOrCreate();
        progress.ReportPhase(BootProgressPhase.IdleBuild, 0);
        // Lowered before the reload and raised only after IdleWorldBuilt, so it is still false
        // when either event is raised.
        GameEvents.IsIdleWorldReady = false;
        GameEvents.ReloadLevelData?.Invoke();
        progress.ReportPhase(BootProgressPhase.IdleBuild, 0.25f);
        // Without current stats the win distance is 0, and the terrain is spawned all the same.
        await Object.GetInChildren<IdleLevelTerrainHost>()!.SpawnTerrainAsync(
            TerrainRequests.GetCurrentTerrainRequest(), Stats.GetCurrentStats()?.GetWinDistanceMeters() ?? 0, DestroyToken);
        progress.ReportPhase(BootProgressPhase.IdleBuild, 0.55f);
        GameEvents.IdleWorldBuilt?.Invoke();
        GameEvents.UnloadScenes?.Invoke([SceneType.Init]);
        GameEvents.IsIdleWorldReady = true;
        await Object.GetInChildren<AsyncWhirlixBuilder>()!.BuildForIdleAsync(cancellation: DestroyToken);
        await Reveal(progress);
    }

    private async Task Reveal(BootProgressReporter progress)
    {
        // Must precede the wait, which is for the displayed bar to fill.
        progress.Complete();
        await LoadingScreenController.WaitUntilDisplayFilledAsync(World, LongestWaitForBar);
        await World.Tasks.NextFrame(DestroyToken);
        GameEvents.OpenScreen?.Invoke(ScreenType.Idle);
        GameEvents.IdleSceneReady?.Invoke();
    }
}
