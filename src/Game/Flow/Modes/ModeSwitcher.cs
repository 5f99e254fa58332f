using MirelleAPI.Scripts.Builders;
using Scriptables;
using UI.Screens;

namespace Builders;

/// <summary>Changes the game mode, one switch at a time, and carries out the way to the next level.</summary>
public sealed class ModeSwitcher : Component
{
    private CancellationTokenSource? switchCancellation;
    private bool isSwitching;
    private bool isAdvancing;

    /// <summary>The player has been moved to another level while a world was on its way, so that of the new level has to follow.</summary>
    private bool isOutdated;

    public required BuilderManager Manager { get; init; }

    [Inject]
    public LevelAdvanceCoordinator Advance { get; set; } = null!;

    [Inject]
    public LevelAdvanceTransitionRunner Transition { get; set; } = null!;

    /// <summary>Ends when the new build has begun, or at once while another switch runs. It reports failures and never throws.</summary>
    /// <param name="clearPools">Lets go of all objects that wait for their next use.</param>
    public async Task SwitchModeAsync(GameMode target, bool transition = false, bool forceRebuild = false, bool clearPools = true)
    {
        if (isSwitching)
            return;

        isSwitching = true;
        switchCancellation = CancellationTokenSource.CreateLinkedTokenSource(DestroyToken);
        try
        {
            if (clearPools)
                ProjectBuilder.ClearAllPools();

            await Manager.SwitchModeAsync(target, transition, forceRebuild, switchCancellation.Token);
        }
        catch (Exception exception) when (exception is not (OperationCanceledException or MissingObjectException))
        {
            GameLog.Exception(exception, "ModeSwitcher: switch error");
        }
        finally
        {
            switchCancellation.Dispose();
            isSwitching = false;
        }
    }

    /// <summary>Takes the world of the mode away. A switch that still runs is broken off.</summary>
    public async Task UnloadAsync()
    {
        if (isSwitching)
        {
            switchCancellation!.Cancel();
            await World.Tasks.Until(() => !isSwitching, DestroyToken);
        }

        await Manager.UnloadActiveAsync(DestroyToken);
    }

    /// <summary>Shows the level that the player has reached, behind a cover. A call while that goes on lets it follow the player.</summary>
    public Task RefreshIdleAfterWinAsync() => RunCovered(ShowCurrentLevel);

    /// <summary>Deletes all that the player has, and shows the game as it begins.</summary>
    public void ClearData() => BeginAnew().Forget("The way back to the beginning");

    protected override void OnCreated() => GameEvents.ModeSwitcherRegistered.Raise(this);

    protected override void OnEnabled() => GameEvents.LevelAdvanceRequested += AdvanceLevel;

    protected override void OnDisabled() => GameEvents.LevelAdvanceRequested -= AdvanceLevel;

    private void AdvanceLevel() => RefreshIdleAfterWinAsync().Forget("The way to the next level");

    /// <summary>A way to the next level ends first.</summary>
    private async Task BeginAnew()
    {
        await World.Tasks.Until(() => !isAdvancing, DestroyToken);
        await RunCovered(async () =>
        {
            // A run that still goes on would save what it brings.
            await UnloadAsync();
            SaveStore.DeleteAll();
            GameEvents.OpenScreen.Raise(ScreenType.Idle);
            await BuildAnew();
        });
    }

    private async Task RunCovered(Func<Task> change)
    {
        Advance.ApplyPendingAdvance();
        if (isAdvancing)
        {
            isOutdated = true;
            return;
        }

        isAdvancing = true;
        try
        {
            await Transition.RunAsync(change, DestroyToken);
        }
        finally
        {
            isAdvancing = false;
            Advance.ResetAdvanceState();
        }

        if (!isOutdated)
            return;

        isOutdated = false;
        await RefreshIdleAfterWinAsync();
    }

    /// <summary>Changes the idle world in place. Where that leaves something out, it is built anew.</summary>
    private async Task ShowCurrentLevel()
    {
        try
        {
            if (Manager.GetIdleBuilder() is { } builder)
                await builder.RefreshForFunnelAdvanceContentAsync();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            GameLog.Exception(exception, "[ModeSwitcher] The level can't be changed in place and is built anew.");
        }

        if (Manager.GetIdleBuilder() is not { HasTerrain: true, HasWhirlix: true })
            await BuildAnew();
    }

    private async Task BuildAnew()
    {
        await SwitchModeAsync(GameMode.Idle, forceRebuild: true, clearPools: false);
        if (Manager.GetIdleBuilder() is { } rebuilt)
            await rebuilt.GetBuildCompletion();

        if (Manager.GetIdleBuilder() is not { HasTerrain: true, HasWhirlix: true })
            GameLog.Error("[ModeSwitcher] The idle world could not be built for this level.");
    }
}
