/*
 * Starts the program twice on one data folder and checks in analytics.jsonl that each start left
 * one sessStart and one abGroup. Within each run the main scene is loaded again and the saved
 * progress reloaded, neither of which may count as a start. Reports turns the lines of the file
 * into short texts, in the order in which they were written.
 */
using System.Text.Json.Nodes;
using Game.Flow;
using Game.Levels;

namespace Game.Tests.Services;

public sealed class StartReportsTests : IDisposable
{
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void Each_start_of_the_program_is_reported_once_with_variant_and_network()
    {
        data.Write("remote-values.json", """{"experiment_name": "economyAb", "economyAb": "ECONOMY_A"}""");

        StartTwice();
        StartTwice();

        // The first number is the session, which rises because both runs share the folder. The
        // deviceId is left out, so the texts don't depend on it.
        Assert.Equal(
            ["1 sessStart 1 1.0.0 0 0 0", "1 abGroup ECONOMY_A Organic", "2 sessStart 2 1.0.0 0 0 0", "2 abGroup ECONOMY_A Organic"], Reports());
    }

    /// <summary>The main scene comes twice, the program starts once.</summary>
    private void StartTwice()
    {
        using var game = new TestScreens(data);
        game.RunFrames(30);
        game.Do(() => game.World.Scenes.Load(SceneUtility.MainSceneName, additive: false));
        game.RunFrames(30);
        game.Do(TestGame.Service<SavedProgress>().Reload);
        game.RunFrames(30);
    }

    /// <summary>Each with its session.</summary>
    private IEnumerable<string> Reports() =>
        from line in File.ReadLines(data.PathOf("analytics.jsonl"))
        let report = JsonNode.Parse(line)!
        where report["name"]!.ToString() is "sessStart" or "abGroup"
        let values = report["data"]!.AsObject().Where(static entry => entry.Key != "deviceId").Select(static entry => entry.Value)
        select $"{report["session"]} {report["name"]} {string.Join(' ', values)}";
}
