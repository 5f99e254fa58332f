/*
 * Plays the game against a content pack that brings level 9, while something about that pack is
 * broken, late or out of reach. The constructor lays out the pack "Far" and a services.json that
 * names its source; each test then spoils, replaces or repairs something, starts the game, and
 * reads from LevelOf which level stands there. Level_8 for a player saved at level 9 is the sign
 * that the pack's level is missing. The data folder outlives each game within a test, so a second
 * start finds what the first one left.
 */
using System.Diagnostics;
using System.Text.Json;
using Builders;
using Engine.Content;
using Engine.Graphics;
using Game.AssetLoading;
using Game.Core;
using Game.Flow;
using Game.Tests.AssetLoading;
using Scriptables;

namespace Game.Tests.Flow;

/// <summary>A ninth level comes with a pack.</summary>
public sealed class PackedLevelTests : IDisposable
{
    private const string Settings = "settings/Levels/Level_9.json";
    private const string SoundSettings = """{ "terrainSpawn": { "assetKey": "Level_9" } }""";

    private readonly TestFolder folder = new();

    public PackedLevelTests()
    {
        folder.Write($"source/Far/{Settings}", SoundSettings).Write("source/Far/levels/Level_9.json", "{}");
        // The tests with a web server write this file anew without contentPacksAtStart, and there
        // the pack arrives only during play.
        var services = new { contentPacks = folder.PathOf("source"), contentPacksAtStart = new[] { "Far" } };
        folder.Write("data/services.json", JsonSerializer.Serialize(services));
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_level_with_a_slip_is_missing_only_until_the_start_after_its_repair()
    {
        folder.Write($"source/Far/{Settings}", """{ "goal": 500 }""");
        using (var game = Start(level: 9))
        {
            Assert.Equal("Level_8", LevelOf(game));
            Assert.Contains($"{Settings}(1) at 'goal'", Assert.Single(game.Errors));
        }

        folder.Write($"source/Far/{Settings}", SoundSettings);
        using (var game = Start(level: 9))
            Assert.Equal("Level_9", LevelOf(game));
    }

    [Fact]
    public void A_level_on_a_web_server_comes_while_the_game_is_played_and_joins_at_the_next_start()
    {
        using var server = new PackServer(folder.PathOf("source"));
        PackFolder.List(folder.PathOf("source")).Write(folder.PathOf("source/catalogue.json"));
        folder.Write("data/services.json", JsonSerializer.Serialize(new { contentPacks = server.Address }));
        using (var game = Start(level: 9))
        {
            Assert.Equal("Level_8", LevelOf(game));
            var packs = game.World.Get<ContentPacks>();
            game.RunUntil(() => packs.HasNews);
            // The news is there, but the index of the running game must not have changed; the
            // level joins at the next start.
            Assert.Null(game.World.Get<ContentStore>().Index.Find(Settings));
        }

        // The second start has to find the level without the server. The using declaration
        // disposes it once more at the end, so Dispose must bear two calls.
        server.Dispose();
        using (var game = Start(level: 9))
            Assert.Equal("Level_9", LevelOf(game));
    }

    [Fact]
    public void A_server_that_was_out_of_reach_is_asked_again_at_the_next_idle_screen()
    {
        using var server = new PackServer(folder.PathOf("source"));
        PackFolder.List(folder.PathOf("source")).Write(folder.PathOf("source/catalogue.json"));
        folder.Write("data/services.json", JsonSerializer.Serialize(new { contentPacks = server.Address }));
        // One byte is sent where 99 are announced, so the answer breaks off.
        server.Lie = static (_, body) => new Reply(body[..1], Length: "99");
        using var game = Start(level: 1);
        var packs = game.World.Get<ContentPacks>();
        game.RunUntil(() => packs.IsSourceAway);

        server.Lie = static (_, _) => null;
        game.Pull();
        game.GoOn();
        game.RunUntil(() => packs.HasNews);
    }

    [Fact]
    public void A_level_whose_copy_was_damaged_is_whole_again_when_the_game_has_started()
    {
        // Each opening brace becomes a question mark, so the file keeps its length and only its
        // content tells of the damage.
        using (var game = Start(level: 9))
            File.WriteAllText(game.World.Get<ContentStore>().Index.Get(Settings).Path, SoundSettings.Replace('{', '?'));

        using (var game = Start(level: 9))
            Assert.Equal("Level_9", LevelOf(game));
    }

    [Fact]
    public void When_the_source_is_silent_the_game_starts_with_what_it_has()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There, no file can keep its readers waiting.");
        using (Start(level: 9))
        {
            // It has its copies now.
        }

        // Whoever opens a pipe for reading waits until somebody writes to it. It is made after the
        // first start, which would have met it too.
        using (var make = Process.Start("mkfifo", folder.PathOf("source/Far/silence")))
            make.WaitForExit();

        using var log = new LogLines("hasn't answered");
        // Start would already run frames, so the game is made by hand here and LongestSilence is
        // set before the first of them.
        using var game = new RunningGame(folder.PathOf("data"), level: 9);
        game.World.Get<ContentPacks>().LongestSilence = TimeSpan.FromSeconds(0.5);
        game.RunToIdle();

        Assert.Equal("Level_9", LevelOf(game));
        Assert.Single(log.All);
    }

    [Fact]
    public void Whoever_gets_to_a_level_that_cannot_be_built_goes_on_where_they_were()
    {
        folder.Write("source/Far/levels/Level_9.json", """{ "props": [{ "model": "Tower", "z": 20 }] }""");
        folder.Write("source/Far/models/Tower.glb", "no tower");
        using var game = Start(level: 8);
        game.Errors.Expect("models/Tower.glb", "The idle world could not be built");
        GameEvents.AddMoney!(50);

        var isReady = false;
        // Start has already reached the idle screen, so only the return from the failed advance
        // can set this.
        GameEvents.IdleSceneReady += () => isReady = true;
        game.Do(() => RunningGame.Service<LevelAdvanceCoordinator>().AdvanceNow(ScreenType.Idle));
        game.RunUntil(() => isReady);

        Assert.Equal(("Level_8", 50, ScreenType.Idle), (LevelOf(game), GameEvents.GetMoney!(), GameEvents.CurrentScreen));
        Assert.False(RenderScene.Of(game.World).IsCovered);
    }

    private static string LevelOf(RunningGame game) => game.World.FindFirst<IdleLevelTerrainHost>()!.ContentRoot!.Object.Name;

    private RunningGame Start(int level)
    {
        RunningGame.SavePlace(folder.PathOf("data"), level);
        var game = new RunningGame(folder.PathOf("data"));
        // A fetch must have as long as it has with players, whose frames take 17 ms.
        while (game.World.Scenes.Find(SceneUtility.MainSceneName) is null)
        {
            game.RunFrames(1);
            Thread.Sleep(17);
        }

        game.RunToIdle();
        return game;
    }
}
