using Game.Economy;
using IAP;

namespace SpinnerEnergySystem;

public sealed class EnergyReward(SpinnerEnergyManager energy) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward) => energy.GrantPurchasedSegments((int)Math.Round(reward.Quantity));
}
