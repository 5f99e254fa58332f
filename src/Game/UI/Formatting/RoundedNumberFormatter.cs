namespace Game.UI;

/// <summary>Prices: rounded to whole numbers before they are shortened.</summary>
public static class RoundedNumberFormatter
{
    public static string Format(double value)
    {
        var rounded = Math.Round(value, MidpointRounding.AwayFromZero);
        return rounded < 1000 ? rounded.ToString("0", CultureInfo.InvariantCulture) : NumberFormatter.Format(rounded);
    }
}
