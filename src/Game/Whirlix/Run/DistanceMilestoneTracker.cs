using BrenvicV3;
using QuarletSDK.ParameterSystem;

namespace Kestrun.Whirlix;

/// <summary>Reports how far players have come on a level, in stretches of 100 m up to its finish. Each counts once.</summary>
/// <param name="next">The game's value "RunMilestoneId": the stretch that the player is on, from 1. It begins anew with each level.</param>
/// <param name="save">Keeps the value. A game that ends during the run would otherwise report its stretches once more.</param>
public sealed class DistanceMilestoneTracker(GenericParameter<int> next, IWhirlixStatsProvider stats, Action save)
{
    private const int Metres = 100;

    private int Count => (int)(stats.GetCurrentStats()?.GetWinDistanceMeters() ?? 0) / Metres;

    /// <param name="best">Players may have come that far before anybody counted.</param>
    public void OnRunStart(float best)
    {
        next.Value = Math.Max(next.Value, Math.Min(Count, (int)best / Metres) + 1);
        Report("milestoneStart");
    }

    public void OnDistance(int distance)
    {
        var first = next.Value;
        while (distance >= next.Value * Metres && next.Value <= Count)
        {
            Report("milestoneComp");
            next.Value++;
            Report("milestoneStart");
        }

        if (next.Value != first)
            save();
    }

    private void Report(string what)
    {
        if (next.Value <= Count)
            BrenvicAPI.TrackEvent(what);
    }
}
