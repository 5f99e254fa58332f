using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;
using Game.Economy;

namespace IAP;

/// <summary>One entry of what a purchase, a quest or a chest gives.</summary>
public sealed record IAPRewardMap : IJsonOnDeserialized
{
    [UsableReward]
    public RewardType RewardType { get; init; }

    /// <summary>How much, how many, or how long, as the type has it.</summary>
    [From(0)]
    public double Quantity { get; init; }

    /// <summary>Coins only: gives <see cref="Quantity"/>. Otherwise their amount follows the prices of the upgrades.</summary>
    public bool OverrideAmount { get; init; }

    public void Grant(RewardFactory rewards) => rewards.Create(RewardType).PurchaseComplete(this);

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (Quantity <= 0 && RewardType is not (RewardType.Money or RewardType.AutoCoinX3))
            throw new JsonException("It needs a 'quantity'.");
    }
}
