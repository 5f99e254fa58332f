/*
 * Checks that settings files written in older forms still load with their meaning kept. Each test
 * writes JSON into a temporary folder, reads it through the real SettingsStore by way of Read, and
 * compares the values that the getters give. The cases cover fields that moved, were renamed or
 * changed their form, and files in which old and new fields stand side by side.
 */
using Engine.Content;
using Game.Core;
using Kestrun.Whirlix;
using Managers.Ads;
using QuestSystem;
using Scriptables;

namespace Game.Tests.Levels;

public sealed class OlderFilesTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void A_level_file_of_earlier_versions_still_says_what_it_said()
    {
        // The old maximum speed of 180 replaces the curve's atMax of 100, while atMin stays 90
        // because no old minimum is given. The old testLevelCar arrives as TestLevelSpinner.
        var level = Read<WhirlixStatsSO>("Levels/Level_1", """
            {
              "winWorldPathDistanceMeters": 250, "maxUpgradeLevel": 7, "maxSpeedKmhMax": 180, "incomeMultiplierMin": 1.5, "testLevelCar": 4,
              "linearDampingBonusAtUpgrade0": 0.05, "maxSpeedCapDecelerationMps2Min": 9,
              "spinnerCurves": { "maxSpeedKmh": { "atMin": 90, "atMax": 100 } }
            }
            """);

        Assert.Equal((250, 7, 4), (level.GetWinDistanceMeters(), level.GetMaxUpgradeLevel(), level.EditorTestOverrides.TestLevelSpinner));
        Assert.Equal((90, 180), (level.GetMaxSpeedKmh(0), level.GetMaxSpeedKmh(7)));
        Assert.Equal((1.5f, 0.05f, 9), (level.GetIncomeMultiplier(0), level.GetLinearDampingBonus(0), level.GetMaxSpeedCapDecelerationMps2(0)));
    }

    [Fact]
    public void What_an_older_field_leaves_open_stands_in_its_new_place()
    {
        // An old field that holds 0 counts as left open, so 250 and 8 come from the goals.
        var level = Read<WhirlixStatsSO>("Levels/Level_1", """
            { "winZDistanceMeters": 0, "maxUpgradeLevel": 0, "goals": { "winDistanceMeters": 250, "maxUpgradeLevel": 8 } }
            """);
        // An old value does not win merely by being there: 10, 120, 2 and false give way to the
        // new 8, 90, 3 and true, yet the old 180 still beats the new 100.
        var defaults = Read<WhirlixStatsSO>("Levels/Level_2", """
            {
              "maxUpgradeLevel": 10, "maxSpeedKmhMin": 120, "maxSpeedKmhMax": 180, "incomeMultiplierMax": 2, "testLevelActive": false,
              "goals": { "maxUpgradeLevel": 8 }, "spinnerCurves": { "maxSpeedKmh": { "atMin": 90, "atMax": 100 } },
              "incomeMultiplier": { "atMax": 3 }, "editorTestOverrides": { "testLevelActive": true }
            }
            """);
        // An empty new list must not hide the quest in the old group.
        var quests = Read<SpinnerQuestDatabaseSO>("Quests", """
            { "questGroups": { "0": [{ "questID": 7, "targetValue": 1, "rewardAmount": 1 }] }, "quests": [] }
            """);

        Assert.Equal((250, 8), (level.GetWinDistanceMeters(), level.GetMaxUpgradeLevel()));
        Assert.Equal((8, 90, 180), (defaults.GetMaxUpgradeLevel(), defaults.GetMaxSpeedKmh(0), defaults.GetMaxSpeedKmh(8)));
        Assert.Equal((3, true), (defaults.GetIncomeMultiplier(8), defaults.EditorTestOverrides.TestLevelActive));
        Assert.Single(quests.GetDailyQuests());
    }

    [Fact]
    public void Renamed_fields_are_read_by_their_old_names()
    {
        // The getters tell where each old name ends up: testLevel as the launcher's test level,
        // LevelSettings_ECO_B as the launcher settings.
        var level = Read<WhirlixStatsSO>("Levels/Level_1", """{ "editorTestOverrides": { "testLevel": 3 } }""");
        var tables = Read<LevelSettingsSO>("LevelSettings", """
            { "LevelSettings_ECO_B": [{ "levelID": 1, "baseCost": 5, "powerIncrement": 1, "costMultiplier": 1 }] }
            """);
        var icons = Read<UISpriteMappingSO>("UISpriteMapping", """{ "purchaseItemSprite": { "money": "gift" } }""");
        var quests = Read<SpinnerQuestDatabaseSO>("Quests", """{ "groupCurrencyRewards": { "0": { "rewardAmount": 7 } } }""");

        Assert.Equal((3, 1), (level.EditorTestOverrides.TestLevelLauncher, tables.LauncherSettings.Count));
        Assert.Equal(7, quests.GetDailySettings().RewardAmount);
        Assert.Equal("gift", icons.GetRewardSprite(RewardType.Money));
    }

    [Fact]
    public void Lists_that_had_another_form_are_read_in_that_too()
    {
        // The same reward is read in two forms: as a single object under group, and as an entry
        // with key 0 under groupCurrencyRewards. Both must give 4 as the daily amount.
        const string reward = """{ "rewardType": "gold", "rewardAmount": 4 }""";

        // The older form maps variant names to seconds; it must come out as a list of entries,
        // here one with 75.
        var intervals = Read<AdIntervalCatalogSO>("Ads/AdIntervalCatalog", """{ "secondsByVariant": { "ADINTERVAL_A": 75 } }""");
        var quests = Read<SpinnerQuestDatabaseSO>(
            "Quests", $$"""{ "group": {{reward}}, "quests": [{ "questID": 7, "targetValue": 1, "rewardAmount": 1 }] }""");
        var groups = Read<SpinnerQuestDatabaseSO>("Quests", $$"""{ "groupCurrencyRewards": { "0": {{reward}} } }""");

        Assert.Equal([new VariantIntervalSettings("ADINTERVAL_A", 75)], intervals.Variants);
        Assert.Equal((7, 4), (Assert.Single(quests.GetDailyQuests()).QuestID, quests.GetDailySettings().RewardAmount));
        Assert.Equal(4, groups.GetDailySettings().RewardAmount);
    }

    /// <summary>
    /// Writes the text as the settings file for the key and makes a new store for it, so a test can
    /// read the same key twice with different text: each value is taken before the next file is
    /// written.
    /// </summary>
    private T Read<T>(string key, string text) where T : class, new() =>
        new SettingsStore(new ContentIndex(folder.Write($"settings/{key}.json", text))).Get<T>(key);
}
