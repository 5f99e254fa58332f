namespace UI.Screens.Rewards;

/// <summary>What the player has made of a shown reward by watching an advert.</summary>
public sealed class RewardX3State
{
    public double Multiplier { get; private set; } = 1;

    /// <summary>What came on top of the reward.</summary>
    public double BonusAmount { get; private set; }

    public void Reset() => (Multiplier, BonusAmount) = (1, 0);

    public void MarkGranted(double bonus, double multiplier) => (Multiplier, BonusAmount) = (multiplier, Math.Max(0, bonus));
}
