/*
 * Checks the text that QuestProgressFormat makes of a quest's progress, for speeds, distances and
 * money. The quest is built by hand around a bare progress service, and the value is passed in, so
 * no game has to run.
 */
using Engine.Content;
using Engine.Localization;
using Engine.Preferences;
using Game.Core;
using Game.Tests.Whirlix;
using QuarletSDK.ParameterSystem;
using QuestSystem;
using Scriptables;
using static QuestSystem.ProgressType;

namespace Game.Tests.Quests;

public sealed class QuestProgressFormatTests
{
    /// <summary>
    /// The first part is kept below the target until that is reached: 199.9 of 200 is shown at half
    /// size, 99.95, and would round to 100, yet reads 99/100, while 137.2 gives 68.6 and reads
    /// 69/100. What goes beyond the target is cut, as 210 reads 63/63 in miles.
    /// </summary>
    [Theory]
    [InlineData(ReachSpeed, 200, 137.2, false, "69/100")]
    [InlineData(ReachSpeed, 200, 199.9, false, "99/100")]
    [InlineData(ReachSpeed, 200, 200, false, "100/100")]
    [InlineData(ReachSpeed, 200, 199.9, true, "62/63")]
    [InlineData(ReachSpeed, 200, 210, true, "63/63")]
    [InlineData(DistanceTraveled, 1000, 999.9, true, "999/1000")]
    [InlineData(SpendMoney, 262_500_000, 17_325_000, false, "17.3M/263M")]
    [InlineData(SpendMoney, 262_500_000, 262_400_000, false, "262M/263M")]
    [InlineData(SpendMoney, 3500, 3499, false, "3.49K/3.5K")]
    [InlineData(SpendMoney, 3500, 3500, false, "3.5K/3.5K")]
    public void Progress_reads_like_its_target_only_when_that_is_reached(
        ProgressType type, double target, double value, bool inMiles, string expected)
    {
        var preferences = new PreferenceStore();
        SaveStore.Use(preferences);
        using var progress = new SpinnerQuestProgressService(new SpinnerQuestDatabaseSO(), new IntParameter());
        var texts = new Texts(new ContentIndex(ContentIndex.FindFolder()), preferences, "en");
        var speed = new SpeedUnit(new BoolParameter { Value = inMiles }, TestCourse.Settings.Get<GameSetttingsSO>(), texts);
        var quest = new Quest(new SpinnerQuestData { ProgressType = type, TargetValue = target }, wave: 0, progress);

        Assert.Equal(expected, new QuestProgressFormat(speed).DisplayText(quest, value));
    }
}
