using Boosters;
using IAP;

namespace Game.Economy;

/// <summary>Multiplies what runs earn for as many minutes as its quantity.</summary>
public sealed class TimerReward(BoostManager boosts) : IRewardGrant
{
    public static BoostType BoostOf(RewardType reward) => reward == RewardType.X5Timer ? BoostType.ProfitX5 : BoostType.ProfitX2;

    public void PurchaseComplete(IAPRewardMap reward)
    {
        boosts.Start(BoostOf(reward.RewardType), TimeSpan.FromMinutes(reward.Quantity));
        GameEvents.TimedBoostGranted.Raise();
    }
}
