using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.World;

/// <summary>What the boosts that are for sale are worth on a shipped level.</summary>
public sealed class BoostedRunTests : IDisposable
{
    private readonly IntParameter booster = new();
    private readonly TestCourse course;
    private readonly WhirlixStatsSO stats;
    private float aim;

    public BoostedRunTests()
    {
        course = TestCourse.WithShippedBalance(new PlayerBoostProvider(LevelSettingsSO.Load(TestCourse.Settings), booster));
        stats = course.Enter(4);
        var road = course.World.FindFirst<LevelCourse>()!.Land.Line;
        course.Steer(_ => course.StickAlong(road, aim));
        course.Step(5);
    }

    public void Dispose() => course.Dispose();

    [Fact]
    public void The_first_boost_is_felt_and_better_ones_carry_farther()
    {
        float[] distances = [.. new[] { 0, 1, 4, 7, 10 }.Select(TypicalDistance)];

        Assert.InRange(distances[1], distances[0] * 1.15f, distances[0] * 1.5f);
        Assert.All(distances.Skip(1).Zip(distances.Skip(2)), static pair => Assert.True(pair.Second > pair.First * 1.05f, $"{pair}"));
    }

    [Fact]
    public void A_boosted_run_repeats_to_the_last_bit()
    {
        using var again = new BoostedRunTests();

        Assert.Equal(Run(10, 0), again.Run(10, 0));
    }

    private float TypicalDistance(int boosterLevel) =>
        new[] { -0.7f, 0, 0.7f }.Select(side => Run(boosterLevel, side)).Order().ElementAt(1);

    /// <summary>Of somebody who boosts once the launch has lost half its speed.</summary>
    private float Run(int boosterLevel, float side)
    {
        // Another course may have brought its own.
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        (booster.Value, aim) = (boosterLevel, side);
        course.Whirlix.Configure(stats, 1, 1);
        course.Relaunch(course.Whirlix.GetLaunchPowerBreakdown().Total).StepUntil(() => course.Whirlix.DistanceSinceLaunch > 10);
        course.StepUntil(() => course.Whirlix.GetPlanarSpeedKmh() < course.Whirlix.TopSpeedKmh / 2);
        Assert.Equal(boosterLevel > 0, course.Whirlix.Boost.TryStartBoost());
        return course.RunToEnd();
    }
}
