using Engine.Content;

namespace Scriptables;

/// <summary>Which icon stands for what, wherever the interface shows it.</summary>
[SettingsFile("UISpriteMapping")]
public sealed record UISpriteMappingSO
{
    public IReadOnlyDictionary<RewardType, string> RewardSprites { get; init; } = new Dictionary<RewardType, string>();

    /// <summary>The name of a file in content/icons. What has none of its own is worth coins.</summary>
    public string GetRewardSprite(RewardType reward) => RewardSprites.GetValueOrDefault(reward, "coin");
}
