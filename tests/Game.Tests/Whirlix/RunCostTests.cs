using System.Numerics;

namespace Game.Tests.Whirlix;

public sealed class RunCostTests
{
    [Fact]
    public void Steps_of_a_run_allocate_nothing()
    {
        using var course = new TestCourse().Hills();
        course.Steer(static seconds => new Vector2(MathF.Sin(seconds), 1));

        // The first run makes the pools as large as this course needs them.
        course.Launch().RunToEnd();
        course.Relaunch().Step(2);

        Assert.Equal(0, Garbage.Of(() => course.Step(200), check: () => Assert.True(course.Whirlix.IsSpinning)));
    }

    /// <summary>On a free machine it is more than 100 times as fast, as <c>scripts/random-runs</c> tells. This holds on busy ones too.</summary>
    [Fact]
    public void A_run_is_simulated_many_times_faster_than_it_lasts()
    {
        var best = 0d;
        for (var i = 0; i < 5; i++)
        {
            using var course = new TestCourse().Hills().Launch();
            var before = System.Environment.CpuUsage.TotalTime;
            course.RunToEnd();
            best = Math.Max(best, course.Seconds / (System.Environment.CpuUsage.TotalTime - before).TotalSeconds);
        }

        Assert.InRange(best, 10, double.MaxValue);
    }
}
