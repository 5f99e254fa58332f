using Engine.Content;
using Game.AssetLoading;
using Game.Flow;
using Scriptables;

namespace Game.Tests.Flow;

/// <summary>A pack brings a ninth level with a palette of its own.</summary>
public sealed class PackInspectionTests : IDisposable
{
    private readonly TestFolder folder = new();
    private readonly ContentStore content = new ContentStore(new ContentIndex(ContentIndex.FindFolder())).AddEngineTypes();
    private readonly SettingsStore settings;

    public PackInspectionTests()
    {
        settings = new SettingsStore(content.Index);
        folder.Write("source/Far/settings/Levels/Level_9.json", """{ "terrainSpawn": { "assetKey": "Level_Far" } }""")
            .Write("source/Far/levels/Level_Far.json", """{ "palette": "Palettes/Far" }""")
            .Write("source/Far/settings/Palettes/Far.json", "{}");
    }

    public void Dispose() => folder.Dispose();

    /// <param name="levels">That the player can get to.</param>
    [Theory]
    [InlineData("settings/Levels/Level_9.json", "{\n \"goals\": { \"winDistance\": 500 } }", 8,
        "settings/Levels/Level_9.json(2) at 'goals.winDistance'")]
    [InlineData("settings/Levels/Level_9.json", """{ "terrainSpawn": { "assetKey": "Level_Near" } }""", 8,
        "'levels/Level_Near.json', on which it is played")]
    [InlineData("levels/Level_Far.json", "{\n \"length\": \"long\" }", 8, "levels/Level_Far.json(2) at 'length'")]
    [InlineData("levels/Level_Far.json", """{ "length": 5 }""", 8, "levels/Level_Far.json(1) at 'length': It is 5")]
    [InlineData("levels/Level_Far.json", """{ "coins": [null] }""", 8, "levels/Level_Far.json(1) at 'coins[0]'")]
    [InlineData("settings/Palettes/Far.json", """{ "land": "gras" }""", 8, "settings/Palettes/Far.json(1) at 'land'")]
    [InlineData("settings/Levels/Level_11.json", "{}", 9, "There is no level 10")]
    [InlineData("settings/Levels/Level_08.json", "{}", 9, "'settings/Levels/Level_8.json'")]
    [InlineData("settings/Nobody.json", "{}", 9, "settings/Nobody.json")]
    [InlineData("settings/Tutorials/Far.json", """{ "type": 7 }""", 9, "settings/Tutorials/Far.json(1) at 'type'")]
    public async Task What_a_pack_breaks_is_told_and_left_out(string file, string text, int levels, string told)
    {
        folder.Write($"source/Far/{file}", text);
        using var log = new LogLines("[Packs]");

        await Inspect();

        Assert.Equal(levels, LevelSettingsSO.Load(settings).GetMaxStatsLevel());
        Assert.Null(content.Index.Find(file));
        Assert.Contains(log.All, line => line.Contains(told));
        settings.LoadAll(HeadStart.AssembliesWithSettings);
    }

    [Fact]
    public async Task Only_levels_of_packs_can_be_given_up_and_those_behind_them_go_too()
    {
        folder.Write("source/Near/settings/Levels/Level_10.json", "{}");
        var inspection = await Inspect();
        Assert.Equal(10, LevelSettingsSO.Load(settings).GetMaxStatsLevel());

        Assert.False(inspection.GiveUp(8, new ContentException("It is broken.")));
        Assert.True(inspection.GiveUp(9, new ContentException("It is broken.")));

        Assert.Equal(8, LevelSettingsSO.Load(settings).GetMaxStatsLevel());
        // Another thread does so, and the folder must stay until then.
        var list = $"packs/{PackCatalogue.FileName}";
        Assert.True(SpinWait.SpinUntil(() => !folder.Read(list).Contains("changed"), 60_000), "The next start doesn't look at the files again.");
    }

    private async Task<PackInspection> Inspect()
    {
        var packs = new ContentPacks(content.Index, folder.PathOf("source"), folder.PathOf("packs"));
        foreach (var pack in Directory.EnumerateDirectories(folder.PathOf("source")))
            await packs.DownloadAssetsFromRemote(Path.GetFileName(pack), default);

        packs.Join();
        var inspection = new PackInspection(packs, content, settings);
        inspection.Begin();
        await inspection.Completion;
        inspection.Report();
        return inspection;
    }
}
