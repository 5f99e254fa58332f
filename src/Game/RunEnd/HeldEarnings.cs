using Kestrun.Whirlix;

namespace Game.RunEnd;

/// <summary>
/// Counters stand still from the moment a run's earnings are booked until these fly there, so that nothing jumps before. Whoever shows
/// a result releases them, and so does the next run.
/// </summary>
public static class HeldEarnings
{
    public static void Hold(RunResult run)
    {
        if (run.TotalGranted > 0)
            GameEvents.MoneyDisplayHeld.Raise(true);

        if (run.WinBonusHardCurrency > 0)
            GameEvents.SetGoldDisplayHeld(true);
    }

    public static void Release()
    {
        GameEvents.MoneyDisplayHeld.Raise(false);
        GameEvents.SetGoldDisplayHeld(false);
    }
}
