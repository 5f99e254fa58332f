using IAP;

namespace Game.Economy;

public sealed class GoldReward : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => GameEvents.AddGold.Raise(reward.Quantity);
}

public sealed class MoneyReward(IRewardScaler scaler) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) =>
        GameEvents.AddMoney.Raise(reward.OverrideAmount ? reward.Quantity : scaler.ShopMoneyAmount);
}

public sealed class WrenchReward : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => GameEvents.AddWrenches.Raise(reward.Quantity);
}

public sealed class UpgradeCurrencyReward : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => GameEvents.AddUpgradeCurrency.Raise(reward.Quantity);
}

public sealed class AutoCoinX3Reward(IAutoCoinX3Service boost) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
        boost.Activate(boost.DurationFor(reward));
        GameEvents.TimedBoostGranted.Raise();
    }
}
