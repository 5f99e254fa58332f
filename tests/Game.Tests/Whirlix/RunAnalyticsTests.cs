/*
 * Checks the events that runs send through BrenvicAPI. One test drives a DistanceMilestoneTracker
 * by hand and records event names with the level counter's value; the other plays a whole game and
 * reads a won run's levelId. Both hang handlers on static members, which is why Dispose resets
 * static state.
 */
using BrenvicV3;
using Engine.Platform;
using Game.Levels;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Whirlix;

public sealed class RunAnalyticsTests : IDisposable
{
    public void Dispose() => StaticState.Reset();

    [Theory]
    [InlineData(1, 0, 230, "Start1 Comp1 Start2 Comp2 Start3")]
    [InlineData(1, 150, 160, "Start2")]
    [InlineData(3, 290, 350, "Start3 Comp3")]
    [InlineData(4, 350, 350, "")]
    public void Each_stretch_of_100_metres_counts_once(int next, int best, int distance, string expected)
    {
        var (id, saved) = (new IntParameter(next), next);
        var stats = new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 350 } };
        var levels = new LevelSettingsSO { WhirlixStatsByLevelId = new Dictionary<int, WhirlixStatsSO> { [1] = stats } };
        var provider = new WhirlixStatsProvider(
            levels, new SpinnerFunnelService(levels, new IntParameter(1)), new UpgradeLevels(_ => new IntParameter(1)));
        var milestones = new DistanceMilestoneTracker(id, provider, () => saved = id.Value);
        BrenvicAPI.GetParametersForEvent = _ => new Dictionary<string, string>();
        var reported = new List<string>();
        // The counter's value is added at the moment of the event, so "Comp1 Start2" also proves
        // that the counter rises between the two reports.
        BrenvicAPI.OnEventTrack += (name, _) => reported.Add(name["milestone".Length..] + id.Value);

        milestones.OnRunStart(best);
        milestones.OnDistance(distance);
        // The same distance again must report nothing more.
        milestones.OnDistance(distance);

        Assert.Equal(expected, string.Join(' ', reported));
        // A best of 150 lifts the counter from 1 to 2 without a save; a completed stretch saves
        // it.
        Assert.Equal(expected.Contains("Comp") ? id.Value : next, saved);
    }

    [Fact]
    public void A_won_run_is_reported_for_the_level_where_it_was_won()
    {
        using var game = new TestScreens();
        var reported = new Dictionary<string, string>();
        BrenvicAPI.OnEventTrack += (name, values) => reported[name] = values["levelId"];

        game.Do(() => TestGame.Service<IRunEndRewardCoordinator>().CreditRewards(new RunResult { HasWon = true }));

        // The funnel already stands at level 2, yet the event must name level 1.
        Assert.Equal((2, "1"), (TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel(), reported["runComp"]));
    }
}
