/*
 * Starts the game on files that can't be read or that hold absurd numbers, and checks that it
 * stays playable. The first theory spoils the files in the data folder except the copy of the
 * preferences, from which the gold must then come. The second puts one bad number into a sound
 * save and earns and spends coins over two starts. In both, the errors in the log may concern only
 * what was damaged.
 */
using System.Text.Json;
using Game.Core;
using Game.Economy;

namespace Game.Tests.Flow;

public sealed class DamagedDataTests : IDisposable
{
    /// <summary>
    /// Each action spoils the file at the given path in its own way. The two letter cases drop the
    /// opening brace and put a bad entry before the rest: a lone surrogate, which is half a
    /// character, or the byte 0xFF, which never occurs in UTF-8. The other entries stay as they
    /// were, so only x is at fault.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> Damages = new()
    {
        ["zeroes"] = static path => File.WriteAllBytes(path, new byte[200]),
        ["cut in half"] = static path => File.WriteAllText(path, File.ReadAllText(path)[..^9]),
        ["half a letter"] = static path => File.WriteAllText(path, """{ "x": "\ud800", """ + File.ReadAllText(path)[1..]),
        ["no letter"] = static path => File.WriteAllBytes(path, [.. "{ \"x\": \""u8, 0xFF, .. "\", "u8, .. File.ReadAllBytes(path)[1..]]),
        ["a folder"] = static path =>
        {
            // A folder can't be created while a file has its name.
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
        // The pattern also matches analytics.jsonl and the .previous copy; the filter spares the
        // copy.
        var files = Directory.GetFiles(data, "*.json*").Where(static file => !file.EndsWith(".previous", StringComparison.Ordinal)).ToList();
        files.ForEach(Damages[damage]);

        using var game = new RunningGame(data);
        game.RunToIdle();

        Assert.Equal((443, ScreenType.Info), (GameEvents.GetGold!(), GameEvents.CurrentPopup));
        Assert.All(game.Errors, error => Assert.Contains(files, file => error.Contains(Path.GetFileName(file))));
    }

    [Theory]
    [InlineData("IdleVisualLevel", "9999")]
    [InlineData("CoinFactor22", "1e308")]
    [InlineData("SoftCurrency22", "1e308")]
    public void A_damaged_number_leaves_coins_that_can_be_earned_and_spent(string name, string damage)
    {
        // The entry for name comes last and replaces an earlier one with the same key: for
        // CoinFactor22 the "2" gives way to "1e308". IdleVisualLevel has no earlier entry and is
        // added.
        var saved = new Dictionary<string, string>
        {
            ["SpinnerFunnelLevelId"] = "2", ["CurrentLevelID"] = "2", ["SoftCurrency22"] = "500", ["CoinFactor22"] = "2", [name] = damage,
        };
        data.Write("preferences.json", JsonSerializer.Serialize(saved));
        // Both starts share one folder, so the second meets what the first left in it.
        for (var start = 0; start < 2; start++)
        {
            using var game = new TestScreens(data);
            var sales = TestGame.Service<UpgradeSales>();
            var price = sales.PriceOf(ThreeButtonUpgradeType.LAUNCHER);
            var before = GameEvents.GetMoney!();
            Assert.True(before > 0 || name == "SoftCurrency22");

            game.Do(() => TestGame.Service<ISoftCurrencyGrantService>().Grant(price, SoftCurrencyGrantContext.RunEnd));
            Assert.Equal(before + price, GameEvents.GetMoney!());
            // In floating point a price added to something near 1e308 is lost in rounding, and the
            // equality above would still hold. This line demands a real rise.
            Assert.True(GameEvents.GetMoney!() > before);
            game.Do(() => Assert.True(sales.TryBuy(ThreeButtonUpgradeType.LAUNCHER)));
            Assert.Equal(before, GameEvents.GetMoney!());
            Assert.All(game.Errors, error => Assert.Contains($"'{name}' can't be read", error));
        }
    }
}
