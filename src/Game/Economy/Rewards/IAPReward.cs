using System.Text.Json.Serialization;
using Engine.Content;
using Game.Economy;
using Game.UI;

namespace IAP;

/// <summary>All that one purchase or one claim gives.</summary>
[UnusedFields("priceType", "itemSpriteAssetName")]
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

    /// <summary>Before the first is given.</summary>
    [JsonIgnore]
    public Action? PurchasePrepareAction { get; set; }

    /// <summary>After the last, unless one of them has failed.</summary>
    [JsonIgnore]
    public Action? PurchaseCompleteAction { get; set; }

    /// <summary>Null when there is none.</summary>
    public IAPRewardMap? FirstReward => Rewards is [var first, ..] ? first : null;

    public RewardType FirstRewardType => FirstReward?.RewardType ?? RewardType.None;

    public bool IsMoneyReward => FirstRewardType == RewardType.Money;

    public string PriceText => Price.ToString("F0", CultureInfo.CurrentCulture);

    /// <summary>Coins whose amount follows the prices of upgrades need a <see cref="IRewardScaler"/>.</summary>
    public string QuantityText => GameUtility.RewardAmountLabel(FirstRewardType, GetQuantity());

    public string TimerKey => FirstReward?.TimerKey ?? AnalyticParameterName;

    public double GetQuantity() => FirstReward?.Quantity ?? 0;

    /// <summary>Gives all of it, or nothing when nobody gives one of them.</summary>
    /// <exception cref="ArgumentOutOfRangeException">Nobody gives such a reward.</exception>
    /// <exception cref="InvalidOperationException">There is nothing in it, so nobody should pay for it.</exception>
    public void OnPurchaseComplete(RewardFactory factory)
    {
        if (Rewards.Count == 0)
            throw new InvalidOperationException($"The settings of '{AnalyticParameterName}' name no reward.");

        var grants = Rewards.Select(reward => (reward, factory.Create(reward.RewardType))).ToList();
        PurchasePrepareAction?.Invoke();
        foreach (var (reward, grant) in grants)
            grant.PurchaseComplete(reward);

        PurchaseCompleteAction?.Invoke();
    }
}
