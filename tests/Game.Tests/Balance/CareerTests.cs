using System.Globalization;

namespace Game.Tests.Balance;

/// <summary>Whether the way through the game has the right length. <c>scripts/careers</c> plays all of it, the tests only the first level.</summary>
public sealed class CareerTests(ITestOutputHelper output)
{
    private const int MostRuns = 30;
    private const int LearningMinutes = 10;

    private static readonly int Levels = int.Parse(System.Environment.GetEnvironmentVariable("LEVELS") ?? "1", CultureInfo.InvariantCulture);

    private static readonly string Pilot = System.Environment.GetEnvironmentVariable("PILOT") ?? "normal";

    [Fact]
    public void Each_level_can_be_won_in_good_time_and_each_of_the_first_runs_pays_for_an_upgrade()
    {
        using var career = new Career(Pilot);
        for (var level = 1; level <= Levels; level++)
        {
            var runs = career.PlayLevel(MostRuns * 2);
            output.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"level {level}: {(runs[^1].Result.HasWon ? "won" : "NOT WON")} in {runs.Count} runs, {runs[^1].Minutes:0} min"));
            foreach (var run in runs)
                output.WriteLine(run.ToString());
        }

        Assert.All(career.Runs.GroupBy(static run => run.Level), static level => Assert.InRange(level.Count(), 1, MostRuns));
        if (Pilot != "normal")
            return;

        Assert.InRange(career.Runs.Count(static run => run.Level == 1), 8, 12);
        Assert.DoesNotContain(career.Runs, static run => run is { Bought: 0, Minutes: < LearningMinutes });
    }
}
