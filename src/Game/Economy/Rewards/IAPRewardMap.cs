using Game.Economy;

namespace IAP;

/// <summary>One entry of what a purchase, a quest or a chest gives.</summary>
public sealed record IAPRewardMap
{
    public RewardType RewardType { get; init; }

    /// <summary>How much, how many, or how long, as the type has it.</summary>
    public double Quantity { get; init; }

    /// <summary>Coins only: gives <see cref="Quantity"/>. Otherwise their amount follows the prices of the upgrades.</summary>
    public bool OverrideAmount { get; init; }

    public void Grant(RewardFactory rewards) => rewards.Create(RewardType).PurchaseComplete(this);
}
