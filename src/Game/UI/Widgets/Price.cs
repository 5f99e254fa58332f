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

    /// <summary>The text stands below the icon: beside it, a number would read as how many of them it takes.</summary>
    public bool IsTextBelow { get; private init; }

    /// <summary>It takes something, if only the time for an advert.</summary>
    public bool IsCostly { get; private init; }

    public bool IsInDiamonds { get; private init; }

    /// <summary>The term of what the player lacks; null where the price itself says why it can't be had.</summary>
    public string? Lack { get; private init; }

    /// <summary>To the last diamond, however many.</summary>
    public static Price InDiamonds(double amount, bool canPay) =>
        new("diamond", amount.ToString("F0", CultureInfo.CurrentCulture), canPay ? Tone.Green : Tone.Grey, canPay)
        {
            IsCostly = true,
            IsInDiamonds = true,
            Lack = canPay ? null : "Shop/NotEnoughDiamonds",
        };

    /// <summary>In coins, in whatever form the amount is shown.</summary>
    public static Price InCoins(string amount, bool canPay) =>
        new("coin", amount, canPay ? Tone.Green : Tone.Grey, canPay) { IsCostly = true, Lack = canPay ? null : "Shop/NotEnoughCoins" };

    /// <summary>In diamonds, for upgrades: each makes the next one dearer, until the next run.</summary>
    public static Price OfUpgrade(int diamonds, bool canPay) => InDiamonds(diamonds, canPay) is var price && (canPay || diamonds <= 1)
        ? price
        : price with { Lack = "Shop/CheaperAfterRun" };

    /// <summary>In diamonds that nobody should pay now, whatever they own. What is for sale says why.</summary>
    public static Price Unavailable(double amount) => InDiamonds(amount, canPay: false) with { Lack = null };

    /// <param name="left">How often it can be had today.</param>
    public static Price Advert(int left) => new(
        "film",
        LocalizationHelpers.Translate("Shop/LeftToday", ("Count", left.ToString(CultureInfo.CurrentCulture))) ?? "",
        Tone.Yellow,
        CanPay: true) { IsTextBelow = true, IsCostly = true };

    /// <summary>All is taken, and comes back after this time.</summary>
    public static Price Later(TimeSpan time) =>
        new("clock", GameUtility.FormatDurationShort(time), Tone.Grey, CanPay: false) { IsTextBelow = true };
}
