using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Game.Core;
using Game.Tests.Economy;
using Game.Tests.Whirlix;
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
        Assert.Equal(Enum.GetValues<ProgressType>().Except([ProgressType.None]), Database.Quests.Select(static quest => quest.ProgressType).Order());
        Assert.Distinct(Database.Quests.Select(static quest => quest.QuestID));
        Assert.All(Database.Quests, quest =>
        {
            Assert.True(quest.TargetValue > 0);
            // What was done counts on, so a target that hardly grew would pay again and again.
            Assert.True(quest.Multiplier is 0 or >= 1.5);
            Assert.True(quest.IsPaidFromChest || quest.RewardAmount > 0);
            Assert.True(content.Find($"icons/{quest.Icon}.png") is not null || content.Find($"icons/{quest.Icon}.svg") is not null, quest.Icon);
            Assert.NotNull(texts.Find($"Quest/{quest.ProgressType}"));
        });
        // Nobody can come twice on a day.
        Assert.Equal(0, Database.Quests.Single(static quest => quest.ProgressType == ProgressType.DailyLogin).Multiplier);
    }

    [Fact]
    public void Who_has_all_upgrades_and_watches_no_adverts_still_gets_a_whole_day()
    {
        SaveStore.Use(new PreferenceStore());
        using var progress = new SpinnerQuestProgressService();
        var chances = new QuestChances(Database, static _ => 0, new TestBoost(), progress);

        Assert.All(Database.Quests.Where(static quest => quest.QuestType == QuestType.Perma), quest => Assert.True(chances.CanBeDone(quest)));
        Assert.True(Database.Quests.Count(chances.CanBeDone) > Database.Group.QuestNumber);
    }
}
