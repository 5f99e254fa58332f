namespace SpinnerChest.Idle;

/// <summary>Lets others besides the countdown pay the player through a chest, one at a time.</summary>
public interface ISpinnerIdleChestSessionBridge
{
    bool IsRequestActive { get; }

    /// <summary>Shows a chest with the coins of a quest. Ends when the player is back on the idle screen.</summary>
    /// <param name="keepPaid">Keeps that this was paid. It is saved together with the coins, so that no kill lets the player get them twice.</param>
    /// <returns>Whether the player has got the coins, even without claiming them.</returns>
    Task<bool> OpenQuestRewardAsync(Action keepPaid, CancellationToken cancellation = default);

    /// <summary>For the screen of the chest: true when it opens for such a request.</summary>
    bool TryTakeOverOnScreen();

    /// <summary>To be called while the coins are saved.</summary>
    void KeepPaid();

    /// <summary>The screen is left. Nothing happens without a request.</summary>
    void Complete(bool claimed);
}

/// <inheritdoc cref="ISpinnerIdleChestSessionBridge"/>
public sealed class SpinnerIdleChestSessionBridge : ISpinnerIdleChestSessionBridge
{
    private Request? request;

    public bool IsRequestActive => request is not null;

    public async Task<bool> OpenQuestRewardAsync(Action keepPaid, CancellationToken cancellation = default)
    {
        if (IsRequestActive || cancellation.IsCancellationRequested)
            return false;

        var asked = request = new Request(keepPaid);
        GameEvents.OpenScreen.Raise(ScreenType.Chest);
        if (!asked.IsOnScreen)
            Complete(false);

        await using (cancellation.Register(static () => GameEvents.OpenScreen.Raise(ScreenType.Idle)))
            return await asked.Answer.Task;
    }

    public bool TryTakeOverOnScreen()
    {
        request?.IsOnScreen = true;
        return IsRequestActive;
    }

    public void KeepPaid() => request?.KeepPaid();

    public void Complete(bool claimed)
    {
        var answered = request;
        request = null;
        answered?.Answer.SetResult(claimed);
    }

    private sealed record Request(Action KeepPaid)
    {
        /// <summary>Whoever waits goes on when the next screen stands.</summary>
        public TaskCompletionSource<bool> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public bool IsOnScreen { get; set; }
    }
}
