/*
 * Puts a top at chosen places of the test level and compares the metres it is credited with to its
 * real way and to the stored result. Throw loads the level and sets place and speed, so it comes
 * first; ReadUntil then steps the run and returns the last reading. Distances along Z can be
 * compared with these readings to about a metre.
 */
using System.Numerics;
using Engine.Content;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>The metres that players read during a run and after it, on the test level.</summary>
public sealed class RunReachTests : IDisposable
{
    /// <summary>Its rims; planks lead over it on the left.</summary>
    private const float Edge = 2300;
    private const float FarEdge = 2312;
    private const float Planks = -2.8f;

    /// <summary>
    /// xUnit creates the class anew for each test case, so no case inherits a course from another.
    /// </summary>
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(0, 30, Edge)]
    [InlineData(0, 70, Edge)]
    // Off the planks, half way over.
    [InlineData(Planks, 50, Edge + 6)]
    public void A_fall_into_a_chasm_takes_no_metre_away_and_gives_none(float u, float speedKmh, float counted)
    {
        Throw(new Vector3(u, 0.05f, Edge - 6), speedKmh);
        var read = ReadUntil(() => !course.Whirlix.IsSpinning, () =>
        {
            // The row that starts on the planks is moved off them once it is 6 metres over the
            // chasm, so that it falls there. The others start beside the planks and need no help.
            if (u != 0 && course.Body.Position.Z > counted)
                course.Body.Position = course.Body.Position with { X = 0 };
        });

        Assert.NotNull(LastRunResult.Current.Fail);
        // The body must get clearly beyond the counted place, or the next check would hold without
        // any metre being held back.
        Assert.True(course.Body.Position.Z > counted + 1);
        Assert.InRange(read, counted - 1, counted + 1);
        Assert.Equal(read, LastRunResult.Current.Distance);
    }

    [Fact]
    public void Who_flies_over_a_chasm_reads_its_rim_until_he_lands()
    {
        Throw(new Vector3(0, 0.3f, Edge - 4), 250, upwards: 2);
        // At 250 km/h a step of 0.02 seconds covers 1.39 metres, so the last reading before the
        // rim may fall short of it by that much.
        Assert.InRange(ReadUntil(() => course.Body.Position.Z > FarEdge - 1), Edge - 1.5f, Edge);

        // Once he has landed, the width of the chasm is counted after all.
        ReadUntil(() => course.Body.Position.Z > FarEdge + 2);
        Assert.Equal(course.Whirlix.DistanceSinceLaunch, course.Whirlix.CountedDistance, 1f);
    }

    [Fact]
    public void On_planks_over_a_chasm_each_metre_counts()
    {
        Throw(new Vector3(Planks, 0.05f, Edge - 6), 50);
        while (course.Body.Position.Z < FarEdge)
        {
            course.Step();
            Assert.Equal(course.Whirlix.DistanceSinceLaunch, course.Whirlix.CountedDistance, 0.5f);
        }
    }

    [Fact]
    public void A_rail_that_turns_back_leaves_the_metres_as_they_are()
    {
        Throw(new Vector3(1, 0.05f, 2353), 90);
        course.StepUntil(() => course.Whirlix.IsOnRail);
        var most = 0f;
        // The step callback runs before the condition, so the farthest point is up to date when
        // the body is found 20 metres behind it and moving back.
        var read = ReadUntil(
            () => course.Body.Velocity.Z < 0 && course.Body.Position.Z < most - 20, () => most = MathF.Max(most, course.Whirlix.DistanceSinceLaunch));
        Assert.Equal(most, read, 1f);

        // This ends the run while the body is far behind its best; the result must keep the
        // reading.
        course.Whirlix.Disassemble();
        Assert.Equal(read, LastRunResult.Current.Distance);
    }

    [Fact]
    public void A_lake_swallows_no_metre()
    {
        Throw(new Vector3(14, 3, 925), 60);
        var read = ReadUntil(() => !course.Whirlix.IsSpinning);

        Assert.NotNull(LastRunResult.Current.Fail!.SurfaceHeight);
        // Unlike over a chasm, the metres count up to where the body went under.
        Assert.Equal(course.Body.Position.Z, read, 1f);
        Assert.Equal(read, LastRunResult.Current.Distance);
    }

    [Fact]
    public void Without_the_setting_the_place_of_the_whirlix_counts_and_after_a_fail_what_that_says()
    {
        using var folder = new TestFolder();
        using var other = new TestCourse(settings: new SettingsStore(new ContentIndex(folder))).Flat();
        other.Launch().Step(50);
        other.Body.Position = new Vector3(0, 0, 9);
        other.Step();
        Assert.Equal(other.Whirlix.DistanceSinceLaunch, other.Whirlix.CountedDistance);

        other.Whirlix.FailInZone(new Vector3(0, 0, 8), Vector3.UnitZ, new RunFail(null, CoastThrough: false, CoastDragBonus: 0));
        // The body is near 9, but the result takes the place handed to FailInZone.
        Assert.Equal(8, LastRunResult.Current.Distance);
    }

    /// <summary>What was read last. It never falls on the way there.</summary>
    private float ReadUntil(Func<bool> isReached, Action? eachStep = null)
    {
        var read = 0f;
        // The reading is taken before the callback may move the body, and the end is judged last.
        course.StepUntil(() =>
        {
            Assert.True(course.Whirlix.CountedDistance >= read);
            read = course.Whirlix.CountedDistance;
            eachStep?.Invoke();
            return isReached();
        });
        return read;
    }

    private void Throw(Vector3 place, float speedKmh, float upwards = 0)
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        course.World.FindFirst<SegmentStreamController>()!.Subject = course.Whirlix.Transform;
        course.Relaunch(power: 1);
        (course.Body.Position, course.Body.Velocity) = (place, Vector3.Zero);
        // The body first stands at the place for five steps. It is then put back there, since
        // those steps can move it, and gets its speed.
        course.Step(5);
        (course.Body.Position, course.Body.Velocity) = (place, new Vector3(0, upwards, Speed.ToMps(speedKmh)));
    }
}
