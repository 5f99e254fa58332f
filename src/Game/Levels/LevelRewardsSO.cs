using Engine.Content;
using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <summary>Says only that there is a reward. What it brings is up to whoever gives it.</summary>
public sealed record LevelRewardData;

/// <summary>Which levels have a reward for whoever completes them.</summary>
[SettingsFile("LevelRewards", IsOptional = true)]
public sealed record LevelRewardsSO
{
    /// <summary>By the number of the level less 1: that of the first level is 0.</summary>
    public IReadOnlyDictionary<int, LevelRewardData> LevelCompleteRewards { get; init; } = new Dictionary<int, LevelRewardData>();

    /// <summary>For tests: each level has <see cref="OverrideRewardData"/>.</summary>
    public bool UseOverrideReward { get; init; }

    public LevelRewardData OverrideRewardData { get; init; } = new();
}

/// <summary>The reward of the current level, and whether the player has claimed it.</summary>
public interface ILevelRewardsProvider
{
    /// <summary>Null for a level without one.</summary>
    LevelRewardData? GetCurrentReward();

    void ClaimCurrentReward();

    /// <summary>Called whenever saved data may have changed.</summary>
    void LoadClaimedRewards();

    bool IsCurrentRewardClaimed();
}

/// <inheritdoc cref="ILevelRewardsProvider"/>
public sealed class LevelRewardsProvider : ILevelRewardsProvider, IDisposable
{
    private const string Key = "ClaimedLevelCompleteRewardIDs";

    private readonly LevelRewardsSO rewards;
    private readonly GenericParameter<int> level;
    private List<int> claimed = [];

    public LevelRewardsProvider(LevelRewardsSO rewards, [Inject("CurrentLevelID")] GenericParameter<int> level)
    {
        (this.rewards, this.level) = (rewards, level);
        GameEvents.SaveDataCleared += LoadClaimedRewards;
    }

    private int CurrentKey => level.Value - 1;

    public void Dispose() => GameEvents.SaveDataCleared -= LoadClaimedRewards;

    public LevelRewardData? GetCurrentReward()
    {
        if (rewards.UseOverrideReward)
        {
            GameLog.Error("[LevelRewardsSO] Override reward aktif! Test ödülü dönülüyor.");
            return rewards.OverrideRewardData;
        }

        if (!rewards.LevelCompleteRewards.TryGetValue(CurrentKey, out var reward))
            GameLog.Info($"No rewards found for level ID: {CurrentKey}");

        return reward;
    }

    public void ClaimCurrentReward()
    {
        if (IsCurrentRewardClaimed())
            return;

        claimed.Add(CurrentKey);
        SaveStore.Save(Key, claimed);
    }

    public void LoadClaimedRewards() => claimed = SaveStore.LoadOrNew<List<int>>(Key);

    public bool IsCurrentRewardClaimed() => claimed.Contains(CurrentKey);
}
