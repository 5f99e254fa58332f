namespace Game.Core;

public static partial class GameEvents
{
    // Only the wallet carries out additions and spendings and answers for balances.

    public static Action<double>? AddMoney;
    public static Action<double>? SpendMoney;
    public static Func<double>? GetMoney;
    public static Action? MoneyChanged;

    public static Action<double>? AddGold;
    public static Action<double>? SpendGold;
    public static Func<double>? GetGold;
    public static Action? GoldChanged;

    public static Action<double>? AddWrenches;
    public static Action<double>? SpendWrenches;
    public static Func<double>? GetWrenches;
    public static Action? WrenchesChanged;

    public static Action<double>? AddUpgradeCurrency;
    public static Action<double>? SpendUpgradeCurrency;
    public static Func<double>? GetUpgradeCurrency;
    public static Action? UpgradeCurrencyChanged;

    // While coins fly to a counter, its display is held so that it does not jump before they arrive.

    public static Action<bool>? MoneyDisplayHeld;
    public static Action<bool>? GoldDisplayHeldChanged;
    public static Action<bool>? WrenchDisplayHeld;
    public static Action<bool>? UpgradeCurrencyDisplayHeld;

    /// <summary>Icons of a currency set out for its counter, with the amount that they stand for.</summary>
    public static Action<RewardType, double>? CurrencyFlyRequested;

    public static Action<RewardType>? CurrencyFlyFinished;

    /// <summary>The energy manager assigns this slot, it does not add to it.</summary>
    public static Func<double>? GetEnergy;

    public static bool IsGoldDisplayHeld { get; private set; }

    public static void SetGoldDisplayHeld(bool held)
    {
        IsGoldDisplayHeld = held;
        GoldDisplayHeldChanged.Raise(held);
    }
}
