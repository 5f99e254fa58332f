using Boosters;
using IAP;

namespace Game.Economy;

/// <summary>Multiplies what runs earn for as many minutes as its quantity.</summary>
public sealed class TimerReward(BoostManager boosts) : IRewardGrant
{
    /// <summary>None for a reward that has no time of its own.</summary>
    public static BoostType BoostOf(RewardType reward) => reward switch
    {
        RewardType.X2Timer => BoostType.ProfitX2,
        RewardType.X5Timer => BoostType.ProfitX5,
        _ => BoostType.None,
    };

    public void PurchaseComplete(IAPRewardMap reward) => boosts.Start(BoostOf(reward.RewardType), TimeSpan.FromMinutes(reward.Quantity));
}
