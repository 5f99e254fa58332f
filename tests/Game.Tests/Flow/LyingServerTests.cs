/*
 * Points the game at a local server with false answers, by way of services.json. In the theory a
 * RandomPlayer acts on a save that is far enough on to reach many features. The other test starts
 * timers while the server tells a time decades ahead, then starts the game again over the same
 * folder with the right time and looks at what is left of them.
 */
using Game.Economy;
using OstrandSDK;
using QuestSystem;
using SpinnerChest;
using SpinnerEnergySystem;
using SpinnerEnergySystem.EnergyAb;
using Tickwell;

namespace Game.Tests.Flow;

/// <summary>The whole game, played for a while with a server of the maker that lies about everything at once.</summary>
public sealed class LyingServerTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData("below zero")]
    [InlineData("far too much")]
    public void Whatever_a_server_says_the_books_balance_and_the_next_run_can_begin(string lie)
    {
        using var server = new LoopbackServer { Answers = MakerAnswers.Lies[lie] };
        data.Write(
            "services.json",
            $$"""{ "generalServer": "{{server.Address}}", "remoteConfigServer": "{{server.Address}}", "eventServer": "{{server.Address}}" }""");
        // Energy, quests, boosts and the free chest are open to this player.
        data.Write("preferences.json", """
            {
                "ReachedMaxLevelID": "3", "SoftCurrency33": "400", "HardCurrency": "1500",
                "SlingUpgradeLevel11": "30", "SlingUpgradeLevel33": "9", "CarUpgradeLevel33": "8",
                "Quarlet-Stopwatch": "{\"IdleChestReward\":{\"Identifier\":\"IdleChestReward\",\"CreationDate\":1000,\"EndDate\":2000}}"
            }
            """);

        // The fixed seed lets the same choices be played again when a case fails.
        using var player = new RandomPlayer(data, level: 3, seed: 5);
        player.Play(deedCount: 60);
        player.GoBackAndLaunch();
    }

    [Fact]
    public void A_time_that_was_wrong_for_one_session_holds_nothing_up_in_the_next()
    {
        using var server = new LoopbackServer { Answers = MakerAnswers.Sound() };
        data.Write("services.json", $$"""{ "generalServer": "{{server.Address}}" }""");
        data.Write("preferences.json", """{ "ReachedMaxLevelID": "3" }""");
        data.Write("remote-values.json", """{ "idleChestCooldownMinutes": "15" }""");
        // Kept aside for the second session, which needs the sound answer back.
        var rightTime = server.Answers["/general/time"];
        // Counted in milliseconds from 1970 this is the first of January 2090, the year that the
        // game must show below.
        server.Answers["/general/time"] = """{"timestamp": 3786912000000}""";
        // The block disposes the first game before the second starts; its files stay in the
        // folder.
        using (var game = Start())
        {
            Assert.Equal(2090, Ostrand.GetTime().Year);
            game.Do(static () =>
            {
                // The cooldown, the boost and the energy all begin in 2090. If the next session
                // took their saved times at face value, each would have decades to go.
                TestGame.Service<IdleChestCooldownTimer>().Restart();
                TestGame.Service<BoostManager>().Start(Boosters.BoostType.ProfitX2, TimeSpan.FromMinutes(30));
                TestGame.Service<SpinnerEnergyManager>().TryConsumeLaunch();
            });
        }

        server.Answers["/general/time"] = rightTime;
        using var next = Start();
        next.RunFrames(120);

        // The cooldown is 15 minutes by remote-values.json. Like the boost and the energy below,
        // it must have nearly its full length left: neither decades nor nothing.
        Assert.InRange(TestGame.Service<IdleChestCooldownTimer>().Remaining.TotalMinutes, 14, 15);
        Assert.True(TestGame.Service<BoostManager>().TryGetRemaining(Boosters.BoostType.ProfitX2, out var boost));
        Assert.InRange(boost.TotalMinutes, 29, 30);
        var regen = TestGame.Service<IEnergyAbVariantResolver>().RegenDuration;
        Assert.InRange(TestGame.Service<SpinnerEnergyManager>().TimeToNext!.Value, regen - TimeSpan.FromMinutes(1), regen);
        // A last reset dated 2090 would keep the quests from being renewed until then.
        Assert.Equal(DateOnly.FromDateTime(Ostrand.GetTime()), TestGame.Service<QuestDay>().State.LastResetUtcDate);
    }

    private TestScreens Start()
    {
        var game = new TestScreens(data);
        // The timers are used as soon as this method returns, so it waits for Stopwatch and then
        // gives the services some frames more.
        game.RunUntil(static () => Stopwatch.IsInitialized);
        game.RunFrames(120);
        return game;
    }
}
