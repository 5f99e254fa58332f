namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>One thing that happens while an upgrade is shown. The catalogue decides which do, and in which order.</summary>
public abstract class UpgradeFeedbackStep(UpgradeFeedbackStepKind kind)
{
    public UpgradeFeedbackStepKind Kind { get; } = kind;

    /// <summary>Ends with what it shows.</summary>
    public abstract Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation);
}

/// <summary>Plays steps by their kind. One that nobody has built is left out.</summary>
public sealed class UpgradeFeedbackStepRegistry(IEnumerable<UpgradeFeedbackStep> steps)
{
    private readonly Dictionary<UpgradeFeedbackStepKind, UpgradeFeedbackStep> steps = steps.ToDictionary(static step => step.Kind);

    public async Task PlayInTurnAsync(
        IEnumerable<UpgradeFeedbackStepKind> kinds, UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        foreach (var kind in kinds)
            await PlayAsync(kind, upgrade, cancellation);
    }

    public Task PlayTogetherAsync(
        IEnumerable<UpgradeFeedbackStepKind> kinds, UpgradePresentationContext upgrade, CancellationToken cancellation) =>
        Task.WhenAll([.. kinds.Select(kind => PlayAsync(kind, upgrade, cancellation))]);

    // Async, so that one that fails at once doesn't keep those beside it from starting.
    private async Task PlayAsync(UpgradeFeedbackStepKind kind, UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        if (steps.TryGetValue(kind, out var step))
            await step.PlayAsync(upgrade, cancellation);
    }
}
