using Game.UI;
using IAP;
using Scriptables;

namespace Game.Economy;

/// <summary>
/// How many coins the shop, a chest and a quest give. They follow the prices of the upgrades, so that a reward buys as much late in a
/// level as early.
/// </summary>
public interface IRewardScaler
{
    double ShopMoneyAmount { get; }

    double IdleChestMoneyAmount { get; }

    double QuestMoneyAmount { get; }
}

/// <param name="priceOf">What the next upgrade costs. One that costs nothing doesn't count.</param>
public sealed class RewardScaler(Func<ThreeButtonUpgradeType, double> priceOf, GameSetttingsSO settings) : IRewardScaler
{
    private const double ChestShare = 0.8;
    private const double QuestShare = 1.05;
    private const double Least = 20;

    public double ShopMoneyAmount => settings.ShopMoneyMultiplier * Prices.DefaultIfEmpty().Max();

    public double IdleChestMoneyAmount => Math.Max(Least, Prices.Sum() * ChestShare);

    public double QuestMoneyAmount => Math.Max(Least, Prices.DefaultIfEmpty().Min() * QuestShare);

    private IEnumerable<double> Prices => Enum.GetValues<ThreeButtonUpgradeType>().Select(priceOf).Where(static price => price > 0);
}

/// <summary>What a bundle gives at this moment.</summary>
public static class RewardAmounts
{
    /// <summary>Of the first reward, which stands for the whole.</summary>
    public static double AmountOf(this IRewardScaler scaler, IAPReward bundle) =>
        bundle.Rewards is [{ RewardType: RewardType.Money, OverrideAmount: false }, ..] ? scaler.ShopMoneyAmount : bundle.GetQuantity();

    /// <summary>The same as players read it.</summary>
    public static string LabelOf(this IRewardScaler scaler, IAPReward bundle) =>
        GameUtility.RewardAmountLabel(bundle.FirstRewardType, scaler.AmountOf(bundle));
}
