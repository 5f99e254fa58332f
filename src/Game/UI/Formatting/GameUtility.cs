using Localization;

namespace Game.UI;

/// <summary>Times, multipliers and other values as players see them.</summary>
public static class GameUtility
{
    private static readonly string[] Units = ["Generic/DayAbr", "Generic/HourAbr", "Generic/MinuteAbr", "Generic/SecondAbr"];

    /// <summary>The two largest units in the player's language, as in "3h 20m"; empty when nothing is left.</summary>
    public static string FormatDurationShort(TimeSpan span)
    {
        if (span <= TimeSpan.Zero)
            return "";

        int[] values = [span.Days, span.Hours, span.Minutes, span.Seconds];
        return string.Join(' ', Units.Zip(values)
            .Where(static part => part.Second > 0)
            .Take(2)
            .Select(static part => $"{part.Second}{LocalizationHelpers.Translate(part.First)}"));
    }

    /// <summary>"04:59", and with hours "26:04:59".</summary>
    public static string FormatClock(TimeSpan span)
    {
        if (span <= TimeSpan.Zero)
            return "00:00";

        var hours = (int)span.TotalHours;
        return hours > 0 ? $"{hours:D2}:{span.Minutes:D2}:{span.Seconds:D2}" : $"{span.Minutes:D2}:{span.Seconds:D2}";
    }

    /// <summary>"x2" or "x1.5".</summary>
    public static string FormatMultiplier(float value) => $"x{value.ToString(value % 1 < 0.05f ? "F0" : "F1", CultureInfo.CurrentCulture)}";

    /// <summary>How much a reward gives: "1.23K" coins, "10min" or "24h" of a boost, "RARE" for a chest, "3" of everything else.</summary>
    public static string RewardAmountLabel(RewardType reward, double amount) => reward switch
    {
        RewardType.Money => NumberFormatter.Format(amount),
        RewardType.X2Timer or RewardType.X5Timer => FormatDurationShort(TimeSpan.FromMinutes(amount)),
        RewardType.AutoCoinX3 => $"{amount:0.#}{LocalizationHelpers.Translate("Generic/HourAbr")}",
        RewardType.ChestCommon => "COMMON",
        RewardType.ChestRare => "RARE",
        RewardType.ChestEpic => "EPIC",
        RewardType.ChestLegendary => "LEGENDARY",
        RewardType.ChestMythic => $"OPEN X{amount:F0}",
        _ => amount.ToString("F0", CultureInfo.CurrentCulture),
    };
}
