/*
 * Grants boost time for a reward, added or begun afresh as the settings say.
 */
using Boosters;
using IAP;
using Scriptables;

namespace Game.Economy;

/// <summary>Multiplies what runs earn for as many minutes as its quantity.</summary>
public sealed class TimerReward(BoostManager boosts, GameSetttingsSO settings) : IRewardGrant
{
    public void PurchaseComplete(IAPRewardMap reward)
    {
        if (reward.BoostType != BoostType.None)
            Start(reward.BoostType, TimeSpan.FromMinutes(reward.Quantity));

        // Raised for rewards without a boost type too.
        GameEvents.TimedBoostGranted.Raise();
    }

    private void Start(BoostType type, TimeSpan duration)
    {
        // With 10 minutes left, 30 more make 40 here, otherwise 30.
        if (settings.BoostTimesAddUp)
            boosts.Extend(type, duration);
        else
            boosts.Start(type, duration);
    }
}
