using System.Globalization;

namespace Game.Tests.Balance;

/// <summary>A level as a player went through it, from the first run there.</summary>
/// <param name="Goal">In metres.</param>
internal sealed record CareerLevel(int Number, double Goal, IReadOnlyList<CareerRun> Runs)
{
    /// <summary>Of a level's way. Runs that end so near to each other look alike.</summary>
    private const double Alike = 0.08;

    public bool IsWon => Runs[^1].Result.HasWon;

    /// <summary>
    /// So many runs in a row ended at the same place although something was bought before each. Whoever plays them sees no use in upgrades.
    /// </summary>
    public int LongestStandstill => Enumerable.Range(0, Runs.Count).Max(CountAlike);

    /// <summary>How many runs ended in each tenth of the way.</summary>
    private IEnumerable<int> Tenths => Enumerable.Range(0, 10).Select(tenth => Runs.Count(run => Math.Min(9, (int)(10 * PartOf(run))) == tenth));

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"level {Number}: {(IsWon ? "won" : "NOT WON")} in {Runs.Count} runs, {Runs[^1].Minutes:0} min; "
        + $"ended in each tenth {string.Join(' ', Tenths)}, {LongestStandstill} alike");

    private double PartOf(CareerRun run) => run.Result.Distance / Goal;

    private int CountAlike(int first)
    {
        var (low, high, count) = (double.MaxValue, 0.0, 0);
        for (var i = first; i < Runs.Count; i++)
        {
            (low, high) = (Math.Min(low, PartOf(Runs[i])), Math.Max(high, PartOf(Runs[i])));
            if (high - low > Alike)
                break;

            count += i == first || Runs[i].Bought > 0 ? 1 : 0;
        }

        return count;
    }
}
