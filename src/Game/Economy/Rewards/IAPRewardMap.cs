using System.Text.Json;
using System.Text.Json.Serialization;
using Boosters;
using Engine.Content;
using Game.Economy;

namespace IAP;

/// <summary>One entry of what a purchase, a quest or a chest gives.</summary>
[UnusedFields("chestDropType")]
public sealed record IAPRewardMap : IJsonOnDeserialized
{
    [UsableReward]
    public RewardType RewardType { get; init; }

    /// <summary>
    /// What <see cref="RewardType.X2Timer"/> and <see cref="RewardType.X5Timer"/> start. Left out, it is the boost that they are named after; other
    /// rewards have none. Mind <see cref="BoostType.GeneratorBoost"/>: it is worth nothing at first, and 64 once a level is upgraded to the full.
    /// </summary>
    public BoostType BoostType
    {
        get => RewardType switch
        {
            RewardType.X2Timer => field == BoostType.None ? BoostType.ProfitX2 : field,
            RewardType.X5Timer => field == BoostType.None ? BoostType.ProfitX5 : field,
            _ => BoostType.None,
        };
        init;
    }

    /// <summary>How much, how many, or how long, as the type has it.</summary>
    [From(0)]
    public double Quantity { get; init; }

    /// <summary>Coins only: gives <see cref="Quantity"/>. Otherwise their amount follows the prices of the upgrades.</summary>
    public bool OverrideAmount { get; init; }

    /// <summary>The name of the countdown that it starts.</summary>
    public string TimerKey => BoostType == BoostType.None ? RewardType.ToString() : BoostManager.NameOf(BoostType);

    public void Grant(RewardFactory rewards) => rewards.Create(RewardType).PurchaseComplete(this);

    void IJsonOnDeserialized.OnDeserialized()
    {
        var hasUsualAmount = RewardType == RewardType.AutoCoinX3 || (RewardType == RewardType.Money && !OverrideAmount);
        if (Quantity <= 0 && !hasUsualAmount)
            throw new JsonException("It needs a 'quantity'.");

        if (RewardType == RewardType.Energy && Math.Round(Quantity) < 1)
            throw new JsonException("Energy comes in whole numbers, and this 'quantity' is rounded to 0.");
    }
}
