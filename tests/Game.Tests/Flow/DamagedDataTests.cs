using Game.Core;

namespace Game.Tests.Flow;

public sealed class DamagedDataTests : IDisposable
{
    private static readonly Dictionary<string, Action<string>> Damages = new()
    {
        ["zeroes"] = static path => File.WriteAllBytes(path, new byte[200]),
        ["cut in half"] = static path => File.WriteAllText(path, File.ReadAllText(path)[..^9]),
        ["half a letter"] = static path => File.WriteAllText(path, """{ "x": "\ud800", """ + File.ReadAllText(path)[1..]),
        ["no letter"] = static path => File.WriteAllBytes(path, [.. "{ \"x\": \""u8, 0xFF, .. "\", "u8, .. File.ReadAllBytes(path)[1..]]),
        ["a folder"] = static path =>
        {
            File.Delete(path);
            Directory.CreateDirectory(path);
        },
    };

    private readonly TestFolder data = new();

    public static TheoryData<string> Names => [.. Damages.Keys];

    public void Dispose() => data.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void With_all_its_files_damaged_the_game_starts_with_the_copy_of_the_progress_and_says_so(string damage)
    {
        data.Write("preferences.json.previous", """{ "HardCurrency": "443" }""");
        data.Write("preferences.json", """{ "HardCurrency": "443" }""");
        data.Write("installation.json", """{ "SessionCount": 3 }""");
        data.Write("remote-values.json", """{ "economyAb": "ECONOMY_A" }""");
        data.Write("services.json", """{ "connectivityProbe": "" }""");
        data.Write("analytics.jsonl", """{ "name": "sessStart" }""");
        foreach (var file in Directory.GetFiles(data, "*.json*").Where(static file => !file.EndsWith(".previous", StringComparison.Ordinal)))
            Damages[damage](file);

        using var game = new RunningGame(data);
        game.RunToIdle();

        Assert.Equal((443, ScreenType.Info), (GameEvents.GetGold!(), GameEvents.CurrentPopup));
    }
}
