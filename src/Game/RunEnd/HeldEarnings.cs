using Kestrun.Whirlix;
using UI.Animation.Currency;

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
            HeldDisplays.Hold(RewardType.Money, isHeld: true);

        if (run.WinBonusHardCurrency > 0)
            HeldDisplays.Hold(RewardType.Gold, isHeld: true);
    }

    public static void Release()
    {
        HeldDisplays.Hold(RewardType.Money, isHeld: false);
        HeldDisplays.Hold(RewardType.Gold, isHeld: false);
    }
}
