using Game.Economy;
using IAP;
using QuarletSDK.ParameterSystem;

namespace SpinnerChest;

/// <summary>Chests of one type, as many as the quantity says.</summary>
/// <param name="advert">Names the advert for the last chests. These cost none.</param>
public sealed class ChestReward(
    SpinnerChestManager chests, SpinnerChestType type, [Inject("chestRewardedWatched")] GenericParameter<string> advert) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
        advert.Value = "none";
        if (double.IsFinite(reward.Quantity) && reward.Quantity >= 1)
            chests.AddChests([.. Enumerable.Repeat(type, (int)reward.Quantity)], SpinnerChestDropType.Debugger);
    }
}
