/*
 * Checks both things SaveStore puts into the preferences: records as JSON under a key, and
 * registered parameters as text under their names. SaveStore and GameEvents are static, so the
 * constructor resets the events, then sets the store and then registers the parameters. Tests
 * often write or read the preferences directly, which ties them to the exact keys and text of the
 * saved format. The private records at the end exist to be saved and loaded.
 */
using System.Numerics;
using System.Text.Json;
using Engine.Platform;
using Engine.Preferences;
using Game.Core;
using QuarletSDK.ParameterSystem;

namespace Game.Tests.Core;

public sealed class SaveStoreTests : IDisposable
{
    private readonly PreferenceStore preferences = new();
    private readonly IntParameter level = new(1, resetValueOnBind: true);
    private readonly DoubleParameter coins = new(0, resetValueOnBind: true);

    public SaveStoreTests()
    {
        GameEvents.Reset();
        SaveStore.Use(preferences);
        // One parameter saved for the whole game, one saved for each level and one without the
        // saved flag.
        SaveStore.RegisterParameters(
        [
            new ParameterAsset("CurrentLevelID", level) { IsSaved = true },
            new ParameterAsset("SoftCurrency", coins) { IsSaved = true, SaveByLevel = true },
            new ParameterAsset("adPlace", new StringParameter("none")),
        ]);
    }

    public void Dispose()
    {
        preferences.Dispose();
        GameEvents.Reset();
    }

    [Fact]
    public void Records_come_back_and_absent_ones_are_the_default()
    {
        SaveStore.Save("energy", new List<Energy> { new() { Segments = 3 } });

        Assert.Equal(3, SaveStore.Load<List<Energy>>("energy")![0].Segments);
        Assert.Null(SaveStore.Load<Energy>("nothing"));
        Assert.Equal(0, SaveStore.Load<int>("nothing"));
    }

    [Fact]
    public void Places_are_saved_with_their_coordinates()
    {
        SaveStore.Save("Place", new Vector3(1, 2.5f, -3));

        Assert.Equal(new Vector3(1, 2.5f, -3), SaveStore.Load<Vector3>("Place"));
    }

    /// <summary>
    /// The stored type name equals the FormerName of Energy. Dropping that name from the attribute
    /// would make older saves unreadable.
    /// </summary>
    [Fact]
    public void A_record_saved_under_its_former_name_is_still_read()
    {
        preferences.SetString("energy", """{"$type":"Old.Energy","Segments":7}""");

        Assert.Equal(7, SaveStore.Load<Energy>("energy")!.Segments);
    }

    [Fact]
    public void Records_of_a_list_come_back_as_what_they_were()
    {
        var chests = new List<Chest> { new(1), new GoldenChest(2, 50, Inside: new GoldenChest(3, 10)), new PaintedChest(4, "red") };

        SaveStore.Save("chests", chests);

        // Records compare by value, so this also checks the golden chest inside the other one and
        // the type of each entry.
        Assert.Equal(chests, SaveStore.Load<List<Chest>>("chests"));
        Assert.StartsWith("""[{"$type":"Chest","Number":1,"Inside":null},{"$type":"GoldenChest",""", preferences.GetString("chests"));
        // An entry without a type is read as the list's own type, and OldGold leads to GoldenChest
        // by its former name.
        preferences.SetString("chests", """[{"Number":1},{"$type":"OldGold","Coins":50,"Number":2}]""");
        Assert.Equal([new(1), new GoldenChest(2, 50)], SaveStore.Load<List<Chest>>("chests")!);
    }

    /// <summary>
    /// Energy is a known record but no Chest and no Shape, so its name is refused in both lists. A
    /// chest without a SavedRecord name is refused on saving already, as nothing in the text could
    /// tell its type.
    /// </summary>
    [Fact]
    public void Records_of_a_list_are_only_what_derives_from_its_type()
    {
        preferences.SetString("chests", """[{"$type":"Energy","Number":1}]""");

        Assert.Throws<JsonException>(() => SaveStore.Load<List<Chest>>("chests"));
        Assert.Throws<JsonException>(() => SaveStore.Load<List<Shape>>("chests"));
        Assert.Throws<NotSupportedException>(() => SaveStore.Save("chests", new List<Chest> { new NamelessChest() }));
    }

    /// <summary>
    /// Load throws, whereas LoadOrNew gives a new record and keeps the unreadable text under the
    /// key with ".damaged" added, so that it isn't lost.
    /// </summary>
    [Theory]
    [InlineData("""{"$type":"System.Diagnostics.Process","Segments":7}""")]
    [InlineData("""{"Segments":""")]
    public void Damaged_or_foreign_text_is_an_error_for_those_who_ask_and_a_fresh_record_for_the_others(string text)
    {
        preferences.SetString("energy", text);

        Assert.ThrowsAny<JsonException>(() => SaveStore.Load<Energy>("energy"));
        Assert.Equal(0, SaveStore.LoadOrNew<Energy>("energy").Segments);
        Assert.Equal(text, preferences.GetString("energy.damaged"));
    }

    [Fact]
    public void One_damaged_parameter_keeps_its_default_and_the_others_load()
    {
        // "many" is no integer, so the level stays at 1 and the text is set aside.
        preferences.SetString("CurrentLevelID", "many");
        // The key of a level's value is the parameter's name followed by both arguments, here 3
        // and "3".
        preferences.SetString("SoftCurrency33", "12.5");

        SaveStore.LoadParameters();
        SaveStore.LoadLevelParameters(3, "3");

        Assert.Equal(1, level.Value);
        Assert.Equal("many", preferences.GetString("CurrentLevelID.damaged"));
        Assert.Equal(12.5, coins.Value);
    }

    /// <summary>
    /// Saving before loading would otherwise write the defaults, 1 and 0, over the stored 5 and 80.
    /// </summary>
    [Fact]
    public void What_was_never_loaded_does_not_replace_what_is_stored()
    {
        preferences.SetString("CurrentLevelID", "5");
        preferences.SetString("SoftCurrency11", "80");

        SaveStore.SaveParameters();
        SaveStore.SaveLevelParameters(1, "1");

        Assert.Equal(("5", "80"), (preferences.GetString("CurrentLevelID"), preferences.GetString("SoftCurrency11")));
    }

    [Fact]
    public void A_level_without_progress_does_not_inherit_that_of_the_last()
    {
        SaveStore.LoadLevelParameters(1, "1");
        coins.Value = 80;
        SaveStore.SaveLevelParameters(1, "1");

        // Nothing is stored for level 2, so coins must go back to 0 and not keep the 80 of level
        // 1.
        SaveStore.LoadLevelParameters(2, "2");
        Assert.Equal(0, coins.Value);

        SaveStore.LoadLevelParameters(1, "1");
        Assert.Equal(80, coins.Value);
    }

    [Fact]
    public void A_second_game_in_the_process_starts_without_the_values_of_the_first()
    {
        coins.Value = 80;
        // After this reset the 80 must not reach the next store, even when level parameters are
        // saved there.
        StaticState.Reset();

        using var next = new PreferenceStore();
        SaveStore.Use(next);
        SaveStore.SaveLevelParameters(1, "1");

        Assert.False(next.Has("SoftCurrency11"));
    }

    [Fact]
    public void Deleting_all_resets_first_and_tells_afterwards()
    {
        coins.Value = 80;
        var heard = new List<string>();
        // Subscribed first but heard last, which shows that the order comes from DeleteAll. Both
        // listeners already see coins at 0.
        GameEvents.ReloadLevelData += () => heard.Add($"reload with {coins.Value}");
        GameEvents.SaveDataCleared += () => heard.Add($"cleared with {coins.Value}");

        SaveStore.DeleteAll();

        Assert.Equal(["cleared with 0", "reload with 0"], heard);
    }

    [SavedRecord("Chest")]
    private record Chest(int Number, Chest? Inside = null);

    [SavedRecord("GoldenChest", FormerName = "OldGold")]
    private record GoldenChest(int Number, int Coins, Chest? Inside = null) : Chest(Number, Inside);

    /// <summary>
    /// Derives from Chest through GoldenChest, so the list test covers a type two steps down.
    /// </summary>
    [SavedRecord("PaintedChest")]
    private sealed record PaintedChest(int Number, string Colour) : GoldenChest(Number, 0);

    /// <summary>
    /// Has no SavedRecord on purpose, for the test that saving it fails.
    /// </summary>
    private sealed record NamelessChest() : Chest(5);

    private abstract record Shape;

    [SavedRecord("Ball")]
    private sealed record Ball : Shape;

    [SavedRecord("Energy", FormerName = "Old.Energy")]
    private sealed class Energy
    {
        public int Segments { get; set; }
    }
}
