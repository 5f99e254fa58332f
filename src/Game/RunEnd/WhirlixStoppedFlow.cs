using Engine.Content;
using Engine.Input;
using Kestrun.Whirlix;

namespace Game.RunEnd;

/// <summary>Shows what a run has brought once the player has seen how it ended, and leads back when the whirlix is taken back.</summary>
public sealed class WhirlixStoppedFlow : Component
{
    private PlayerInput input = null!;
    private StoppedFlowSettings settings = null!;
    private CancellationTokenSource? waiting;

    [Inject]
    public IRunDiamondCounter? Found { get; set; }

    protected override void OnCreated() => (input, settings) = (World.Get<PlayerInput>(), World.Settings<StoppedFlowSettings>());

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.RunEnded += OnRunEnded;
        CurrentWhirlix.Instance.RunReset += OnRunReset;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.RunEnded -= OnRunEnded;
        CurrentWhirlix.Instance.RunReset -= OnRunReset;
        DropResult();
    }

    private void OnRunEnded(RunResult run)
    {
        GameEvents.RunEndFlowStarted.Raise();
        waiting?.Cancel();
        waiting = new CancellationTokenSource();
        ShowResult(run, waiting.Token).Forget("The result of a run");
    }

    private async Task ShowResult(RunResult run, CancellationToken cancellation)
    {
        await LetPlayerLook(run, cancellation);
        // Nobody is torn from what they are writing.
        await World.Tasks.Until(static () => !IsOpen(ScreenType.Connection) && !IsOpen(ScreenType.BugReport), cancellation);
        if (IsOpen(ScreenType.Settings))
            GameEvents.CloseScreen.Raise(ScreenType.Settings);

        CountFound();
        GameEvents.OpenScreen.Raise(run.HasWon ? ScreenType.LevelCompleteScreen : ScreenType.StopedScreen);
    }

    /// <summary>A won whirlix has rolled on through coins, and others were still flying to their counter when the run ended.</summary>
    private void CountFound()
    {
        if (Found is not null)
            LastRunResult.Current = LastRunResult.Current with { RunCoins = Found.Coins, RunDiamonds = Found.Count };
    }

    /// <summary>Whoever presses anything would rather go on. But a win is worth its whole time.</summary>
    private async Task LetPlayerLook(RunResult run, CancellationToken cancellation)
    {
        var wait = settings.GetWait(run);
        var end = World.Clock.Time + wait;
        await World.Tasks.Delay(run.HasWon ? wait : settings.GetShortestWait(), cancellation: cancellation);
        await World.Tasks.Until(() => World.Clock.Time >= end || IsInHaste(), cancellation);
    }

    private bool IsInHaste() => (input.Pointer.IsPressed || input.HasKeyPress) && !IsOpen(ScreenType.Settings);

    /// <summary>Nobody else frees the counters when no result comes.</summary>
    private void DropResult()
    {
        waiting?.Cancel();
        HeldEarnings.Release();
    }

    private void OnRunReset()
    {
        DropResult();
        if (IsOpen(ScreenType.StopedScreen) || IsOpen(ScreenType.LevelCompleteScreen))
            GameEvents.OpenScreen.Raise(settings.ReturnScreenAfterStopped);
    }

    private static bool IsOpen(ScreenType screen) => GameEvents.IsScreenOpen?.Invoke(screen) == true;
}
