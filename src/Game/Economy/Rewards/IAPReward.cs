using Engine.Content;
using Game.Economy;

namespace IAP;

/// <summary>All that one purchase or one claim gives.</summary>
public sealed record IAPReward
{
    /// <summary>Given in this order. Whoever shows the whole shows the first.</summary>
    public IReadOnlyList<IAPRewardMap> Rewards { get; init; } = [];

    /// <summary>In diamonds.</summary>
    [From(0)]
    public double Price { get; init; }

    /// <summary>The name of a file in content/icons.</summary>
    public string ItemSprite { get; init; } = "";

    /// <summary>The product in reports of purchases.</summary>
    public string AnalyticParameterName { get; init; } = "IAP Purchase";

    public RewardType FirstRewardType => Rewards is [var first, ..] ? first.RewardType : RewardType.None;

    public double GetQuantity() => Rewards is [var first, ..] ? first.Quantity : 0;

    /// <summary>Gives all of it, or nothing when nobody gives one of them.</summary>
    /// <exception cref="ArgumentOutOfRangeException">Nobody gives such a reward.</exception>
    /// <exception cref="InvalidOperationException">There is nothing in it, so nobody should pay for it.</exception>
    public void OnPurchaseComplete(RewardFactory factory)
    {
        if (Rewards.Count == 0)
            throw new InvalidOperationException($"The settings of '{AnalyticParameterName}' name no reward.");

        foreach (var (reward, grant) in Rewards.Select(reward => (reward, factory.Create(reward.RewardType))).ToList())
            grant.PurchaseComplete(reward);
    }
}
