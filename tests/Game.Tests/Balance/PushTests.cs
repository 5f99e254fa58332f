/*
 * Plays the same run again and again with one short push of the stick, a quarter of a second later
 * each time, to the left and to the right and with four upgrade levels. PilotRuns does the
 * playing; here the pushes are gathered into stretches of the way by the place where the stick was
 * pushed, not where the run ended. A stretch where more than half of them are lost is written out
 * and fails the test.
 */
using System.Globalization;
using Game.Tests.World;

namespace Game.Tests.Balance;

/// <summary>Whether one short push of the stick is the end of a run. It takes minutes, so only <c>scripts/pushes</c> runs it.</summary>
public sealed class PushTests(ITestOutputHelper output)
{
    private const float EverySeconds = 0.25f;
    private const int StretchMetres = 50;

    private static readonly int[] Upgrades = [1, 4, 7, 10];

    [Theory(Explicit = true)]
    [MemberData(nameof(RandomRunTests.Levels), MemberType = typeof(RandomRunTests))]
    public void Nowhere_do_most_of_those_end_in_water_or_a_chasm_who_push_the_stick_once_and_let_go(int level)
    {
        using var pilot = new PilotRuns(level, "good");
        var runs = Upgrades.SelectMany(upgrades => PushEverywhere(pilot, upgrades, -1).Concat(PushEverywhere(pilot, upgrades, 1))).ToList();
        // The cast comes before the division, so a push at 137.8 m counts for 100 to 150 m.
        // Exactly half isn't enough: 2 lost of 4 pass, 3 of 5 don't.
        var deadly = runs.GroupBy(static run => (int)run.Metres / StretchMetres * StretchMetres)
            .Where(static stretch => stretch.Count(static run => run.IsLost) * 2 > stretch.Count())
            .OrderBy(static stretch => stretch.Key)
            .Select(stretch => Tell($"level {level}, {stretch.Key,4} to {stretch.Key + StretchMetres,4} m: {Count(stretch)}"))
            .ToList();
        output.WriteLine(Tell($"level {level}: {Count(runs)}{(deadly.Count > 0 ? "" : "; nowhere most of them")}"));
        deadly.ForEach(output.WriteLine);

        Assert.Empty(deadly);
    }

    private static string Tell(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);

    private static string Count(IEnumerable<PushedRun> runs) =>
        Tell($"{runs.Count(static run => run.IsLost)} of {runs.Count()} pushes end in water or a chasm");

    /// <param name="side">-1 left, 1 right.</param>
    private static IEnumerable<PushedRun> PushEverywhere(PilotRuns pilot, int upgrades, int side)
    {
        // Null means that the run was over before the push, which ends the loop. The seed stays
        // the same, so only the moment of the push differs.
        for (var seconds = EverySeconds; pilot.PlayAndPush(upgrades, seed: 1, seconds, side) is { } run; seconds += EverySeconds)
            yield return run;
    }
}
