namespace Game.Economy;

/// <summary>Knows how long the rewards still last that are there for a time.</summary>
public sealed class RewardTimes(IAutoCoinX3Service tripleCoins, BoostManager boosts)
{
    public static bool Ends(RewardType reward) => reward is RewardType.AutoCoinX3 or RewardType.X2Timer or RewardType.X5Timer;

    /// <summary>Zero for what doesn't run.</summary>
    public TimeSpan RemainingOf(RewardType reward)
    {
        if (reward == RewardType.AutoCoinX3)
            return tripleCoins.RemainingTime;

        return Ends(reward) && boosts.TryGetRemaining(TimerReward.BoostOf(reward), out var remaining) ? remaining : TimeSpan.Zero;
    }
}
