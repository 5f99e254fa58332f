using Boosters;
using IAP;

namespace Game.Economy;

/// <summary>Knows the rewards that multiply coins for a time: by how much, and how long they still last.</summary>
public sealed class RewardTimes(IAutoCoinX3Service tripleCoins, BoostManager boosts)
{
    /// <summary>Of the time that is for sale.</summary>
    private const double MostLeft = 0.9;

    public static bool Ends(RewardType reward) => reward is RewardType.AutoCoinX3 or RewardType.X2Timer or RewardType.X5Timer;

    /// <summary>1 for rewards of any other kind.</summary>
    public float FactorOf(IAPRewardMap reward) =>
        reward.RewardType == RewardType.AutoCoinX3 ? AutoCoinX3Service.Factor
        : reward.BoostType != BoostType.None ? boosts.FactorOf(reward.BoostType)
        : 1;

    /// <summary>A boost that would change nothing just now, such as that of the generator before the first wrench.</summary>
    public bool MultipliesNothing(IAPRewardMap reward) => Ends(reward.RewardType) && FactorOf(reward) <= 1;

    /// <summary>Zero for what doesn't run.</summary>
    public TimeSpan RemainingOf(IAPRewardMap reward)
    {
        if (reward.RewardType == RewardType.AutoCoinX3)
            return tripleCoins.RemainingTime;

        return reward.BoostType != BoostType.None && boosts.TryGetRemaining(reward.BoostType, out var remaining) ? remaining : TimeSpan.Zero;
    }

    /// <summary>Whether one more would add hardly any time or even take some where it begins afresh, and so can wait where times add up.</summary>
    public bool HasEnough(IAPRewardMap reward) =>
        RemainingOf(reward) is var remaining && remaining > TimeSpan.Zero && remaining >= DurationOf(reward) * MostLeft;

    private TimeSpan DurationOf(IAPRewardMap reward) =>
        reward.RewardType == RewardType.AutoCoinX3 ? tripleCoins.DurationFor(reward) : TimeSpan.FromMinutes(reward.Quantity);
}
