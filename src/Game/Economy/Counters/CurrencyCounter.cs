using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using Scriptables;
using UI.Animation.Currency;

namespace Game.Economy;

/// <summary>Keeps a pill at the balance of a currency. What still flies there counts when it lands.</summary>
public sealed class CurrencyCounter : Component
{
    private double shown = double.NaN;
    private Tween? roll;
    private Tween? punch;

    [Inject]
    public CurrencyWallet Wallet { get; set; } = null!;

    [Inject]
    public IncomingRewards Incoming { get; set; } = null!;

    [Inject]
    public CurrencyUIRegistry Counters { get; set; } = null!;

    [Inject]
    public GameSetttingsSO Settings { get; set; } = null!;

    [Inject]
    public SettingsStore Files { get; set; } = null!;

    public required RewardType Currency { get; init; }

    public required CurrencyPill Pill { get; init; }

    /// <summary>Keeps the pill away until the player has something of it, unless <see cref="Settings"/> want it to be there.</summary>
    public CanvasGroup? HiddenWhileEmpty { get; init; }

    /// <summary>The screen that it belongs to, so that icons find it there.</summary>
    public ScreenType ScreenType { get; init; }

    private Currency Shown => Wallet.Find(Currency) ?? throw new InvalidOperationException($"{Currency} is no currency.");

    protected override void OnEnabled()
    {
        if (ScreenType != ScreenType.None)
            Counters.Register(Currency, ScreenType, Pill.Icon.Rect, Pill.Amount);

        Shown.Changed += Show;
        Incoming.Changed += OnIncoming;
        Files.Changed += ShowAnew;
        Show();
    }

    protected override void OnDisabled()
    {
        Shown.Changed -= Show;
        Incoming.Changed -= OnIncoming;
        Files.Changed -= ShowAnew;
        roll?.Kill(complete: true);
        punch?.Kill(complete: true);
    }

    private void OnIncoming(RewardType type, bool hasLanded)
    {
        if (type != Currency)
            return;

        Show(isRolling: hasLanded);
        if (!hasLanded)
            return;

        // Icons land faster than it settles, so each one takes over from the last.
        punch?.Kill();
        punch = Pill.Icon.Transform.Punch(1.22f, 0.05f, 0.16f);
    }

    private void ShowAnew()
    {
        shown = double.NaN;
        Show();
    }

    private void Show() => Show(isRolling: false);

    private void Show(bool isRolling)
    {
        // Rounded, or 69.35 without 29.35 is a hair less than 40 and reads 39.
        var number = Math.Max(0, Math.Round(Shown.DisplayedBalance - Incoming.AmountOf(Currency), 3));
        if (number == shown)
            return;

        roll?.Kill();
        if (isRolling && Currency != RewardType.Wrench)
            Roll(number);
        else
            Pill.Amount.Text = Counters.FormatCurrency(Currency, ScreenType, TextOf(number));

        shown = number;
        if (HiddenWhileEmpty is not null)
            (HiddenWhileEmpty.Alpha, HiddenWhileEmpty.BlocksPointer) = number > 0 || !Settings.HideEmptyCounters ? (1, true) : (0, false);
    }

    private void Roll(double number)
    {
        var (seconds, format) = (Counters.GetDelayBetweenCurrencies(Currency, ScreenType), Counters.GetCurrencyStringFormat(Currency, ScreenType));
        roll = Pill.Amount.CountUpAbbreviated(shown, number, seconds, format).WithEase(Ease.Linear).Unscaled();
    }

    /// <summary>Wrenches are few, and to the hundredth.</summary>
    private string TextOf(double number) =>
        Currency == RewardType.Wrench ? number.ToString("0.##", CultureInfo.InvariantCulture) : NumberFormatter.Format(number);
}
