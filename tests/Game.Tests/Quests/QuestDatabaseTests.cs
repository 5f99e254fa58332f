using Boosters;
using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Game.Core;
using Game.Tests.Economy;
using Game.Tests.Whirlix;
using QuarletSDK.ParameterSystem;
using QuestSystem;

namespace Game.Tests.Quests;

public sealed class QuestDatabaseTests
{
    private static readonly SpinnerQuestDatabaseSO Database = TestCourse.Settings.Get<SpinnerQuestDatabaseSO>();

    [Fact]
    public void Every_kind_of_progress_has_one_quest_that_players_can_read_and_do_again()
    {
        var content = new ContentIndex(ContentIndex.FindFolder());
        var texts = new Texts(content, new PreferenceStore(), "en");
        var types = Database.GetDailyQuests().Select(static quest => quest.ProgressType).Order();
        Assert.Equal(Enum.GetValues<ProgressType>().Except([ProgressType.None]), types);
        Assert.Distinct(Database.GetDailyQuests().Select(static quest => quest.QuestID));
        Assert.All(Database.GetDailyQuests(), quest =>
        {
            Assert.True(quest.TargetValue > 0);
            // What was done counts on, so a target that hardly grew would pay again and again.
            Assert.True(quest.Multiplier is 0 or >= 1.5);
            Assert.True(quest.IsPaidFromChest || quest.RewardAmount > 0);
            Assert.True(content.Find($"icons/{quest.Icon}.png") is not null || content.Find($"icons/{quest.Icon}.svg") is not null, quest.Icon);
            Assert.NotNull(texts.Find($"Quest/{quest.ProgressType}"));
        });
        // Nobody can come twice on a day.
        Assert.Equal(0, Database.GetDailyQuests().Single(static quest => quest.ProgressType == ProgressType.DailyLogin).Multiplier);
    }

    [Fact]
    public void Who_has_all_upgrades_and_watches_no_adverts_still_gets_a_whole_day()
    {
        SaveStore.Use(new PreferenceStore());
        using var progress = new SpinnerQuestProgressService(Database, new IntParameter());
        var chances = new QuestChances(Database, new TimedBoostsSO(), static _ => 0, new TestBoost(), progress);

        var quests = Database.GetDailyQuests();
        Assert.All(quests.Where(static quest => quest.QuestType == QuestType.Perma), quest => Assert.True(chances.CanBeDone(quest)));
        Assert.True(quests.Count(chances.CanBeDone) > Database.GetDailySettings().QuestNumber);
    }

    /// <summary>Its own words where the texts have some, and those of its kind otherwise.</summary>
    [Theory]
    [InlineData("", 5, "Quest/Chest")]
    [InlineData("", 7, "Quest/Group0_Level0_Id7")]
    [InlineData("Quest/All", 7, "Quest/All")]
    public void A_quest_has_the_title_that_fits_it_best(string title, int id, string expected)
    {
        using var folder = new TestFolder();
        folder.Write("text/en.json", """{ "Quest": { "Group0_Level0_Id7": "Open <7> chests", "Chest": "Open chests" } }""");
        var texts = new Texts(new ContentIndex(folder), new PreferenceStore(), "en");

        Assert.Equal(expected, new SpinnerQuestData { QuestID = id, ProgressType = ProgressType.Chest, Title = title }.FindTitle(texts));
    }

    [Theory]
    [InlineData("Collect <10> coins", "Red", "Collect <color=#FF0000FF>10<color=#000080FF> coins", 0)]
    [InlineData("<1> of <2>", "Red, Blue", "<color=#FF0000FF>1<color=#000080FF> of <color=#000000FF>2<color=#000080FF>", 0)]
    [InlineData("<1> of <2>", "Red", "<color=#FF0000FF>1<color=#000080FF> of 2<color=#000080FF>", 1)]
    [InlineData("<1> coin", "", "1<color=#000080FF> coin", 0)]
    [InlineData("Open chests", "", "Open chests", 0)]
    public void Words_of_a_title_have_the_colours_that_the_quest_names(string title, string colors, string expected, int faults)
    {
        using var log = new LogLines("placeholders");
        var mapping = new SpinnerQuestVisualMappingSO
        {
            ColorMapping = new Dictionary<string, Color> { ["Red"] = new Color(1, 0, 0), ["Black"] = Color.FromHex("000080") },
        };

        Assert.Equal(expected, mapping.FormatColoredHeader(title, colors));
        Assert.Equal(faults, log.All.Count);
    }
}
