using System.Globalization;

namespace Game.Tests.Balance;

/// <summary>How far upgrades lead on each level. <c>scripts/reach</c> tells it for all of them.</summary>
public sealed class ReachTests(ITestOutputHelper output)
{
    private static readonly string Pilot = System.Environment.GetEnvironmentVariable("PILOT") ?? "normal";
    private static readonly int Runs = int.Parse(System.Environment.GetEnvironmentVariable("RUNS") ?? "7", CultureInfo.InvariantCulture);

    [Theory]
    [MemberData(nameof(World.RandomRunTests.Levels), MemberType = typeof(World.RandomRunTests))]
    public void Upgrades_lead_further_all_along_a_level(int level)
    {
        using var pilot = new PilotRuns(level, Pilot);
        for (var upgrades = 1; upgrades <= 10; upgrades++)
        {
            var runs = Enumerable.Range(1, Runs).Select(seed => pilot.Play(upgrades, seed)).OrderBy(static run => run.Metres).ToList();
            output.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"level {level} {upgrades,2}: {100 * runs[runs.Count / 2].Metres / pilot.Goal,3:0} % won {runs.Count(static run => run.HasWon)}/{Runs}, {runs.Average(static run => run.Seconds):0} s, rail {runs.Max(static run => run.LongestRide):0.0} s: {string.Join(' ', runs.Select(static run => run.Metres.ToString("0", CultureInfo.InvariantCulture)))}"));
        }
    }
}
