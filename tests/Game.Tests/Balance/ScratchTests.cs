/*
 * Prints, without asserting anything, where four seeds end for each pilot and upgrade level on the
 * level named by LEVEL, or on the third.
 */
using System.Numerics;
using Environment.Props;
using Game.Debug;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.Balance;

public sealed class ScratchTests(ITestOutputHelper output)
{
    [Fact]
    public void Speeds()
    {
        var level = int.Parse(System.Environment.GetEnvironmentVariable("LEVEL") ?? "3");
        foreach (var pilot in (string[])["careless", "normal"])
        {
            using var runs = new PilotRuns(level, pilot);
            for (var upgrade = 1; upgrade <= 10; upgrade += 1)
            {
                var ends = new List<string>();
                for (var seed = 1; seed <= 4; seed++)
                {
                    // The array is new for each run, so the line below shows that of the last
                    // seed.
                    runs.Speeds = new float[22];
                    var run = runs.Play(upgrade, seed);
                    // A failed run of 312 m reads 312F. The result must be read before the next
                    // run replaces it.
                    ends.Add($"{run.Metres:0}{(LastRunResult.Current.Fail is null ? "" : "F")}");
                }

                output.WriteLine($"{pilot} {upgrade,2}: {string.Join(' ', ends)} speeds {string.Join(' ', runs.Speeds.Select(s => s.ToString("0")))}");
            }
        }
    }
}
