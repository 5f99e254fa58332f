/*
 * Holds the shipped settings and levels against the records that read them, the documentation that
 * lists them and the models they name. Records are found by reflection, so a new settings record
 * or course part is checked without a change here and fails until it has its line in the
 * documentation. The last theory goes the other way: it writes one faulty file into an empty
 * folder and expects one message that leads to the mistake.
 */
using System.Reflection;
using System.Text.Json;
using BrenvicV3;
using Engine.Content;
using Game.Flow;
using Game.World;
using Game.World.Courses;

namespace Game.Tests;

public sealed class SettingsFilesTests
{
    private readonly ContentIndex index = new(ContentIndex.FindFolder());

    /// <summary>
    /// There is no assertion: the test fails when LoadAll throws.
    /// </summary>
    [Fact]
    public void Every_settings_file_is_read_by_a_record_that_knows_all_its_fields() =>
        new SettingsStore(index).LoadAll(typeof(CourseData).Assembly, typeof(SDKConfiguration).Assembly);

    /// <summary>Designers find their numbers there.</summary>
    [Fact]
    public void Each_settings_file_has_a_line_in_the_documentation_that_leads_to_its_record()
    {
        foreach (var type in HeadStart.AssembliesWithSettings.SelectMany(static assembly => assembly.GetTypes()))
        {
            // Types without the attribute are skipped; for the others, the key of the file is the
            // name to look for in the table.
            if (type.GetCustomAttribute<SettingsFileAttribute>() is { } file)
                ExpectLine("settings.md", file.Key, type);
        }
    }

    [Fact]
    public void Each_part_of_a_level_has_a_line_in_the_documentation_that_leads_to_its_record()
    {
        foreach (var part in typeof(CourseData).GetProperties())
        {
            // A list is documented by the record of its elements, so its first type argument is
            // taken. That holds for any generic type, a Nullable too.
            var type = part.PropertyType is { IsGenericType: true } list ? list.GetGenericArguments()[0] : part.PropertyType;
            // Parts of foreign types, such as texts and numbers, have no record to lead to. The
            // name is looked up as it stands in JSON: Scatter as "scatter".
            if (type.Assembly == typeof(CourseData).Assembly)
                ExpectLine("levels.md", JsonNamingPolicy.CamelCase.ConvertName(part.Name), type);
        }
    }

    /// <summary>A file that changes one record would change the others too.</summary>
    [Fact]
    public void No_two_records_share_a_part()
    {
        foreach (var type in typeof(CourseData).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(SettingsFileAttribute), false)))
        {
            // Two fresh instances reveal a default value that is kept in one place and handed to
            // both. Each record needs a constructor without parameters for this.
            var (one, other) = (Activator.CreateInstance(type)!, Activator.CreateInstance(type)!);
            // GetValue returns object, so == compares references: equal but separate parts pass,
            // and so does a part that is null.
            foreach (var part in type.GetProperties().Where(static part => part is { CanRead: true, CanWrite: true } && IsRecord(part.PropertyType)))
                Assert.False(part.GetValue(one) is { } own && own == part.GetValue(other), $"{type.Name}.{part.Name}");
        }

        // Record classes have a method of this name, and reflection offers no plainer sign. Record
        // structs are left out, since a struct is copied and can't be shared.
        static bool IsRecord(Type type) => type.IsClass && type.GetMethod("<Clone>$") is not null;
    }

    [Fact]
    public void Every_course_is_made_of_models_that_exist()
    {
        // A set over all courses, so a model that several of them lack is told once.
        var missing = new HashSet<string>();
        foreach (var file in LevelScenes.Names(index).Select(level => index.Get(LevelScenes.FileName(level))))
        {
            var course = ContentJson.Read<CourseData>(file);
            missing.UnionWith(course.Scatter.SelectMany(rule => rule.Models));
            missing.UnionWith(course.Rows.Select(row => row.Model));
            missing.UnionWith(course.Props.Select(prop => prop.Model));
            missing.UnionWith(course.Horizon.Select(landmark => landmark.Model));
        }

        // What remains are the models without a file, so a failure lists them by name.
        missing.RemoveWhere(model => index.Find($"models/{model}.glb") is not null);
        Assert.Empty(missing);
    }

    /// <summary>
    /// Each case gives a file, the field to be named and the faulty content. A value that is wrong
    /// in itself is told at its own field, such as a targetValue of 0. Where a field is missing or
    /// a name is unknown, the object around it is told: without targetValue, or with the rewardType
    /// "gold", that is questGroups.0[0].
    /// </summary>
    [Theory]
    [InlineData("Quests", "questGroups.0[0].targetValue",
        """ "questGroups": { "0": [{ "progressType": "chest", "targetValue": 0, "rewardType": "money" }] } """)]
    [InlineData("Quests", "questGroups.0[0]", """ "questGroups": { "0": [{ "progressType": "chest", "rewardType": "money" }] } """)]
    [InlineData("Quests", "questGroups.0[0]", """ "questGroups": { "0": [{ "progressType": "chest", "targetValue": 2, "rewardType": "gold" }] } """)]
    [InlineData("Quests", "questGroups.0[0].rewardType",
        """ "questGroups": { "0": [{ "progressType": "chest", "targetValue": 2, "rewardType": "chestRare", "rewardAmount": 1 }] } """)]
    [InlineData("Quests", "groupSettings.0.rewardType", """ "groupSettings": { "0": { "rewardType": "none" } } """)]
    [InlineData("Shop", "sections[0].items[0].reward.price", """ "sections": [{ "items": [{ "reward": { "price": -5 } }] }] """)]
    [InlineData("Shop", "sections[0].items[0]",
        """ "sections": [{ "items": [{ "reward": { "rewards": [{ "rewardType": "gold", "quantity": 5 }] } }] }] """)]
    [InlineData("Shop", "sections[0].items[0]", """ "sections": [{ "items": [{ "reward": { "price": 5 } }] }] """)]
    [InlineData("Shop", "sections[0].items[0]", """
        "sections": [{ "items": [{ "daily": "gold", "freeADay": 0, "advertsADay": 0, "reward": { "rewards": [{ "rewardType": "money" }] } }] }]
        """)]
    [InlineData("Shop", "sections[0].items[0].reward.rewards[0]",
        """ "sections": [{ "items": [{ "reward": { "price": 5, "rewards": [{ "rewardType": "gold" }] } }] }] """)]
    [InlineData("Shop", "sections[0].items[0].reward.rewards[0]",
        """ "sections": [{ "items": [{ "reward": { "price": 5, "rewards": [{ "rewardType": "money", "overrideAmount": true }] } }] }] """)]
    [InlineData("Shop", "sections[0].items[0].reward.rewards[0]",
        """ "sections": [{ "items": [{ "reward": { "price": 5, "rewards": [{ "rewardType": "energy", "quantity": 0.5 }] } }] }] """)]
    [InlineData("Shop", "sections[0].items[0].reward.rewards[0].rewardType",
        """ "sections": [{ "items": [{ "reward": { "price": 5, "rewards": [{ "rewardType": "chestEpic", "quantity": 1 }] } }] }] """)]
    [InlineData("GameSettings/GameSettings", "shopMoneyMultiplier", """ "shopMoneyMultiplier": 0 """)]
    [InlineData("GameSettings/GameSettings", "spinnerIncomeBoostMultiplier", """ "spinnerIncomeBoostMultiplier": 1 """)]
    [InlineData("GameSettings/QualityDeviceTierSettings", "graphics[0]",
        """ "graphics": [{ "names": ["RTX"], "minBaseTier": "High", "maxBaseTier": "Medium" }] """)]
    [InlineData("UISettings/RewardX3PresentationSettings", "bar", """ "bar": { "segments": [2, 1, 2] } """)]
    [InlineData("LevelSettings", "launcherSettings[0].baseCost",
        """ "launcherSettings": [{ "levelID": 1, "baseCost": -9, "powerIncrement": 6, "costMultiplier": 1 }] """)]
    [InlineData("Levels/Level_1", "goals.winDistanceMeters", """ "goals": { "winDistanceMeters": -500 } """)]
    [InlineData("Parameters", "parameters[0]", """ "parameters": [{ "name": "A", "type": "Int", "saved": "Never", "default": "many" }] """)]
    [InlineData("Parameters", "parameters[0]", """ "parameters": [{ "name": "A", "type": "SceneType", "saved": "Never", "default": "Moon" }] """)]
    [InlineData("Air/Gale", "layers[0]", """ "layers": [{ "colors": [] }] """)]
    [InlineData("Air/Gale", "layers[0].count", """ "layers": [{ "count": -5 }] """)]
    [InlineData("Haptic/HapticCatalog", "patterns.heavy.pulses", """ "patterns": { "heavy": { "strength": 1, "seconds": 0.1, "pulses": 0 } } """)]
    public void A_value_that_makes_no_sense_is_told_with_file_line_and_field(string file, string field, string slip)
    {
        using var folder = new TestFolder();
        folder.Write($"settings/{file}.json", $"{{\n{slip} }}");

        // Slips are collected here, not thrown. Single then makes sure that one mistake gives one
        // message, without others that follow from it.
        var slips = new SettingsStore(new ContentIndex(folder)).FindSlips(new ContentIndex(folder).Files, typeof(CourseData).Assembly);

        Assert.StartsWith($"settings/{file}.json(2) at '{field}': ", Assert.Single(slips).Value.Message);
    }

    private static void ExpectLine(string page, string name, Type record)
    {
        // The documentation lies beside the content folder.
        var docs = Path.Combine(Path.GetDirectoryName(ContentIndex.FindFolder())!, "docs");
        // Exactly one line may have the name in a cell of its own and a link into the sources; a
        // second one fails like a missing one.
        var line = Assert.Single(File.ReadLines(Path.Combine(docs, page)), line => line.Contains($"| `{name}` |") && line.Contains("](../src"));
        // Follows the first link of the line, relative to the docs folder: "[A](../src/A.cs)"
        // gives "../src/A.cs". The \b keeps a record from matching one whose name only begins the
        // same.
        Assert.Matches($@"record (struct )?{record.Name}\b", File.ReadAllText(Path.Combine(docs, line.Split("](")[1].Split(')')[0])));
    }
}
