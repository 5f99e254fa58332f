using Engine.Platform;
using Game.Flow;
using MirelleAPI.Scripts.Builders;

namespace Builders;

/// <summary>Owns the builder of the mode that is played: tears the old one down, makes the next and starts its build.</summary>
public sealed class BuilderManager : Component
{
    private const string Container = "Generic-Builder";

    private CancellationTokenSource? build;

    /// <summary>The template of each mode in the container of builders.</summary>
    public required IReadOnlyDictionary<GameMode, string> Entries { get; init; }

    public SceneObject? ActiveBuilder { get => field.OrNull(); private set; }

    public GameMode CurrentMode { get; private set; }

    /// <summary>The template of a mode's builder, if the mode has one.</summary>
    public string? FindAssetKeyForMode(GameMode mode) => Entries.GetValueOrDefault(mode);

    /// <summary>Null while another mode is played.</summary>
    public IdleBuilder? GetIdleBuilder() => ActiveBuilder?.GetInChildren<IdleBuilder>(includeInactive: true);

    /// <summary>Ends when the new build has begun. What fails is reported, and then no builder is left.</summary>
    /// <param name="transition">Covers the screen first.</param>
    /// <param name="forceRebuild">Builds anew although the mode is played already.</param>
    public async Task SwitchModeAsync(GameMode target, bool transition, bool forceRebuild, CancellationToken cancellation)
    {
        GameLog.Info($"BuilderManager: SwitchModeAsync called for mode: {target}, transition: {transition}, forceRebuild: {forceRebuild}");
        if (CurrentMode == target && ActiveBuilder is not null && !forceRebuild)
        {
            GameLog.Error($"BuilderManager: Already in mode {target}, skipping switch");
            return;
        }

        if (FindAssetKeyForMode(target) is not { } template)
        {
            GameLog.Error($"BuilderManager: No asset key found for mode {target}. Available modes: {string.Join(", ", Entries.Keys)}");
            return;
        }

        if (transition)
            await CoverScreen(cancellation);

        await UnloadActiveAsync(cancellation);
        if (await TryStartBuild(template, target))
            CurrentMode = target;
        else
            await UnloadActiveAsync(cancellation);
    }

    /// <summary>Takes the world of the mode away.</summary>
    public async Task UnloadActiveAsync(CancellationToken cancellation)
    {
        if (ActiveBuilder is not { } active)
            return;

        try
        {
            if (active.Get<IGameModeBuilder>() is { } builder)
                await builder.TearDownAsync(cancellation);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLog.Exception(exception, "BuilderManager: Teardown threw:");
        }
        finally
        {
            DestroyActiveBuilder();
        }
    }

    /// <summary>Without letting it clean up, as <see cref="UnloadActiveAsync"/> does.</summary>
    public void DestroyActiveBuilder()
    {
        build?.Cancel();
        ActiveBuilder?.Destroy();
    }

    protected override void OnCreated() => GameEvents.BuilderManagerRegistered.Raise(this);

    protected override void OnDestroyed() => build?.Cancel();

    private async Task CoverScreen(CancellationToken cancellation)
    {
        GameEvents.OpenScreen.Raise(ScreenType.Transition);
        await World.Tasks.Until(static () => !GameEvents.IsTransitionShowing, cancellation);
    }

    private async Task<bool> TryStartBuild(string template, GameMode mode)
    {
        try
        {
            await StartBuild(template);
            return true;
        }
        catch (OperationCanceledException)
        {
            GameLog.Warning("BuilderManager: SwitchModeAsync canceled during prepare/build.");
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, $"BuilderManager: Error building {mode}:");
            World.Find<Application>()?.Fail(exception);
        }

        return false;
    }

    private async Task StartBuild(string template)
    {
        ActiveBuilder = ProjectBuilder.GetGameAsset(Container, template, Transform);
        var builder = ActiveBuilder.Require<IGameModeBuilder>();
        build = new CancellationTokenSource();
        await builder.PrepareAsync(build.Token);
        builder.Build();
    }
}
