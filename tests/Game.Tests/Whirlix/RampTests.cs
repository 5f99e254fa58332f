/*
 * Sends a whirlix at ramps of several kinds and checks the speed, the flight, the counted jumps
 * and the solidity of the sides. Approach starts most rides: it launches if needed, then sets the
 * body three metres before the foot at a given speed. Tests that need another start overwrite
 * position or velocity after it, never before. Flight.IsOn marks a jump that counts as one and
 * Ramps.IsHolding the guided way up, and the tests step until one of these changes. Those that
 * count jumps listen to a static event and must let go of it again.
 */
using System.Numerics;
using Engine.Effects;
using Environment.Props;
using Game.Core;
using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>The ramps that stand on courses.</summary>
public sealed class RampTests
{
    /// <summary>
    /// The Z of the ramps put on the road, from which the start places are measured.
    /// </summary>
    private const float Foot = 20;

    [Fact]
    public void A_ramp_pays_also_for_a_beginner()
    {
        var without = Distance(null);
        var with = Distance(RampKind.Short);

        Assert.InRange(with, without + 20, without + 60);

        static float Distance(RampKind? kind)
        {
            using var course = TestCourse.WithShippedBalance().Flat();
            if (kind is not null)
                course.Put(new Ramp { Z = Foot, Kind = kind.Value });

            // The balance of the level has to be set before Approach, which launches the run.
            course.Whirlix.Configure(TestCourse.Settings.Get<WhirlixStatsSO>("Levels/Level_1"), 1, 1);
            Approach(course, 60);
            return course.RunToEnd();
        }
    }

    [Theory]
    [InlineData(RampKind.Short, 155, 0.02f)]
    [InlineData(RampKind.Short, 100, 0.8f)]
    [InlineData(RampKind.Short, 160, 0.5f)]
    [InlineData(RampKind.Long, 145, 0.5f)]
    [InlineData(RampKind.Long, 175, 1.2f)]
    [InlineData(RampKind.Stunt, 160, 0.5f)]
    public void A_ramp_costs_no_speed_wherever_a_physics_step_or_a_hop_ends_on_it(RampKind kind, float speedKmh, float height)
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        course.Put(new Ramp { Z = Foot, Kind = kind });
        // Behind the lip gravity takes a little before the jump counts.
        var least = speedKmh + (course.Whirlix.Handling.RampPlanarSpeedBoostKmh * 0.75f);
        // Eight starts, each shifted back by an eighth of the way of one step, let the steps end
        // at different places on the ramp. At 155 km/h a step of 0.02 s covers about 0.86 m, so
        // they lie about 0.11 m apart. An eighth is exact in binary, so the count of rounds is
        // too.
        for (var part = 0f; part < 1; part += 0.125f)
        {
            course.Relaunch();
            Approach(course, speedKmh);
            // The shift is taken from the velocity that Approach has just set, so this must follow
            // it and come before the velocity is changed.
            course.Body.Position = new Vector3(0, height, Foot - 5 - (course.Body.Velocity.Z * Clock.FixedDelta * part));
            course.Body.Velocity -= Vector3.UnitY * 3;
            course.StepUntil(() => course.Whirlix.Flight.IsOn);
            // The full length counts, as the ramp turns part of the forward speed upwards.
            Assert.InRange(Speed.ToKmh(course.Body.Velocity.Length()), least, speedKmh + 20);
        }
    }

    [Fact]
    public void A_jump_is_shown_and_counts_once_a_run_and_widens_the_view()
    {
        var jumps = 0;
        void Count() => jumps++;
        // The event is static and outlives the course, so the handler is removed in the finally
        // block even when an assert fails.
        GameEvents.RampJumped += Count;
        try
        {
            using var course = new TestCourse().Flat();
            var ramp = course.Put(new Ramp { Z = Foot, Kind = RampKind.Stunt });
            var stars = ramp.Transform.Find("Stars")!.Object.Require<ParticleSystem>();
            for (var run = 1; run <= 2; run++)
            {
                course.Relaunch();
                for (var ride = 0; ride < 2; ride++)
                {
                    Approach(course, 90);
                    course.StepUntil(() => course.Whirlix.Flight.IsOn);
                    // The second ride of a run flies again but adds no jump, so the count equals
                    // the number of the run.
                    Assert.Equal(run, jumps);
                    // The stars are looked for one step after the flight begins.
                    course.Step();
                    // 24 stars belong to the counted jump. The second ride shows none, while the
                    // wider view below comes with both.
                    Assert.Equal(ride == 0 ? 24 : 0, stars.Count);
                    Assert.Equal(course.Whirlix.Handling.RampFovKickBonusDegrees, course.Whirlix.Ramps.ViewKick?.Degrees);
                    course.StepUntil(() => !course.Whirlix.Flight.IsOn);
                    Assert.Null(course.Whirlix.Ramps.ViewKick);
                }
            }
        }
        finally
        {
            GameEvents.RampJumped -= Count;
        }
    }

    [Theory]
    [InlineData(RampKind.Short, 60, 0, 1.9f)]
    [InlineData(RampKind.Short, 90, 10, -1.6f)]
    [InlineData(RampKind.Short, 90, 25, -2)]
    [InlineData(RampKind.Short, 150, 45, 0)]
    [InlineData(RampKind.Long, 60, 10, -2)]
    [InlineData(RampKind.Long, 90, 25, -1)]
    [InlineData(RampKind.Long, 150, 45, 0)]
    [InlineData(RampKind.Stunt, 60, 0, 2.3f)]
    [InlineData(RampKind.Stunt, 90, 25, 0)]
    [InlineData(RampKind.Stunt, 150, 45, -2)]
    [InlineData(RampKind.Short, 100, 65, 0)]
    [InlineData(RampKind.Long, 60, 65, -1)]
    [InlineData(RampKind.Stunt, 100, 65, 0)]
    public void The_side_of_a_ramp_neither_catches_nor_breaks_a_whirlix(RampKind kind, float speedKmh, float askewDegrees, float u)
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        course.Put(new Ramp { Z = Foot, Kind = kind });
        course.Launch().Step();
        var way = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, askewDegrees, 0));
        // The start lies 9 m back from a point 4 m behind the foot, so each case heads for that
        // point. At 65 degrees and u = 0 that is x = -8.2 and z = 20.2, almost straight from the
        // side.
        course.Body.Position = new Vector3(u, 0.02f, Foot + 4) - (way * 9);
        course.Body.Velocity = way * Speed.ToMps(speedKmh);
        course.Step(50);

        Assert.False(course.Whirlix.IsDisassembled);
        // A brush with the side may cost up to 35 percent of the speed, but no more.
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), speedKmh * 0.65f, speedKmh + 20);
        Assert.True(course.Body.Position.Z > Foot + 4);
    }

    [Fact]
    public void A_ramp_leads_the_whirlix_straight_to_its_lip_and_one_steers_again_in_the_flight()
    {
        using var course = new TestCourse().Flat();
        course.Put(new Ramp { Z = Foot, Kind = RampKind.Stunt });
        var stick = Vector2.Zero;
        course.Steer(_ => stick);
        Approach(course, 60);
        // The stick is pushed only once the ramp has hold of it, or it would steer on the road
        // before.
        course.StepUntil(() => course.Whirlix.Ramps.IsHolding);
        stick = Vector2.UnitX;

        course.StepUntil(() => course.Whirlix.Flight.IsOn);
        // A full push to the side on the ramp leaves almost no sideways speed at the lip.
        Assert.Equal(0, course.Body.Velocity.X, 0.1f);

        course.Step(20);
        Assert.True(course.Body.Velocity.X > 1);
    }

    [Fact]
    public void A_ramp_for_fast_ones_lets_others_fall_off_its_end_until_they_get_fast()
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        course.Put(new Ramp { Z = Foot, Kind = RampKind.Stunt, MinPlanarSpeedKmh = 80 });
        Approach(course, 70);
        // At 70 km/h, below the 80 asked for, it still drives up and drops off the end, 2 to 4 m
        // high, but without a flight.
        Assert.InRange(course.HighestAbove(static _ => 0, metres: 40), 2, 4);
        Assert.False(course.Whirlix.Flight.IsOn);

        course.Relaunch();
        Approach(course, 70);
        course.StepUntil(() => course.Body.Position.Z > Foot + 2);
        Assert.False(course.Whirlix.Ramps.IsHolding);
        // 70 * 1.5 = 105 km/h, above the limit while already on the ramp, so the ramp must take
        // hold late. No assert follows, as the wait for the flight is the check.
        course.Body.Velocity *= 1.5f;
        course.StepUntil(() => course.Whirlix.Flight.IsOn);
    }

    [Fact]
    public void A_ramp_that_is_no_one_shot_gives_its_speed_and_counts_each_time_that_one_comes_back_to_it()
    {
        var jumps = 0;
        void Count() => jumps++;
        GameEvents.RampJumped += Count;
        try
        {
            using var course = new TestCourse().Flat();
            course.Put(new Ramp { Z = Foot, Kind = RampKind.Long, OneShotPerRun = false });
            // There is no Relaunch between the rides, so all three belong to one run.
            for (var ride = 1; ride <= 3; ride++)
            {
                Approach(course, 90);
                course.StepUntil(() => course.Whirlix.Flight.IsOn);
                Assert.Equal(ride, jumps);
                // Approach sets 90 km/h anew for each ride, so the gain does not add up from one
                // to the next.
                Assert.InRange(Speed.ToKmh(course.Body.Velocity.Length()), 91, 96);
                course.StepUntil(() => !course.Whirlix.Flight.IsOn);
            }
        }
        finally
        {
            GameEvents.RampJumped -= Count;
        }
    }

    [Theory]
    [InlineData(true, 125, 160)]
    [InlineData(false, 60, 110)]
    public void A_ramp_may_leave_the_top_speed_of_the_level_as_it_is(bool mayExceed, float least, float most)
    {
        var slow = new WhirlixStatsSO
        {
            SpinnerCurves = new() { MaxSpeedKmh = new(100, 100), MaxSpeedCapDecelerationMps2 = new(30, 30), LinearDampingBonus = new(0, 0) },
        };
        using var course = new TestCourse(slow).Flat();
        course.Put(new Ramp { Z = Foot, AllowExceedMaxSpeedCap = mayExceed });
        Approach(course, 150);
        course.StepUntil(() => course.Whirlix.Flight.IsOn);
        course.StepUntil(() => !course.Whirlix.Flight.IsOn);
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), least, most);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_ramp_of_a_rail_can_let_those_beside_it_pass(bool passes)
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        // Too slow to be taken along.
        var rail = new Rail { Z = 60, ToZ = 140, HasRamp = true, MinSpeedKmh = 200, SuppressRampPhysicsCollisions = passes };
        course.Put(rail.Things(new CourseLand(new CourseData())).First());
        course.Relaunch();
        Approach(course, 100);
        course.Body.Position = new Vector3(1.5f, 0.02f, 48);
        course.StepUntil(() => course.Body.Position.Z > 64);

        // One assert serves both cases: without walls x stays at 1.5 to the centimetre, with them
        // it has to be pushed away.
        Assert.Equal(passes, MathF.Abs(course.Body.Position.X - 1.5f) < 0.01f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(250)]
    public void Without_its_walls_a_ramp_carries_whoever_is_on_it_and_lets_others_pass_and_then_is_solid_again(float speedKmh)
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        var ramp = course.Put(new Ramp { Z = Foot, Kind = RampKind.Stunt, SuppressRampPhysicsCollisions = true });
        // The second lap begins after a ride that was broken off on the ramp, so it shows that
        // nothing of that state is left over.
        for (var lap = 0; lap < 2; lap++)
        {
            course.Relaunch();
            Approach(course, speedKmh);
            // At 2.4 m from the middle it is beside the way up: it must go straight on and stay on
            // the ground.
            course.Body.Position = new Vector3(2.4f, 0.02f, Foot - 9);
            course.StepUntil(() => course.Body.Position.Z > Foot + 13);
            Assert.Equal(2.4f, course.Body.Position.X, 0.01f);
            Assert.InRange(course.Body.Position.Y, -0.05f, 0.05f);

            // From the side there is no way through.
            course.Body.Position = new Vector3(6, 0.02f, Foot + 6);
            course.Body.Velocity = new Vector3(-Speed.ToMps(speedKmh), 0, 0);
            // In 25 steps even 60 km/h would cover 8.3 m, from x = 6 to -2.3, so staying above 2
            // means that the side held. At 250 km/h one step is about 1.4 m, which tries whether
            // it can slip through between two steps.
            course.Step(25);
            Assert.True(course.Body.Position.X > 2, $"It is at {course.Body.Position}.");

            course.Relaunch();
            Approach(course, speedKmh);
            // Half a metre nearer to the middle than before, it counts as on the ramp and is
            // carried.
            course.Body.Position = new Vector3(1.9f, 0.02f, Foot - 9);
            course.StepUntil(() => course.Whirlix.Ramps.IsHolding);
        }

        // A level may also go while somebody is on it.
        ramp.Destroy();
        course.Step(5);
    }

    /// <summary>
    /// Leaves a run under way as it is, so one run can have several rides. The height of 0.02 keeps
    /// the body just clear of the ground, and the velocity is level and along the road.
    /// </summary>
    private static void Approach(TestCourse course, float speedKmh)
    {
        if (!course.Whirlix.IsSpinning)
            course.Launch();

        course.Step();
        course.Body.Position = new Vector3(0, 0.02f, Foot - 3);
        course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(speedKmh));
    }
}
