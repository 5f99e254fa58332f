/*
 * Checks how collected things and the distance flag are remembered per level and landscape, and
 * what makes them forgotten. The persistence learns the current level from the level database and
 * keeps its ids in SaveStore, here backed by the preferences of the test. A second instance over
 * the same store plays the restarted game. SaveStore and GameEvents are static, so the constructor
 * sets them up before anything else is built.
 */
using System.Numerics;
using Engine.Preferences;
using Environment.Props;
using Game.Core;
using GameData;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.World;

public sealed class GoneThingsTests : IDisposable
{
    private readonly PreferenceStore preferences = new();
    private readonly IntParameter level = new(3);
    private readonly LevelDatabaseSO levels;
    private readonly CollectedCollectablesPersistence collected;

    public GoneThingsTests()
    {
        GameEvents.Reset();
        SaveStore.Use(preferences);
        // Database and persistence need each other. The lambda reads the field only when first
        // asked, by which time the next line has set it.
        collected = new CollectedCollectablesPersistence(new Lazy<ILevelDatabaseProvider>(() => levels!));
        levels = new LevelDatabaseSO([.. Enumerable.Range(1, 8).Select(id => new LevelData(id))], level, new IntParameter(1), null, [collected]);
    }

    /// <summary>
    /// Builds a new instance at each access, so its answers can come only from what was saved.
    /// </summary>
    private CollectedCollectablesPersistence AfterRestart => new(new Lazy<ILevelDatabaseProvider>(() => levels));

    public void Dispose()
    {
        preferences.Dispose();
        GameEvents.Reset();
    }

    [Fact]
    public void What_is_taken_stays_taken_on_its_level_until_that_begins_anew()
    {
        collected.MarkCollected("c1");
        collected.MarkCollected("c1");
        // The repeated id and the blank one must leave no trace: the saved record below holds a
        // single "c1".
        collected.MarkCollected(" ");
        level.Value = 4;
        Assert.False(collected.IsCollected("c1"));
        collected.MarkCollected("c2");

        level.Value = 3;
        Assert.True(AfterRestart.IsCollected("c1"));
        Assert.False(AfterRestart.IsCollected(" "));
        Assert.Equal(["c1"], SaveStore.Load<CollectedCollectablesSaveData>("CollectedCollectables_3_3")!.Ids);

        levels.ResetLevel(4);
        Assert.True(collected.IsCollected("c1"));

        levels.ResetLevel(3);
        Assert.False(collected.IsCollected("c1"));
        Assert.False(AfterRestart.IsCollected("c1"));

        collected.MarkCollected("c1");
        collected.ClearCurrentLevel();
        Assert.Empty(collected.GetCollectedIds());
    }

    [Fact]
    public void Another_landscape_on_the_same_level_has_its_own_things_and_record()
    {
        var landscapes = new Landscapes();
        var things = new CollectedCollectablesPersistence(new Lazy<ILevelDatabaseProvider>(levels), landscapes);
        var flags = new MaxDistanceFlagStore(new Lazy<ILevelDatabaseProvider>(levels), landscapes);
        things.MarkCollected("c1");
        flags.SaveFlagPosition(new Vector3(1, 2, 300));

        // Another landscape name switches both stores to a record of their own, though the level
        // stays 3.
        landscapes.Foreign = "Level_6";
        Assert.Equal((false, false), (things.IsCollected("c1"), flags.TryGetFlagPosition(out _)));
        things.MarkCollected("c2");
        things.MarkCollected("c4");
        Assert.Equal(["c2", "c4"], things.GetCollectedIds());

        landscapes.Foreign = "";
        Assert.Equal((true, false, true), (things.IsCollected("c1"), things.IsCollected("c2"), flags.TryGetFlagPosition(out _)));
        Assert.Equal(["c1"], things.GetCollectedIds());
    }

    [Fact]
    public void Deleted_progress_brings_everything_back()
    {
        collected.MarkCollected("c1");
        SaveStore.DeleteAll();

        Assert.False(collected.IsCollected("c1"));
        // Saving again must not write back "c1", which this instance had held before the deletion.
        collected.MarkCollected("c2");
        Assert.False(AfterRestart.IsCollected("c1"));
    }

    [Theory]
    [InlineData("{ \"collectedIds\": [\"c1\"")]
    [InlineData("{ \"$type\": \"CollectedCollectables\", \"collectedIds\": null }")]
    [InlineData("{ \"$type\": \"CollectedCollectables\" }")]
    public void A_damaged_record_reads_as_an_empty_one(string text)
    {
        // Stored before the first question, so the persistence meets the damaged text when it
        // loads: cut off, with a null list, or with no list.
        preferences.SetString("CollectedCollectables_3_3", text);

        Assert.False(collected.IsCollected("c1"));
        collected.MarkCollected("c2");
        Assert.True(AfterRestart.IsCollected("c2"));
    }

    private sealed class Landscapes : ILevelTerrainRequestProvider
    {
        public string Foreign { get; set; } = "";

        public LevelTerrainRequest GetTerrainRequest(int level) => default;

        public LevelTerrainRequest GetCurrentTerrainRequest() => default;

        public string GetForeignLandscape() => Foreign;
    }
}
