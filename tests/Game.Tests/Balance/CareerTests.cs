using System.Globalization;

namespace Game.Tests.Balance;

/// <summary>Whether the way through the game has the right length. <c>scripts/careers</c> plays all of it, the tests only the first level.</summary>
public sealed class CareerTests(ITestOutputHelper output)
{
    private const int MostRuns = 30;
    private const int LearningMinutes = 10;

    private static readonly int From = Number("FROM");
    private static readonly int Levels = Number("LEVELS");

    private static readonly string Pilot = System.Environment.GetEnvironmentVariable("PILOT") ?? "normal";

    [Fact]
    public void Each_level_can_be_won_in_good_time_and_upgrades_show_on_the_way()
    {
        using var career = new Career(Pilot, From);
        List<CareerLevel> levels = [];
        for (var level = From; level <= Levels; level++)
        {
            levels.Add(career.PlayLevel(MostRuns * 2));
            output.WriteLine(levels[^1].ToString());
            foreach (var run in levels[^1].Runs)
                output.WriteLine(run.ToString());
        }

        Assert.All(levels, static level => Assert.InRange(level.Runs.Count, 1, MostRuns));
        if (Pilot != "normal")
            return;

        // Some days bring a chest or a quest more, and so a run fewer.
        Assert.All(levels, static level => Assert.InRange(level.Runs.Count, 7, 13));
        Assert.All(levels, static level => Assert.InRange(level.LongestStandstill, 1, 3));
        Assert.DoesNotContain(career.Runs, static run => run is { Bought: 0, Minutes: < LearningMinutes });
    }

    private static int Number(string name) => int.Parse(System.Environment.GetEnvironmentVariable(name) ?? "1", CultureInfo.InvariantCulture);
}
