using BrenvicV3;
using Game.Flow;

namespace Game.Tests.Services;

[Collection("Static game state")]
public sealed class StartReportsTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("starts").FullName;

    public void Dispose() => Directory.Delete(data, recursive: true);

    [Fact]
    public void Each_start_of_the_program_is_reported_once_with_variant_and_network()
    {
        File.WriteAllText(Path.Combine(data, "remote-values.json"), """{"experiment_name": "economyAb", "economyAb": "ECONOMY_A"}""");

        Assert.Equal(["sessStart 1 ID 1.0.0", "abGroup ECONOMY_A Organic"], StartTwice());
        Assert.Equal(["sessStart 2 ID 1.0.0", "abGroup ECONOMY_A Organic"], StartTwice());
    }

    /// <summary>The main scene comes twice, the program starts once.</summary>
    private List<string> StartTwice()
    {
        List<string> reports = [];
        using var game = new TestScreens(data);
        BrenvicAPI.EventTracked += (name, values) =>
        {
            if (name is "sessStart" or "abGroup")
                reports.Add($"{name} {string.Join(' ', values.Values)}".Replace(BrenvicAPI.InstallationId, "ID", StringComparison.Ordinal));
        };
        game.RunFrames(30);
        game.Do(() => game.World.Scenes.Load(SceneUtility.MainSceneName, additive: false));
        game.RunFrames(30);
        return reports;
    }
}
