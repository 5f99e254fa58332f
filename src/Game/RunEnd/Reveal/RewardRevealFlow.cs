namespace UI.Screens.Rewards;

/// <summary>The order in which every reward shows: its rows count up, then the way on appears, then what a boost adds.</summary>
public sealed class RewardRevealFlow(RewardRevealCoordinator rows, RewardRevealContinueActionView wayOn)
{
    public async Task Play(IReadOnlyList<RewardRevealStep> steps, CancellationToken cancellation)
    {
        wayOn.PrepareHidden();
        await rows.RevealRows(steps, cancellation);
        await wayOn.PlayPopIn(cancellation);
        if (steps.Any(static step => step.FinalAmount > step.BaseAmount))
            await rows.Raise(steps, static step => step.FinalAmount, cancellation);
    }

    /// <summary>After an advert has multiplied the reward. The player goes on once all of it is to be seen.</summary>
    public async Task PlayTripleIt(IReadOnlyList<RewardRevealStep> steps, RewardX3State granted, CancellationToken cancellation)
    {
        wayOn.IsInteractable = false;
        await rows.Raise(steps, step => step.BaseAmount * granted.Multiplier, cancellation);
        wayOn.IsInteractable = true;
    }
}
