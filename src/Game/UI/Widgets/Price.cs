using Localization;

namespace Game.UI;

/// <summary>What something costs just now, or why it can't be had.</summary>
/// <param name="Icon">Empty for a word alone.</param>
/// <param name="Tone">Of the button or plate that says it.</param>
public sealed record Price(string Icon, string Text, Tone Tone, bool CanPay)
{
    /// <summary>An advert that is still to come.</summary>
    public static readonly Price NoAdvertYet = new("loading", "", Tone.Grey, CanPay: false);

    /// <summary>The player has it, and has no use for another one now.</summary>
    public static readonly Price Owned = new("done", "", Tone.Grey, CanPay: false);

    public static Price Free => new("", LocalizationHelpers.Translate("Shop/Free").ToUpperLocalized() ?? "", Tone.Green, CanPay: true);

    /// <summary>There is nothing more to buy.</summary>
    public static Price Maximum => new("", LocalizationHelpers.Translate("Generic/Max").ToUpperLocalized() ?? "", Tone.Grey, CanPay: false);

    /// <summary>Words to stand below the icon where there is room for them; null for a price that needs none.</summary>
    public string? LongText { get; private init; }

    /// <summary>To the last diamond, however many.</summary>
    public static Price InDiamonds(double amount, bool canPay) =>
        new("diamond", amount.ToString("F0", CultureInfo.CurrentCulture), canPay ? Tone.Green : Tone.Grey, canPay);

    /// <param name="left">How often it can be had today.</param>
    public static Price Advert(int left, int aDay) =>
        new("film", $"{left}/{aDay}", Tone.Yellow, CanPay: true) { LongText = $"{LocalizationHelpers.Translate("Generic/Available")}: {left}" };

    /// <summary>All is taken, and comes back after this time.</summary>
    public static Price Later(TimeSpan time)
    {
        var text = GameUtility.FormatDurationShort(time);
        return new Price("clock", text, Tone.Grey, CanPay: false) { LongText = text };
    }
}
