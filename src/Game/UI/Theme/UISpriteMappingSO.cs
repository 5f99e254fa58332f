using Engine.Content;
using QuestSystem;

namespace Scriptables;

public enum UISpriteType
{
    None = 0,
    DisableButton = 1,
    ChallengeEventDisableButton = 2,
}

/// <summary>Which icon stands for what, wherever the interface shows it. Each is the name of a file in content/icons.</summary>
[SettingsFile("UISpriteMapping")]
[FormerField("purchaseItemSprite", nameof(RewardSprites))]
public sealed record UISpriteMappingSO
{
    public IReadOnlyDictionary<RewardType, string> RewardSprites { get; init; } = new Dictionary<RewardType, string>();

    /// <summary>For quests that have no icon of their own.</summary>
    public IReadOnlyDictionary<ProgressType, string> ChallengeIcons { get; init; } = new Dictionary<ProgressType, string>();

    /// <summary>By rank, from 1.</summary>
    public IReadOnlyDictionary<int, string> LeaderboardCups { get; init; } = new Dictionary<int, string>();

    public IReadOnlyDictionary<UISpriteType, string> Sprites { get; init; } = new Dictionary<UISpriteType, string>();

    /// <summary>What has none of its own is worth coins.</summary>
    public string GetRewardSprite(RewardType reward) => RewardSprites.GetValueOrDefault(reward, "coin");

    public string GetChallengeIcon(ProgressType quest) => ChallengeIcons.GetValueOrDefault(quest, "quest");

    /// <summary>Null without one, as the next.</summary>
    public string? GetLeaderboardCupImage(int rank) => LeaderboardCups.GetValueOrDefault(rank);

    public string? GetSprite(UISpriteType type) => Sprites.GetValueOrDefault(type);
}
