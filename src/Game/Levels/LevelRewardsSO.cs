using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <summary>Remembers for which levels the player has taken the reward of the win. Nothing is cached, so saved data may change at any time.</summary>
public sealed class LevelRewardsSO(GenericParameter<int> currentLevelId)
{
    private const string Key = "ClaimedLevelCompleteRewardIDs";

    public bool IsCurrentRewardClaimed => Claimed.Contains(CurrentReward);

    /// <summary>Rewards count from 0, levels from 1.</summary>
    private int CurrentReward => currentLevelId.Value - 1;

    private static List<int> Claimed => SaveStore.LoadOrNew<List<int>>(Key);

    public void ClaimCurrentReward()
    {
        if (!IsCurrentRewardClaimed)
            SaveStore.Save(Key, Claimed.Append(CurrentReward).ToList());
    }
}
