using Engine.UI;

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

    /// <summary>After an advert has multiplied the reward. Ends when all of it has been seen; only then the player goes on.</summary>
    /// <param name="offer">What offered the advert. It leaves, and is inactive from then on, but whole for the next reward.</param>
    public async Task PlayTripleIt(
        IReadOnlyList<RewardRevealStep> steps, RewardX3State granted, IReadOnlyList<UiRect> offer, CancellationToken cancellation)
    {
        wayOn.IsInteractable = false;
        foreach (var rect in offer)
            rect.Object.IsActiveSelf = false;

        await rows.Raise(steps, step => step.BaseAmount * granted.Multiplier, cancellation);
        wayOn.IsInteractable = true;
    }
}
