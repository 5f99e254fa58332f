using IAP;
using Scriptables;

namespace Game.Economy;

/// <summary>Diamonds, wrenches or upgrade currency. A reward never takes any, whatever its settings say.</summary>
public sealed class CurrencyReward(Currency currency) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => currency.Add(Math.Max(0, reward.Quantity));
}

public sealed class MoneyReward(CurrencyWallet wallet, IRewardScaler scaler) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => wallet.Coins.Add(reward.OverrideAmount ? reward.Quantity : scaler.ShopMoneyAmount);
}

public sealed class AutoCoinX3Reward(IAutoCoinX3Service boost, GameSetttingsSO settings) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
        boost.Activate(boost.DurationFor(reward) + (settings.BoostTimesAddUp ? boost.RemainingTime : TimeSpan.Zero));
        GameEvents.TimedBoostGranted.Raise();
    }
}

/// <summary>Of a mode that the game doesn't have yet: it will keep the currency, and hear of it on the hub.</summary>
public sealed class PitStopCurrencyReward : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => GameEvents.AddPitStopCurrency.Raise(reward.Quantity);
}

/// <inheritdoc cref="PitStopCurrencyReward"/>
public sealed class RaceEventCurrencyReward : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => GameEvents.AddRaceEventCurrency.Raise(reward.Quantity);
}

/// <summary>There is nothing yet that players could put items on.</summary>
public sealed class ItemReward : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
    }
}
