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
    [Theory]
    [InlineData(ReachSpeed, 200, 137.2, false, "69/100")]
    [InlineData(ReachSpeed, 200, 199.9, false, "99/100")]
    [InlineData(ReachSpeed, 200, 200, false, "100/100")]
    [InlineData(ReachSpeed, 200, 199.9, true, "62/63")]
    [InlineData(ReachSpeed, 200, 210, true, "63/63")]
    [InlineData(DistanceTraveled, 1000, 999.9, true, "999/1000")]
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
