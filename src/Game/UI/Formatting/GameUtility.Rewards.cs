using Localization;

namespace Game.UI;

// Names and amounts of rewards.
public static partial class GameUtility
{
    public static bool IsChestReward(this RewardType reward) => reward is >= RewardType.ChestCommon and <= RewardType.ChestMythic;

    /// <summary>The common one also for what is no chest.</summary>
    public static SpinnerChestType ChestTypeOfReward(this RewardType reward) => reward switch
    {
        RewardType.ChestRare => SpinnerChestType.RARE,
        RewardType.ChestEpic => SpinnerChestType.EPIC,
        RewardType.ChestLegendary => SpinnerChestType.LEGENDARY,
        RewardType.ChestMythic => SpinnerChestType.MYTHICAL,
        _ => SpinnerChestType.COMMON,
    };

    /// <summary>In English, as "Rare" or "rare".</summary>
    public static string ChestRarityName(this SpinnerChestType chest, bool capitalized = true)
    {
        var name = (Enum.IsDefined(chest) ? chest.ToString() : "Unknown").ToLowerInvariant();
        return capitalized ? CultureInfo.InvariantCulture.TextInfo.ToTitleCase(name) : name;
    }

    /// <summary>In English, for developers.</summary>
    public static string RewardDisplayName(this RewardType reward) => reward switch
    {
        RewardType.Money => "Cash",
        RewardType.ChestMythic => "Mythic Chest",
        _ when reward.IsChestReward() => $"{reward.ChestTypeOfReward().ChestRarityName()} Chest",
        _ => reward.ToString(),
    };

    /// <summary>How much a reward gives: "1.23K" coins, "10min" or "24h" of a boost, "RARE" for a chest, "3" of everything else.</summary>
    public static string RewardAmountLabel(RewardType reward, double amount) => reward switch
    {
        RewardType.Money => NumberFormatter.Format(amount),
        RewardType.X2Timer or RewardType.X5Timer => FormatDurationShort(TimeSpan.FromMinutes(amount)),
        RewardType.AutoCoinX3 => $"{amount:0.#}{LocalizationHelpers.Translate("Generic/HourAbr")}",
        RewardType.ChestMythic => $"OPEN X{amount:F0}",
        _ when reward.IsChestReward() => EnumWords.ToWords(reward.ChestTypeOfReward()),
        _ => amount.ToString("F0", CultureInfo.CurrentCulture),
    };
}
