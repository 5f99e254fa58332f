namespace Game.Core;

public static partial class GameEvents
{
    // The wallet carries out additions and answers for balances. Whoever sells something asks it directly.

    public static Action<double>? AddMoney;
    public static Func<double>? GetMoney;

    public static Action<double>? AddGold;
    public static Func<double>? GetGold;

    // While coins fly to a counter, its display is held so that it does not jump before they arrive.

    public static Action<bool>? MoneyDisplayHeld;
    public static Action<bool>? GoldDisplayHeldChanged;

    /// <summary>The energy manager assigns this slot, it does not add to it.</summary>
    public static Func<double>? GetEnergy;

    public static bool IsGoldDisplayHeld { get; private set; }

    public static void SetGoldDisplayHeld(bool held)
    {
        IsGoldDisplayHeld = held;
        GoldDisplayHeldChanged.Raise(held);
    }
}
