using Sdk.Tests;

namespace Game.Tests.Flow;

/// <summary>The whole game, played for a while with a server of the maker that lies about everything at once.</summary>
[Collection("Static game state")]
public sealed class LyingServerTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("lies").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Theory]
    [InlineData("below zero")]
    [InlineData("far too much")]
    public void Whatever_a_server_says_the_books_balance_and_the_next_run_can_begin(string lie)
    {
        using var server = new LoopbackServer { Answers = MakerAnswers.Lies[lie] };
        File.WriteAllText(
            Path.Combine(data, "services.json"),
            $$"""{ "generalServer": "{{server.Address}}", "remoteConfigServer": "{{server.Address}}", "eventServer": "{{server.Address}}" }""");
        // Energy, quests, boosts and the free chest are open to this player.
        File.WriteAllText(Path.Combine(data, "preferences.json"), """
            {
                "ReachedMaxLevelID": "3", "SoftCurrency33": "400", "HardCurrency": "1500",
                "SlingUpgradeLevel11": "30", "SlingUpgradeLevel33": "9", "CarUpgradeLevel33": "8",
                "Quarlet-Stopwatch": "{\"IdleChestReward\":{\"Identifier\":\"IdleChestReward\",\"CreationDate\":1000,\"EndDate\":2000}}"
            }
            """);

        using var player = new RandomPlayer(data, level: 3, seed: 5);
        player.Play(deedCount: 60);
        player.GoBackAndLaunch();
    }
}
