using Game.Economy;
using IAP;

namespace SpinnerChest;

/// <summary>Chests of one type, as many as the quantity says.</summary>
public sealed class ChestReward(SpinnerChestManager chests, SpinnerChestType type) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
        if (double.IsFinite(reward.Quantity) && reward.Quantity >= 1)
            chests.AddChests([.. Enumerable.Repeat(type, (int)reward.Quantity)]);
    }
}
