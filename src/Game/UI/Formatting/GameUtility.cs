using Localization;

namespace Game.UI;

/// <summary>Times, multipliers and other values as players see them.</summary>
public static partial class GameUtility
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
}
