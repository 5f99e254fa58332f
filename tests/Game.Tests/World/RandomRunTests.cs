/*
 * Lets a seeded pilot play careless runs on one level per test case, and fails if a run is still
 * spinning when the pilot hands it back or has left the land. The runs are played one after
 * another and judged only when all are done. Totals go to the test output before the assertion, so
 * a failing level still shows them.
 */
using System.Diagnostics;
using System.Globalization;
using Kestrun.Whirlix;

namespace Game.Tests.World;

/// <summary>Careless players on every shipped level. <c>scripts/random-runs 5000</c> plays many more runs than the tests do.</summary>
public sealed class RandomRunTests(ITestOutputHelper output)
{
    private const int ThrowEvery = 5;

    /// <summary>
    /// Has to be at least 1, since Max over an empty list of runs throws.
    /// </summary>
    private static readonly int Runs = int.Parse(System.Environment.GetEnvironmentVariable("RUNS") ?? "10", CultureInfo.InvariantCulture);

    public static IEnumerable<TheoryDataRow<int>> Levels => System.Environment.GetEnvironmentVariable("LEVEL") is { } level
        ? [new TheoryDataRow<int>(int.Parse(level, CultureInfo.InvariantCulture))]
        : LevelRunTests.Levels;

    [Theory]
    [MemberData(nameof(Levels))]
    public void However_the_player_steers_a_run_ends_and_on_the_land(int level)
    {
        using var pilot = new RandomPilot(level, seed: 1);
        var start = Stopwatch.GetTimestamp();
        // Counting starts at 1, so 5, 10 and so on are thrown. The array is filled here, not
        // lazily, or the clock below would miss the playing.
        PlayedRun[] runs = [.. Enumerable.Range(1, Runs).Select(i => pilot.Play(isThrown: i % ThrowEvery == 0))];
        var speed = runs.Sum(static run => run.Seconds) / Stopwatch.GetElapsedTime(start).TotalSeconds;
        PlayedRun[] lost = [.. runs.Where(run => !run.StayedOn(pilot.Land))];
        PlayedRun[] endless = [.. runs.Where(run => run.Phase == WhirlixPhase.Spinning)];
        output.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"level {level}: {runs.Length} runs, {lost.Length} left the land, {endless.Length} without end, "
            + $"{runs.Count(run => run.Phase == WhirlixPhase.Win)} won; "
            + $"longest {runs.Max(run => run.Seconds):F0} s, crept for up to {runs.Max(run => run.CreepingSeconds):F1} s, "
            + $"farthest from the road {runs.Max(run => run.FarthestAside):F0} m; "
            + $"played {speed:F0} times faster than they last"));

        Assert.Empty(lost.Concat(endless));
    }
}
