using Engine.Motion;
using Engine.UI;

namespace UI.Screens.Rewards;

/// <summary>The order in which every reward shows: its rows count up, then the way on appears, then what a boost adds.</summary>
/// <param name="x3">For rewards that can be multiplied.</param>
public sealed class RewardRevealFlow(RewardRevealCoordinator rows, RewardRevealContinueActionView wayOn, RewardX3Phase? x3 = null)
{
    public async Task Play(IReadOnlyList<RewardRevealStep> steps, CancellationToken cancellation)
    {
        wayOn.PrepareHidden();
        await rows.RevealRows(steps, cancellation);
        await wayOn.PlayPopIn(cancellation);
        if (steps.FirstOrDefault(static step => step.FinalAmount > step.BaseAmount) is { } boosted)
            await Multiply(steps, boosted.FinalAmount / boosted.BaseAmount, offer: null, cancellation);
    }

    /// <summary>For a reward that the player may multiply for an advert, once all of it has been seen.</summary>
    public async Task Play(
        IReadOnlyList<RewardRevealStep> steps, RewardX3State reward, TripleItRewardView offer, CancellationToken cancellation)
    {
        offer.HideOffers();
        await Play(steps, cancellation);
        // What a boost has added is multiplied as well.
        var shown = steps.Select(static step => step with { BaseAmount = step.FinalAmount }).ToArray();
        offer.ShowFor(reward, leaving => PlayTripleIt(shown, reward, leaving, cancellation));
    }

    /// <summary>After an advert has multiplied the reward. Ends when all of it has been seen; only then the player goes on.</summary>
    /// <param name="offer">What offered the advert. It leaves, and is inactive from then on, but whole for the next reward.</param>
    public async Task PlayTripleIt(IReadOnlyList<RewardRevealStep> steps, RewardX3State granted, UiRect offer, CancellationToken cancellation)
    {
        rows.TakeTime();
        wayOn.IsInteractable = false;
        // The bonus came in whole coins, so it may differ a little from what the factor says.
        var gain = 1 + (granted.BonusAmount / steps.Sum(static step => step.BaseAmount));
        await Multiply([.. steps.Select(step => step with { FinalAmount = step.BaseAmount * gain })], granted.Multiplier, offer, cancellation);
        wayOn.IsInteractable = true;
    }

    private async Task Multiply(IReadOnlyList<RewardRevealStep> steps, double factor, UiRect? offer, CancellationToken cancellation)
    {
        var hit = x3 is null ? null : await x3.Play(factor, offer, rows, cancellation);
        await rows.Raise(steps, cancellation);
        if (hit is not null && !rows.IsHurried)
            await hit.WaitForEnd(cancellation);
    }
}
