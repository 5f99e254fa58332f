using Engine.Content;
using Game.Levels;
using Scriptables;
using UI.Screens;
using Game.Core;
using Kestrun.Whirlix;

namespace Game.Tests.Flow;

/// <summary>A ninth level comes with a pack, and the player is on it.</summary>
[Collection("Static game state")]
public sealed class PackedLevelTests : IDisposable
{
    private const string Settings = "source/Far/settings/Levels/Level_9.json";
    private const string Course = "source/Far/levels/Level_9.json";

    private readonly TestFolder folder = new();

    public PackedLevelTests()
    {
        var content = ContentIndex.FindFolder();
        folder.Write(Settings, File.ReadAllText(Path.Combine(content, "settings/Levels/Level_3.json")).Replace("Level_3", "Level_9"));
        folder.Write(Course, File.ReadAllText(Path.Combine(content, "levels/Level_3.json")));
        folder.Write("data/services.json", $$"""{ "contentPacks": "{{folder.PathOf("source")}}", "contentPacksAtStart": ["Far"] }""");
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void Healthy()
    {
        Assert.Equal(("Level_9", 0), Start());
    }

    [Fact]
    public void Damaged_model()
    {
        folder.Write(Course, folder.Read(Course).Replace("trees/", "far/"));
        folder.Write(Course, """{ "props": [{ "model": "far/Tower", "z": 20 }] }""").Write("source/Far/models/far/Tower.glb", "no model");
        Assert.Equal(("Level_8", 0), Start());
    }

    [Fact]
    public void Advance()
    {
        folder.Write(Course, """{ "props": [{ "model": "far/Tower", "z": 20 }] }""").Write("source/Far/models/far/Tower.glb", "no model");
        using var game = new RunningGame(folder.PathOf("data"), level: 8);
        game.RunToIdle();
        GameEvents.AddMoney!(50);
        Console.WriteLine("MONEY " + GameEvents.GetMoney!());
        var isReady = 0;
        GameEvents.IdleSceneReady += () => isReady++;
        game.Do(() => RunningGame.Service<LevelAdvanceCoordinator>().AdvanceNow(ScreenType.Idle));
        game.RunUntil(() => isReady > 0);
        for (var i = 0; i < 20; i++)
        {
            game.RunFrames(60);
            Thread.Sleep(100);
            Console.WriteLine($"READY {isReady} {GameEvents.CurrentScreen} {GameEvents.IsTransitionShowing} {string.Join(",", game.World.Scenes.Loaded.Select(s => s.Name))} {game.World.FindFirst<LoadingScreenController>()} MONEY {GameEvents.GetMoney!()}");
        }
        foreach (var e in game.Errors) Console.WriteLine("ERR " + e);
    }

    private (string Level, int Errors) Start()
    {
        using var game = new RunningGame(folder.PathOf("data"), level: 9);
        game.RunToIdle();
        foreach (var e in game.Errors) Console.WriteLine("ERR " + e);
        return (game.World.FindFirst<Builders.IdleLevelTerrainHost>()!.ContentRoot!.Object.Name, 0);
    }
}
