namespace UI.Screens.Rewards;

/// <summary>What the player has made of a shown reward by watching an advert. Each reward has its own.</summary>
public sealed class RewardX3State
{
    /// <summary>The reward before the advert.</summary>
    public double BaseAmount { get; init; }

    /// <summary>A boost has tripled it already, so no advert does so again, even when the boost has ended since.</summary>
    public bool IsTripled { get; init; }

    public double Multiplier { get; private set; } = 1;

    /// <summary>What came on top of the reward.</summary>
    public double BonusAmount { get; private set; }

    /// <summary>The reward with that.</summary>
    public double TotalAmount => BaseAmount + BonusAmount;

    /// <summary>The player has it. Nothing comes on top any more.</summary>
    public bool IsGranted { get; private set; }

    public void MarkGranted(double bonus, double multiplier) => (IsGranted, Multiplier, BonusAmount) = (true, multiplier, Math.Max(0, bonus));
}
