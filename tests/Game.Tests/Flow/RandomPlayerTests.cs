using System.Globalization;

namespace Game.Tests.Flow;

/// <summary>Players who press whatever there is. <c>PLAYERS=100 ./test -class "*RandomPlayerTests"</c> sends many more than the tests do.</summary>
public sealed class RandomPlayerTests : IDisposable
{
    /// <summary>This one launches, buys boosts, watches adverts, opens a chest, claims all quests of a day, and restarts the game twice.</summary>
    private const int FirstSeed = 59;

    private readonly TestFolder data = new();

    public static IEnumerable<TheoryDataRow<int>> Players =>
        Enumerable.Range(FirstSeed, int.Parse(System.Environment.GetEnvironmentVariable("PLAYERS") ?? "1", CultureInfo.InvariantCulture))
            .Select(static seed => new TheoryDataRow<int>(seed));

    public void Dispose() => data.Dispose();

    [Theory]
    [MemberData(nameof(Players))]
    public void Whatever_the_player_does_the_books_balance_and_the_next_run_can_begin(int seed)
    {
        var level = 1 + (seed % 8);
        // Some reach the next level, others are offered an upgrade for an advert.
        var upgrades = seed % 3 == 0 ? 45 : 9;
        data.Write("preferences.json", $$$"""
            {
                "ReachedMaxLevelID": "{{{level}}}", "SoftCurrency{{{level}}}{{{level}}}": "{{{400 * (seed % 2)}}}", "HardCurrency": "1500",
                "SlingUpgradeLevel11": "9", "SlingUpgradeLevel{{{level}}}{{{level}}}": "{{{upgrades}}}",
                "CarUpgradeLevel{{{level}}}{{{level}}}": "{{{upgrades - 1}}}",
                "Quarlet-Stopwatch": "{\"IdleChestReward\":{\"Identifier\":\"IdleChestReward\",\"CreationDate\":1000,\"EndDate\":2000}}"
            }
            """);
        using var player = new RandomPlayer(data, level, seed);
        player.Play(deedCount: 60);
        player.GoBackAndLaunch();
    }
}
