/*
 * Plays each level with several upgrade levels and a few seeds, and takes the middle distance of
 * each group as what those upgrades reach. These distances must grow from one group to the next,
 * and the last must be the goal. With RUNS or another pilot than the normal one, the results are
 * only written out.
 */
using System.Globalization;
using Game.Tests.World;

namespace Game.Tests.Balance;

/// <summary>How far upgrades lead on each level. The tests look at some of them only, <c>scripts/reach</c> tells it of all.</summary>
public sealed class ReachTests(ITestOutputHelper output)
{
    private const int MaxUpgrade = 10;

    private static readonly string Pilot = System.Environment.GetEnvironmentVariable("PILOT") ?? "normal";
    private static readonly int? Runs =
        int.TryParse(System.Environment.GetEnvironmentVariable("RUNS"), CultureInfo.InvariantCulture, out var runs) ? runs : null;

    [Theory]
    [MemberData(nameof(RandomRunTests.Levels), MemberType = typeof(RandomRunTests))]
    public void Upgrades_lead_further_and_with_all_of_them_a_level_is_won_within_three_runs(int level)
    {
        using var pilot = new PilotRuns(level, Pilot);
        int[] upgrades = Runs is null ? [1, 4, 7, MaxUpgrade] : [.. Enumerable.Range(1, MaxUpgrade)];
        // The list makes the runs happen here, once, also when nothing is checked afterwards.
        var reached = upgrades.Select(upgrade => Reach(pilot, level, upgrade)).ToList();
        // With RUNS it only tells.
        if (Pilot != "normal" || Runs is not null)
            return;

        // Equal distances fail, too. A won run counts as the goal itself, so a level that 7
        // upgrades typically win already doesn't pass.
        Assert.All(reached.Zip(reached.Skip(1)), static pair => Assert.True(pair.Second > pair.First, $"{pair}"));
        Assert.Equal(pilot.Goal, reached[^1]);
    }

    /// <returns>Where the middle one of some runs ended.</returns>
    private float Reach(PilotRuns pilot, int level, int upgrades)
    {
        var runs = Enumerable.Range(1, Runs ?? 3).Select(seed => pilot.Play(upgrades, seed)).OrderBy(static run => run.Metres).ToList();
        // Of 3 runs this is the second, of 4 the third, which is the further one of the middle
        // two.
        var typical = runs[runs.Count / 2].Metres;
        var metres = string.Join(' ', runs.Select(static run => run.Metres.ToString("0", CultureInfo.InvariantCulture)));
        output.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"level {level} with {upgrades,2}: {typical / pilot.Goal,5:P0}, won {runs.Count(static run => run.HasWon)}, "
            + $"{runs.Average(static run => run.Seconds):0} s, longest ride {runs.Max(static run => run.LongestRide):0.0} s; {metres} m"));
        return typical;
    }
}
