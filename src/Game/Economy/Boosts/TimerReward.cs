using Boosters;
using IAP;

namespace Game.Economy;

/// <summary>Multiplies what runs earn for as many minutes as its quantity.</summary>
public sealed class TimerReward(BoostManager boosts) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
        if (reward.BoostType != BoostType.None)
            boosts.Start(reward.BoostType, TimeSpan.FromMinutes(reward.Quantity));

        GameEvents.TimedBoostGranted.Raise();
    }
}
