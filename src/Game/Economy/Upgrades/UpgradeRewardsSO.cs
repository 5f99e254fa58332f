using Engine.Content;

namespace Scriptables;

/// <summary>What players earn with every fifth upgrade, or as many as <see cref="LevelUpgradeData.RequiredUpgradeForWrench"/> says.</summary>
[SettingsFile("UpgradeRewards", IsOptional = true)]
public sealed record UpgradeRewardsSO
{
    /// <summary>Each brings one. An upgrade that isn't listed earns nothing, and one that is listed twice two things.</summary>
    public IReadOnlyList<UpgradeRewardSettings> UpgradeRewardSettings { get; init; } =
    [
        new() { Upgrade = ThreeButtonUpgradeType.LAUNCHER },
        new() { Upgrade = ThreeButtonUpgradeType.SPINNER },
        new() { Upgrade = ThreeButtonUpgradeType.INCOME },
    ];

    public IEnumerable<RewardType> Of(ThreeButtonUpgradeType upgrade) =>
        UpgradeRewardSettings.Where(reward => reward.Upgrade == upgrade).Select(static reward => reward.RewardAnimatorType);
}

public sealed record UpgradeRewardSettings
{
    public ThreeButtonUpgradeType Upgrade { get; init; }

    [EarnedReward]
    public RewardType RewardAnimatorType { get; init; } = RewardType.Wrench;
}

/// <summary>Only these two have a light on the cards, and a counter beside them.</summary>
public sealed class EarnedRewardAttribute : ValueRuleAttribute
{
    protected override string? FindSlip(object value) =>
        value is RewardType.Gold or RewardType.Wrench ? null : "Upgrades earn 'gold' or a 'wrench'.";
}
