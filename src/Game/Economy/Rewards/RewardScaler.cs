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

    /// <summary>What a bundle gives at this moment. It goes by the first reward, which stands for the whole.</summary>
    double AmountOf(IAPReward bundle);
}

/// <param name="priceOf">What the next upgrade costs. One that costs nothing doesn't count.</param>
/// <param name="tripleCoins">Knows how long they last.</param>
/// <param name="level">Without it, the coins are those of the first level.</param>
public sealed class RewardScaler(
    Func<ThreeButtonUpgradeType, double> priceOf, GameSetttingsSO settings, IAutoCoinX3Service tripleCoins, ILevelSettingsProvider? level = null)
    : IRewardScaler
{
    public double ShopMoneyAmount => RewardAmounts.InWholeCoins(settings.ShopMoneyMultiplier * Prices.DefaultIfEmpty().Max());

    public double IdleChestMoneyAmount =>
        Math.Max(Least, RewardAmounts.InWholeCoins(Prices.Sum() * settings.ChestMoneyMultiplier));

    public double QuestMoneyAmount =>
        Math.Max(Least, RewardAmounts.InWholeCoins(Prices.DefaultIfEmpty().Min() * settings.QuestMoneyMultiplier));

    private double Least => settings.LeastRewardMoney * (level?.CoinFactor ?? 1);

    private IEnumerable<double> Prices => Enum.GetValues<ThreeButtonUpgradeType>().Select(priceOf).Where(static price => price > 0);

    public double AmountOf(IAPReward bundle) => bundle.FirstReward switch
    {
        { RewardType: RewardType.Money, OverrideAmount: false } => ShopMoneyAmount,
        { RewardType: RewardType.AutoCoinX3 } reward => tripleCoins.DurationFor(reward).TotalHours,
        _ => bundle.GetQuantity(),
    };
}

public static class RewardAmounts
{
    /// <summary>
    /// Players see whole coins. With a fraction behind them, three times 9 would make 28. Rounded up, so that nobody gets less than was
    /// earned.
    /// </summary>
    public static double InWholeCoins(double amount) => Math.Ceiling(Math.Round(amount, 6));

    /// <summary>What a bundle gives, as players read it.</summary>
    public static string LabelOf(this IRewardScaler scaler, IAPReward bundle) =>
        GameUtility.RewardAmountLabel(bundle.FirstRewardType, scaler.AmountOf(bundle));
}
