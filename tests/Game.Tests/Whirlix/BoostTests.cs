/*
 * Checks when a boost may start, how much speed it gives, how long it holds and what ends it. The
 * tests build a course, launch, step the physics and compare the velocity, height or remaining
 * fraction before and after. Most of the numbers rest on OneBoost, which adds 10 to the speed and
 * is used up after 100 steps; two tests run on the shipped balance instead. A boost is refused
 * before the launch, so launching comes first throughout.
 */
using System.Numerics;
using Engine.Physics;
using Game.World;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Whirlix;

public sealed class BoostTests
{
    /// <summary>
    /// Serves the tests that need a boost and no special friction; those on rough ground build
    /// their own services with Sandpaper.
    /// </summary>
    private static readonly WhirlixServices Services = new() { Boosts = new OneBoost() };

    [Fact]
    public void A_boost_adds_its_speed_along_the_course_and_ends_with_it()
    {
        using var course = new TestCourse(services: Services).Flat();
        var activations = 0;
        course.Whirlix.Boost.BoostActivated += () => activations++;
        Assert.False(course.Whirlix.Boost.TryStartBoost());

        // Launching at 45 degrees to the course tells the two directions apart: the boost has to
        // add its 10 to Z and leave X as it was.
        var aside = Vector3.Normalize(new Vector3(1, 0, 1));
        course.Launch(60, aside).Step(10);
        var before = course.Body.Velocity;

        Assert.True(course.Whirlix.Boost.CanStartBoost);
        Assert.True(course.Whirlix.Boost.TryStartBoost());
        Assert.Equal(10, course.Body.Velocity.Z - before.Z, 2);
        Assert.Equal(before.X, course.Body.Velocity.X, 0.1f);
        // A second start while the first boost runs is refused, and must not raise BoostActivated
        // either, which is why the count at the end is 1.
        Assert.False(course.Whirlix.Boost.TryStartBoost());

        // 50 of 100 steps leave a fraction of 0.5. The 51 that follow go one step past the end, so
        // rounding can't leave a remainder.
        course.Step(50);
        Assert.Equal(0.5f, course.Whirlix.Boost.BoostRemainingFraction, 0.02f);
        course.Step(51);
        Assert.Equal(0, course.Whirlix.Boost.BoostRemainingFraction);
        Assert.False(course.Whirlix.Boost.CanStartBoost);
        Assert.Equal(1, activations);
    }

    /// <summary>
    /// Both cases lose speed to the same friction over 50 steps, well within the boost. Undisturbed
    /// it may cost 2 to 5, after a hit 12 to 30, so the ranges can't overlap.
    /// </summary>
    [Theory]
    [InlineData(false, 2, 5)]
    [InlineData(true, 12, 30)]
    public void Rough_ground_hardly_brakes_a_boost_until_it_hits_something(bool hits, float least, float most)
    {
        using var course = new TestCourse(services: new WhirlixServices { Boosts = new OneBoost(), Friction = new Sandpaper() }).Flat();
        course.Launch().Step(10);
        course.Whirlix.Boost.TryStartBoost();
        // The box stands 3 ahead and weighs only 0.01, so the hit itself should take little speed
        // and the greater loss comes from the friction that is felt again.
        if (hits)
            course.Box(new Vector3(0, 0.5f, course.Body.Position.Z + 3), Vector3.One * 0.5f).Object.Add(new RigidBody { Mass = 0.01f });

        var before = course.Body.Velocity.Z;
        course.Step(50);

        Assert.InRange(before - course.Body.Velocity.Z, least, most);
    }

    [Fact]
    public void Whoever_has_hardly_any_speed_left_keeps_all_of_the_boost()
    {
        using var course = new TestCourse(services: new WhirlixServices { Boosts = new OneBoost(), Friction = new Sandpaper() }).Flat();
        course.Launch();
        // Waits for a remaining speed between 0 and 3. With the 10 of the boost that makes at most
        // 13, the upper limit below; the lower one of 9.5 allows for a small loss in 80 steps.
        course.StepUntil(() => course.Body.Velocity.Z is > 0 and < 3);
        course.Whirlix.Boost.TryStartBoost();
        course.Step(80);

        Assert.InRange(course.Body.Velocity.Z, 9.5f, 13);
    }

    [Fact]
    public void The_weakest_boost_holds_its_speed_in_snow()
    {
        var weakest = new PlayerBoostProvider(LevelSettingsSO.Load(TestCourse.Settings), new IntParameter { Value = 1 });
        using var course = TestCourse.WithShippedBalance(weakest);
        course.Enter(2);
        course.Launch().Step();
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        (course.Body.Position, course.Body.Velocity) = (land.PoseAt(60, -9).Position, Vector3.Zero);
        // The body was just set down elsewhere without speed. These steps let it settle on the new
        // ground before it gets its speed and the boost.
        course.Step(5);
        course.Body.Velocity = Vector3.UnitZ * Speed.ToMps(50);
        course.Whirlix.Boost.TryStartBoost();
        // Read after the start, so it already holds the speed that the boost added. The test
        // compares the beginning of the boost with its end, not with the time before it.
        var before = course.Whirlix.GetPlanarSpeedKmh();
        // Stops shortly before the boost runs out, as the speed is to be judged while it still
        // works.
        course.StepUntil(() => course.Whirlix.Boost.BoostRemainingFraction < 0.05f);

        Assert.Equal(WhirlixSurfaceType.Snow, course.Whirlix.CurrentSurfaceType);
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), before - 5, before + 5);
    }

    [Fact]
    public void A_boost_carries_no_large_whirlix_up_a_cliff()
    {
        using var course = TestCourse.WithShippedBalance(new OneBoost());
        var stats = course.Enter(8);
        course.Step(5);
        course.Whirlix.Configure(stats, 10, 10);
        course.Relaunch().Step();
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        course.Body.Position = land.PoseAt(139, 122).Position + Vector3.UnitY;
        course.Body.Velocity = new Vector3(30, 10, 5);
        course.Whirlix.Boost.TryStartBoost();
        // The body gets an upward speed of 10 by hand, so some rise is expected. Over 50 steps it
        // may reach 5 but must not end below its start.
        var before = course.Body.Position.Y;
        course.Step(50);

        Assert.InRange(course.Body.Position.Y - before, 0, 5);
    }

    [Fact]
    public void On_a_cliff_the_boost_waits_until_it_can_be_used()
    {
        // The ground rises as (x - 20)² / 20, so its slope is (x - 20) / 10. The limit of 0.8 for
        // the normal's Y is reached at a slope of 0.75, at x = 27.5; the wait for 0.75 ends
        // further up, near x = 28.8, clearly beyond the limit.
        using var course = new TestCourse(services: Services, handling: new WhirlixHandlingSO { PlayerBoostMinGroundNormalDot = 0.8f })
            .Terrain(static (x, _) => MathF.Pow(MathF.Max(0, x - 20), 2) / 20);
        course.Launch(direction: Vector3.UnitX).StepUntil(() => course.Whirlix.GetSupportNormal().Y < 0.75f);
        Assert.Equal((false, false), (course.Whirlix.Boost.CanStartBoost, course.Whirlix.Boost.TryStartBoost()));

        // The refused attempt must not have used up the boost: as soon as the ground allows it,
        // the same boost starts.
        course.StepUntil(() => course.Whirlix.Boost.CanStartBoost);
        Assert.True(course.Whirlix.Boost.TryStartBoost());
    }

    [Theory]
    [InlineData(WhirlixPhase.Stopped, 0, false)]
    [InlineData(WhirlixPhase.Win, 1.2f, false)] // it is to come to rest
    [InlineData(WhirlixPhase.Win, 0, true)]
    public void A_boost_ends_with_its_run_unless_a_won_whirlix_rolls_on_as_it_likes(WhirlixPhase end, float wonDrag, bool goesOn)
    {
        using var course = new TestCourse(
            new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = end == WhirlixPhase.Win ? 20 : 0 } },
            Services,
            new WhirlixHandlingSO { WonDragPerSecond = wonDrag }).Flat();
        course.Launch().Step(10);
        course.Whirlix.Boost.TryStartBoost();

        if (end == WhirlixPhase.Win)
            course.StepUntil(() => !course.Whirlix.IsSpinning);
        else
            course.Whirlix.FailInZone(course.Body.Position, Vector3.UnitZ, new RunFail(null, CoastThrough: false, CoastDragBonus: 0));

        // ViewKick has to go together with the boost: present while it goes on, null once it has
        // ended.
        Assert.Equal((end, goesOn, goesOn), (course.Whirlix.Phase, course.Whirlix.Boost.IsBoostActive, course.Whirlix.Boost.ViewKick is not null));
    }

    /// <summary>
    /// Gives the same high friction of 2 for all levels and surfaces, so the ground's type plays no
    /// part.
    /// </summary>
    private sealed class Sandpaper : IWhirlixTerrainDynamicFrictionResolver
    {
        public TerrainFriction Resolve(int whirlixLevel, WhirlixSurfaceType type) => new(2, 1);
    }
}
