/*
 * Checks how AnalyticsContainer joins the map of events with the game's parameters: which values
 * an event carries, and how one is read or written by its analytics name. Most tests use the map
 * and parameters from the content folder, so a change to that content can fail them; the last one
 * builds a small map.
 */
using Engine.Content;
using QuarletSDK.ParameterSystem;
using Utilities;

namespace Game.Tests.Services;

public sealed class AnalyticsContainerTests
{
    private readonly SettingsStore settings = new(new ContentIndex(ContentIndex.FindFolder()));

    [Fact]
    public void Every_event_finds_all_that_it_carries()
    {
        var map = settings.Get<AnalyticsMap>();
        var container = new AnalyticsContainer(map, settings.Get<GameParameters>().Create());

        // Compares names and order, so a mapped parameter that the game lacks fails here.
        Assert.All(map.Events, carried => Assert.Equal(
            carried.Value.Select(static parameter => parameter.ToString()), container.GetParametersForEvent(carried.Key.ToString()).Keys));
    }

    [Fact]
    public void An_event_carries_the_values_of_its_moment()
    {
        var parameters = settings.Get<GameParameters>().Create();
        var container = new AnalyticsContainer(settings.Get<AnalyticsMap>(), parameters);

        parameters.Find(parameter => parameter.Name == "CurrentLevelID")!.SetFromString("3");

        Assert.Equal(new Dictionary<string, string> { ["levelId"] = "3", ["milestoneId"] = "1" }, container.GetParametersForEvent("milestoneComp"));
        // Event names mind case, and an unknown one gives an empty result instead of an exception.
        Assert.Empty(container.GetParametersForEvent("MilestoneComp"));
    }

    [Fact]
    public void Each_value_can_be_read_and_written_by_the_name_that_analytics_have_for_it()
    {
        var container = new AnalyticsContainer(settings.Get<AnalyticsMap>(), settings.Get<GameParameters>().Create());

        container.Set("levelId", "4");
        // Differs from levelId in case only, so it is ignored: levelId stays 4 and LevelId reads
        // as null.
        container.Set("LevelId", "5");

        Assert.Equal(("4", null, null), (container.Get("levelId"), container.Get("LevelId"), container.Get("bolt")));
        Assert.Equal("4", container.GetSnapshot()["levelId"]);
        // These four are in the enum but have no value in the game. Giving one a parameter means
        // changing this list.
        Assert.Equal(["bolt", "gem", "key", "ticket"], Enum.GetNames<AnalyticsParameterEnum>().Except(container.GetSnapshot().Keys).Order());
    }

    [Theory]
    [InlineData(new[] { AnalyticsParameterEnum.failtype, AnalyticsParameterEnum.meters, AnalyticsParameterEnum.failtype }, 0)]
    [InlineData(new[] { AnalyticsParameterEnum.failtype, AnalyticsParameterEnum.bolt, AnalyticsParameterEnum.meters }, 1)]
    public void What_is_listed_twice_is_carried_once_and_what_the_game_lacks_is_told_once(AnalyticsParameterEnum[] listed, int faults)
    {
        // Opened before the container is made, so a complaint counts whether it comes at creation
        // or at reading.
        using var log = new LogLines("'events.runComp' lists");
        var map = new AnalyticsMap
        {
            Events = new Dictionary<AnalyticsEventTypeEnum, IReadOnlyList<AnalyticsParameterEnum>> { [AnalyticsEventTypeEnum.runComp] = listed },
        };
        var container = new AnalyticsContainer(map, settings.Get<GameParameters>().Create());

        // Asked twice, since the missing bolt must be told once and not at each call.
        for (var i = 0; i < 2; i++)
            Assert.Equal(["failtype", "meters"], container.GetParametersForEvent("runComp").Keys);

        Assert.Equal(faults, log.All.Count);
    }
}
