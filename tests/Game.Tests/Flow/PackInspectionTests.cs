/*
 * Checks how content packs are taken in, refused, held back and given up, with real files in a
 * test folder. The folder source plays the remote side and packs holds the copies that the game
 * keeps. Restart replaces the content and settings stores, so only those copies carry over from
 * one start to the next, and Inspect then goes through the examination and download of one start.
 * The tests judge by the highest level on offer, the files that the index finds and the lines in
 * the log.
 */
using Engine.Content;
using Game.AssetLoading;
using Game.Flow;
using Scriptables;

namespace Game.Tests.Flow;

/// <summary>A pack brings a ninth level with a palette of its own.</summary>
public sealed class PackInspectionTests : IDisposable
{
    private readonly TestFolder folder = new();
    /// <summary>
    /// Set by Restart, which the constructor calls first. Both stores are replaced together, since
    /// the settings are read through the index of the content.
    /// </summary>
    private ContentStore content = null!;
    private SettingsStore settings = null!;

    public PackInspectionTests()
    {
        Restart();
        // The three files form a chain: level 9 is played on Level_Far, which takes its colours
        // from Palettes/Far. A fault in any of them can therefore cost the level.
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
    [InlineData("levels/Level_Far.json", """{ "props": [{ "model": "props/No", "z": 50 }] }""", 8, "'models/props/No.glb', which is missing")]
    [InlineData("levels/Level_Far.json", """{ "painting": { "pictures": ["No"], "fromZ": 5, "toZ": 9 } }""", 8, "'levels/No.png', which is missing")]
    [InlineData("settings/Palettes/Far.json", """{ "land": "gras" }""", 8, "settings/Palettes/Far.json(1) at 'land'")]
    [InlineData("settings/Levels/Level_11.json", "{}", 9, "There is no level 10")]
    [InlineData("settings/Levels/Level_08.json", "{}", 9, "'settings/Levels/Level_8.json'")]
    [InlineData("settings/Nobody.json", "{}", 9, "settings/Nobody.json")]
    [InlineData("settings/Tutorials/Far.json", """{ "type": 7 }""", 9, "settings/Tutorials/Far.json(1) at 'type'")]
    public async Task What_a_pack_breaks_is_told_and_left_out(string file, string text, int levels, string told)
    {
        // Replaces a file of the pack or adds one. A fault in the chain of level 9 leaves 8
        // levels, while a faulty file outside it goes alone and leaves 9. Level_11, for instance,
        // is dropped because there is no level 10 before it.
        folder.Write($"source/Far/{file}", text);
        using var log = new LogLines("[Packs]");

        await Inspect();

        Assert.Equal(levels, LevelSettingsSO.Load(settings).GetMaxStatsLevel());
        Assert.Null(content.Index.Find(file));
        Assert.Contains(log.All, line => line.Contains(told));
        // Loads the settings of all these assemblies, so a bad file that was still joined would
        // have its chance to fail the test.
        settings.LoadAll(HeadStart.AssembliesWithSettings);
    }

    [Theory]
    [InlineData("levels/Level_Far.json", "{ \"length\": 800 \"seed\": 2 }", "levels/Level_Far.json(1)")]
    [InlineData("levels/Level_Far.json", null, "'levels/Level_Far.json', on which it is played, is missing")]
    [InlineData("settings/Levels/Level_9.json", """{ "winDistance": 500 }""", "settings/Levels/Level_9.json(1) at 'winDistance'")]
    public async Task A_slip_in_a_new_version_takes_nothing_away_until_it_is_mended(string file, string? text, string told)
    {
        // Takes in the sound version first, so that there is one to fall back on.
        await Inspect();
        // A null text leaves the file deleted, which is the case of the missing level.
        File.Delete(folder.PathOf($"source/Far/{file}"));
        if (text is not null)
            folder.Write($"source/Far/{file}", text);

        // This change is sound and serves as a mark: as long as the slip is there, the old text
        // without the remark must be found.
        folder.Write("source/Far/settings/Palettes/Far.json", "{} // New");
        // The first two starts download and meet the slip each time; the third is offline and has
        // only the copies to go by.
        foreach (var isOnline in new[] { true, true, false })
        {
            // A log for each start, so that Assert.Single counts the lines of that start alone.
            using var log = new LogLines("[Packs]");
            Restart();
            await Inspect(isOnline);

            Assert.Equal(9, LevelSettingsSO.Load(settings).GetMaxStatsLevel());
            // The pack is whole: nothing in it is of the new version.
            Assert.Equal("{}", File.ReadAllText(content.Index.Get("settings/Palettes/Far.json").Path));
            Assert.Contains(told, Assert.Single(log.All, static line => line.Contains("as it was")));
        }

        // Mends both files, whichever of them this case has broken.
        folder.Write("source/Far/levels/Level_Far.json", "{}")
            .Write("source/Far/settings/Levels/Level_9.json", """{ "terrainSpawn": { "assetKey": "Level_Far" } }""");
        Restart();
        await Inspect();
        Assert.Equal("{} // New", File.ReadAllText(content.Index.Get("settings/Palettes/Far.json").Path));
    }

    [Fact]
    public async Task A_slip_in_what_is_new_keeps_no_other_change_away()
    {
        await Inspect();
        // Level_Far changes soundly, while Level_10 is no valid JSON. No earlier version had a
        // level 10, so leaving it out takes nothing from the player, and the 900 can come in. In
        // the test before, the slip hit something that had worked, and the whole pack was held
        // back.
        folder.Write("source/Far/levels/Level_Far.json", """{ "length": 900 }""").Write("source/Far/settings/Levels/Level_10.json", "{ 10 }");
        using var log = new LogLines("[Packs]");
        Restart();

        await Inspect();

        Assert.Equal(9, LevelSettingsSO.Load(settings).GetMaxStatsLevel());
        Assert.Contains("900", File.ReadAllText(content.Index.Get("levels/Level_Far.json").Path));
    }

    [Fact]
    public async Task A_level_that_can_not_be_built_any_more_is_built_as_it_was()
    {
        await Inspect();
        // The inspection lets the 90 layers through, as the check below shows. Only building the
        // level would fail, which GiveUp reports in its place.
        folder.Write("source/Far/levels/Level_Far.json", """{ "crates": [{ "z": 50, "layers": 90 }] }""");
        using var log = new LogLines("[Packs]");
        Restart();
        var inspection = await Inspect();
        Assert.Contains("90", File.ReadAllText(content.Index.Get("levels/Level_Far.json").Path));

        // The first time there is an earlier Level_Far to go back to. The second time there is
        // none, so level 9 goes and 8 remain.
        GiveUp("There would be more than 300 things.");
        Assert.Equal("""{ "palette": "Palettes/Far" }""", File.ReadAllText(content.Index.Get("levels/Level_Far.json").Path));

        GiveUp("Nor does this one work.");
        Assert.Equal(8, LevelSettingsSO.Load(settings).GetMaxStatsLevel());

        void GiveUp(string reason)
        {
            var list = folder.PathOf($"packs/{PackCatalogue.FileName}");
            // Deleted first, so that finding the list again means it was written after this point.
            File.Delete(list);
            Assert.True(inspection.GiveUp(9, new ContentException(reason)));
            // Another thread still looks at the copies, and writes it at the end.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(list), 60_000));
        }
    }

    [Fact]
    public async Task Only_levels_of_packs_can_be_given_up_and_those_behind_them_go_too()
    {
        // A second pack puts level 10 behind level 9 of Far. Levels have to follow on without a
        // gap, so giving up 9 takes 10 along and leaves 8.
        folder.Write("source/Near/settings/Levels/Level_10.json", "{}");
        var inspection = await Inspect();
        Assert.Equal(10, LevelSettingsSO.Load(settings).GetMaxStatsLevel());

        // Level 8 comes with the game and not from a pack, so it is refused and nothing changes.
        Assert.False(inspection.GiveUp(8, new ContentException("It is broken.")));
        Assert.True(inspection.GiveUp(9, new ContentException("It is broken.")));

        Assert.Equal(8, LevelSettingsSO.Load(settings).GetMaxStatsLevel());
        // Another thread does so, and the folder must stay until then.
        var list = $"packs/{PackCatalogue.FileName}";
        // Waits until the word is gone from the list; as long as it stands there, the next start
        // would take the files as already examined.
        Assert.True(SpinWait.SpinUntil(() => !folder.Read(list).Contains("changed"), 60_000), "The next start doesn't look at the files again.");
    }

    /// <summary>Another start of the game, which knows only the files.</summary>
    private void Restart()
    {
        content = new ContentStore(new ContentIndex(ContentIndex.FindFolder())).AddEngineTypes();
        settings = new SettingsStore(content.Index);
    }

    /// <summary>
    /// Goes through one start. The copies left by earlier starts are examined before anything is
    /// downloaded, so an offline start ends with that first pass. If the download brought news, it
    /// is joined and everything is examined again.
    /// </summary>
    private async Task<PackInspection> Inspect(bool isOnline = true)
    {
        var packs = new ContentPacks(content.Index, folder.PathOf("source"), folder.PathOf("packs"));
        var inspection = new PackInspection(packs, content, settings);
        inspection.Begin();
        await inspection.Completion;
        // Each folder under source is one pack and gives it its name. Offline the list is empty,
        // and nothing is fetched.
        foreach (var pack in isOnline ? Directory.EnumerateDirectories(folder.PathOf("source")) : [])
            await packs.DownloadAssetsFromRemote(Path.GetFileName(pack), default);

        if (packs.HasNews)
        {
            packs.Join();
            // Settings already read in the first pass come from the old files, and the second pass
            // must not judge by them.
            settings.Forget();
            inspection.Begin();
            await inspection.Completion;
        }

        // Comes after the last pass, so that what is told fits the content the game goes on with.
        inspection.Report();
        return inspection;
    }
}
