/*
 * Judges a reward type from settings: the text it returns tells why the type is refused, and null
 * lets it pass.
 */
using Engine.Content;

namespace Game.Economy;

/// <summary>For settings that name a reward: refuses those that players could get but never use.</summary>
public sealed class UsableRewardAttribute : ValueRuleAttribute
{
    /// <summary>
    /// Both range arms go by the enum's numbers, so whatever is numbered between their ends is
    /// refused too. A new type outside them that no arm names is accepted.
    /// </summary>
    protected override string? FindSlip(object value) => value switch
    {
        RewardType.None => "There must be a reward.",
        RewardType.UpgradeCurrency or RewardType.PitStopCurrency or RewardType.RaceEventCurrency => "Players can't spend it on anything.",
        RewardType.X2AllProfit => "It starts no boost. An 'x2Timer' does.",
        >= RewardType.CommonItem and <= RewardType.LegendaryItem => "Players can't use items.",
        RewardType.ChallengeXp or RewardType.PremiumMembership or RewardType.PremiumPlusMembership or RewardType.NoAds or RewardType.DoubleBoost =>
            "Nobody gives it to players.",
        >= RewardType.ChestCommon and <= RewardType.ChestMythic =>
            "Players can't open chests that they have won. The coins of quests come out of one by themselves.",
        _ => null,
    };
}
