/*
 * Turns bought energy, rounded to whole segments, into a grant that may exceed the maximum.
 */
using Game.Economy;
using IAP;

namespace SpinnerEnergySystem;

public sealed class EnergyReward(SpinnerEnergyManager energy) : IRewardGrant
{
    public bool IsOfUse => energy.IsActive;

    public void PurchaseComplete(IAPRewardMap reward) => energy.GrantPurchasedSegments((int)Math.Round(reward.Quantity));
}
