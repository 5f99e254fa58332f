namespace Game.Economy;

/// <summary>Where coins are earned. Only those of runs and chests are ever multiplied.</summary>
public enum SoftCurrencyGrantContext
{
    General = 0,
    RunEnd = 1,
    Chest = 2,
}

/// <param name="BaseAmount">Before any multiplier, in whole coins.</param>
/// <param name="GrantedAmount">What the player gets, also in whole coins.</param>
/// <param name="IsTripled">It counts threefold, whatever else multiplies it.</param>
public readonly record struct SoftCurrencyGrantResult(double BaseAmount, double GrantedAmount, bool IsTripled = false);

/// <summary>Every reward in coins passes here, so that running boosts count for it.</summary>
public interface ISoftCurrencyGrantService
{
    /// <summary>Only tells what a reward is worth.</summary>
    SoftCurrencyGrantResult Compute(double amount, SoftCurrencyGrantContext context);

    /// <summary>Gives it to the player as well.</summary>
    SoftCurrencyGrantResult Grant(double amount, SoftCurrencyGrantContext context);
}

public sealed class SoftCurrencyGrantService(IAutoCoinX3Service boost, CurrencyWallet wallet, BoostManager? timedBoosts = null)
    : ISoftCurrencyGrantService
{
    public SoftCurrencyGrantResult Compute(double amount, SoftCurrencyGrantContext context)
    {
        if (amount <= 0)
            return default;

        var coins = RewardAmounts.InWholeCoins(amount);
        var multiplied = boost.ApplyMultiplier(coins, context);
        return new SoftCurrencyGrantResult(coins, RewardAmounts.InWholeCoins(multiplied * TimedFactor(context)), IsTripled: multiplied > coins);
    }

    public SoftCurrencyGrantResult Grant(double amount, SoftCurrencyGrantContext context)
    {
        var result = Compute(amount, context);
        if (result.GrantedAmount > 0)
            wallet.Coins.Add(result.GrantedAmount);

        return result;
    }

    private double TimedFactor(SoftCurrencyGrantContext context) =>
        context == SoftCurrencyGrantContext.RunEnd ? timedBoosts?.TotalMutiplier ?? 1 : 1;
}
