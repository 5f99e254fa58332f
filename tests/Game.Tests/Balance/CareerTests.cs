using System.Globalization;

namespace Game.Tests.Balance;

/// <summary>How the game is for players who begin it. <c>scripts/careers</c> plays all levels, which takes some minutes.</summary>
[Collection("Static game state")]
public sealed class CareerTests(ITestOutputHelper output)
{
    private static readonly int Levels = int.Parse(System.Environment.GetEnvironmentVariable("LEVELS") ?? "1", CultureInfo.InvariantCulture);

    private static readonly string Pilot = System.Environment.GetEnvironmentVariable("PILOT") ?? "normal";

    [Fact]
    public void Runs()
    {
        using var career = new Career(Pilot);
        var start = DateTime.UtcNow;
        career.PlayUntil(static run => run.Result.HasWon && run.Level >= Levels, mostRuns: 40 * Levels);
        output.WriteLine(CareerRun.Head);
        foreach (var run in career.Runs)
            output.WriteLine(run.ToString());

        output.WriteLine($"{career.Minutes:0} min in {(DateTime.UtcNow - start).TotalSeconds:0} s");
    }
}
