namespace UI.Screens.Rewards;

/// <summary>One row of a reward.</summary>
/// <param name="BaseAmount">It counts up to this from nothing.</param>
/// <param name="FinalAmount">What the player really gets; more while a boost multiplies it.</param>
public sealed record RewardRevealStep(CountedAmount Amount, double BaseAmount, double FinalAmount);
