using Game.Economy;
using IAP;
using SpinnerChest.Idle;

namespace QuestSystem;

/// <summary>
/// Pays for quests. The reward and the claim reach the disk together, so that a quest pays once, whenever the game ends. Whoever claims only shows
/// what is then already the player's.
/// </summary>
public sealed class SpinnerQuestClaimHandler(
    SpinnerQuestManager quests, QuestChances chances, RewardFactory rewards, ISpinnerIdleChestSessionBridge chests)
{
    /// <summary>For all but coins. False when it isn't done, or was claimed already; then nothing has changed.</summary>
    public bool TryClaim(Quest quest)
    {
        if (!CanClaim(quest) || quest.Data.IsPaidFromChest)
            return false;

        Pay(quest.Data.RewardType, chances.CanBePaid(quest.Data) ? quest.Data.RewardAmount : 0, () => quests.Complete(quest));
        Tell(quest);
        return true;
    }

    /// <summary>For coins: leads to a chest that holds them. Ends when the player is back on the idle screen.</summary>
    /// <returns>Whether the player has opened it.</returns>
    public async Task<bool> ClaimFromChest(Quest quest)
    {
        if (!CanClaim(quest) || !await chests.OpenQuestRewardAsync(() => quests.Complete(quest)))
            return false;

        Tell(quest);
        return true;
    }

    /// <summary>For all quests of the day. False when one is missing; then nothing has changed.</summary>
    /// <param name="pays">Otherwise whoever asks gives the reward.</param>
    public bool TryClaimGroupReward(bool pays = true)
    {
        if (!quests.CanClaimGroupReward)
            return false;

        Pay(quests.GroupRewardType, pays ? quests.GroupRewardAmount : 0, quests.CompleteGroup);
        SpinnerQuestEvents.GroupRewardClaimed.Raise(SpinnerQuestDatabaseSO.DailyGroup);
        return true;
    }

    /// <summary>What the player does today says nothing about a quest of yesterday.</summary>
    private bool CanClaim(Quest quest) => quest.CanClaim && quests.Active.Contains(quest);

    private void Tell(Quest quest)
    {
        SpinnerQuestEvents.QuestClaimed.Raise(quest);
        if (quests.CanClaimGroupReward)
            SpinnerQuestEvents.GroupRewardReady.Raise(SpinnerQuestDatabaseSO.DailyGroup);
    }

    private void Pay(RewardType type, double amount, Action complete)
    {
        using (SaveStore.ChangeTogether())
        {
            if (amount > 0)
                new IAPRewardMap { RewardType = type, Quantity = amount, OverrideAmount = true }.Grant(rewards);

            complete();
        }

        SaveStore.WriteNow();
    }
}
