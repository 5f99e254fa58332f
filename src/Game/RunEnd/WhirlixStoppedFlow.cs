using Kestrun.Whirlix;

namespace Game.RunEnd;

/// <summary>Shows what a run has brought once the player has seen how it ended, and leads back when the whirlix is taken back.</summary>
public sealed class WhirlixStoppedFlow : Component
{
    private const double PopupDelaySeconds = 2.5;

    private CancellationTokenSource? waiting;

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
        waiting?.Cancel();
        waiting = new CancellationTokenSource();
        ShowResult(run, waiting.Token).Forget("The result of a run");
    }

    private async Task ShowResult(RunResult run, CancellationToken cancellation)
    {
        await World.Tasks.Delay(PopupDelaySeconds, cancellation: cancellation);
        // Nobody is torn from what they are writing.
        await World.Tasks.Until(static () => !IsOpen(ScreenType.Connection) && !IsOpen(ScreenType.BugReport), cancellation);
        if (IsOpen(ScreenType.Settings))
            GameEvents.CloseScreen.Raise(ScreenType.Settings);

        GameEvents.OpenScreen.Raise(run.HasWon ? ScreenType.LevelCompleteScreen : ScreenType.StopedScreen);
    }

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
            GameEvents.OpenScreen.Raise(ScreenType.Idle);
    }

    private static bool IsOpen(ScreenType screen) => GameEvents.IsScreenOpen?.Invoke(screen) == true;
}
