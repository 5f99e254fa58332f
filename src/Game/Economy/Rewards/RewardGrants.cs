using IAP;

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

public sealed class AutoCoinX3Reward(IAutoCoinX3Service boost) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => boost.Activate(boost.DurationFor(reward));
}
