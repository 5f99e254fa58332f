/*
 * Holds a single RunResult and reads every other value out of it, so setting Current changes them
 * all together. Setting it is internal to the assembly, while reading is public.
 */
using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>The run that ended last, for screens and others that come later than its end. Before the first run all is 0.</summary>
public static class LastRunResult
{
    /// <summary>
    /// Runs on first use of the class, after the initializer of Current, so a reset before that has
    /// nothing to clear.
    /// </summary>
    static LastRunResult() => StaticState.OnReset(ClearAll);

    public static RunResult Current { get; internal set; } = new();

    public static bool HasWon => Current.HasWon;

    public static float Distance => Current.Distance;

    public static Vector3 EndPosition => Current.EndPosition;

    public static Vector3 EndDirection => Current.EndDirection;

    public static bool HasFailInfo => Current.Fail is not null;

    /// <summary>
    /// False without a fail as well as for one that does not coast; HasFailInfo tells the two
    /// apart.
    /// </summary>
    public static bool CoastThroughFail => Current.Fail is { CoastThrough: true };

    /// <summary>
    /// A run without a fail gives 0.
    /// </summary>
    public static float CoastDragBonus => Current.Fail?.CoastDragBonus ?? 0;

    public static float PreviousBestDistance => Current.PreviousBestDistance;

    public static bool IsNewBestDistance => Current.IsNewBestDistance;

    public static float AirSeconds => Current.AirSeconds;

    public static double RunRewardBase => Current.RunRewardBase;

    public static double RunRewardGranted => Current.RunRewardGranted;

    public static double AirBonusBase => Current.AirBonusBase;

    public static double AirBonusGranted => Current.AirBonusGranted;

    public static double TotalGranted => Current.TotalGranted;

    public static double DisplayedReward => Current.DisplayedReward;

    public static int RunDiamonds => Current.RunDiamonds;

    public static int WinBonusHardCurrency => Current.WinBonusHardCurrency;

    public static void ClearAll() => Current = new RunResult();
}
