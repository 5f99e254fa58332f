namespace Game.Core;

public static partial class GameEvents
{
    // The wallet carries out these requests, answers for balances and tells of their changes. Whoever sells something lets the player pay there.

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

    // Of modes that the game doesn't have yet: nobody answers.

    public static Action<double>? AddPitStopCurrency;
    public static Func<double>? GetPitStopCurrency;
    public static Action<double>? AddRaceEventCurrency;
    public static Func<double>? GetRaceEventCurrency;

    // While coins fly to a counter, its display is held so that it does not jump before they arrive.

    public static Action<bool>? MoneyDisplayHeld;
    public static Action<bool>? GoldDisplayHeldChanged;
    public static Action<bool>? EnergyDisplayHeldChanged;
    public static Action<bool>? WrenchDisplayHeld;
    public static Action<bool>? UpgradeCurrencyDisplayHeld;
    public static Action<bool>? PitStopCurrencyCreditInProgress;

    /// <summary>With what is to fly and how much of it, also when it can't be shown.</summary>
    public static Action<RewardType, double>? CurrencyFlyRequested;

    /// <summary>However it has ended.</summary>
    public static Action<RewardType>? CurrencyFlyFinished;

    /// <summary>How many launches are left. The energy manager answers.</summary>
    public static Func<double>? GetEnergy;

    public static bool IsGoldDisplayHeld { get; private set; }

    public static bool IsEnergyDisplayHeld { get; private set; }

    public static void SetGoldDisplayHeld(bool held)
    {
        IsGoldDisplayHeld = held;
        GoldDisplayHeldChanged.Raise(held);
    }

    public static void SetEnergyDisplayHeld(bool held)
    {
        IsEnergyDisplayHeld = held;
        EnergyDisplayHeldChanged.Raise(held);
    }
}
