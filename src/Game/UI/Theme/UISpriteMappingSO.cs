using Engine.Content;

namespace Scriptables;

/// <summary>Which icon stands for what, wherever the interface shows it.</summary>
[SettingsFile("UISpriteMapping")]
public sealed record UISpriteMappingSO
{
    public IReadOnlyDictionary<RewardType, string> RewardSprites { get; init; } = new Dictionary<RewardType, string>();

    /// <summary>The name of a file in content/icons. Null for what has none.</summary>
    public string? GetRewardSprite(RewardType reward) => RewardSprites.GetValueOrDefault(reward);
}
