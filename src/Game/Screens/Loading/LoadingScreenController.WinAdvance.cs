namespace UI.Screens;

/// <content>
/// The way to the next level, as this screen can show it: the bar begins at 0 and creeps on until the session is completed. The game uses
/// <see cref="TransitionScreenController"/> for it.
/// </content>
public sealed partial class LoadingScreenController
{
    private const double LongestSearchSeconds = 2;

    private bool isWinAdvanceCompleted;

    public bool IsWinAdvanceActive { get; private set; }

    public static LoadingScreenController? ResolveInstance(GameWorld world, bool includeInactive) =>
        ActiveInstance ?? world.FindFirst<LoadingScreenController>(includeInactive);

    /// <summary>Also one that only comes soon. Null when there is still none after a while.</summary>
    public static async Task<LoadingScreenController?> ResolveForWinAdvanceAsync(GameWorld world)
    {
        var end = world.Clock.UnscaledTime + LongestSearchSeconds;
        while (ResolveInstance(world, includeInactive: true) is null && world.Clock.UnscaledTime < end)
            await world.Tasks.NextFrame();

        return ResolveInstance(world, includeInactive: true);
    }

    public void BeginWinAdvanceSession()
    {
        (IsWinAdvanceActive, isWinAdvanceCompleted) = (true, false);
        (progress, countedUntil) = (new CreepingProgress(), World.Clock.RealTime);
        Bar.Value = 0;
    }

    /// <summary>Lets the bar run out.</summary>
    public void CompleteWinAdvanceSession() => isWinAdvanceCompleted = IsWinAdvanceActive;

    public void EndWinAdvanceSession() => (IsWinAdvanceActive, isWinAdvanceCompleted) = (false, false);

    /// <summary>Fills the rest of the bar in this time, completed or not.</summary>
    public async Task AnimateWinAdvanceFillToCompleteAsync(float durationSeconds)
    {
        await progress.FillAsync(World, durationSeconds, DestroyToken);
        Bar.Value = progress.Value;
    }

    /// <summary>Ends when the bar of a completed session is full. After the time limit it is filled at once.</summary>
    public async Task WaitUntilWinAdvanceFilledAsync(double timeoutSeconds)
    {
        var end = World.Clock.UnscaledTime + timeoutSeconds;
        await World.Tasks.Until(
            () => (isWinAdvanceCompleted && DisplayProgress >= FilledFrom) || World.Clock.UnscaledTime >= end, DestroyToken);
        await AnimateWinAdvanceFillToCompleteAsync(durationSeconds: 0);
    }

    /// <summary>Nobody reports how far a level is, only that it is there.</summary>
    private (float Reported, bool IsComplete) ReadWinAdvance() => (isWinAdvanceCompleted ? 1 : 0, isWinAdvanceCompleted);
}
