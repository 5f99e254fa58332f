/*
 * Flies the whirlix off ramps, onto rails and over flat ground, and checks its flips, nods and
 * skips. FlyOff brings it to the first step in the air, and from there the tests wait for an angle
 * or a phase before they intervene. Flips turn the drawn parts relative to the body, so most
 * angles are taken from the drawn child and not from the physics. Other tests call the settings
 * and rules directly, without a flight. Course and stick are shared fields, but the test framework
 * makes a new instance for each case.
 */
using System.Numerics;
using Engine.Content;
using Engine.Motion;
using Environment;
using Environment.Props;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>What the whirlix does in the air, with the game's own settings.</summary>
public sealed class StuntTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance().Flat();
    /// <summary>
    /// Read anew whenever the steering asks, so a test can change it in mid-flight. It has an
    /// effect only after FlyOff was given a ramp kind, as that adds the stick.
    /// </summary>
    private Vector2 stick;

    /// <summary>Of a flip.</summary>
    public enum End
    {
        Held,
        Coasting,
        OnRail,
        Won,
    }

    /// <summary>
    /// The up direction of the drawn parts in the world, which includes the tilt of the body.
    /// TestCourse.Tilt is that of the body alone.
    /// </summary>
    private Vector3 DrawnUp => course.Whirlix.Transform.Find("UpgradeableParts")!.Up;

    private float DrawnTilt => Vectors.AngleBetween(DrawnUp, Vector3.UnitY);

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(0, 0, RampStuntTriggerType.FrontFlip)]
    [InlineData(0, -1, RampStuntTriggerType.FrontFlip)]
    [InlineData(0, 1, RampStuntTriggerType.BackFlip)]
    [InlineData(-1, 0.4f, RampStuntTriggerType.LeftSideFlip)]
    [InlineData(1, 0.4f, RampStuntTriggerType.RightSideFlip)]
    public void The_stick_chooses_the_flip_which_turns_right_over_and_ends_upright(float x, float y, RampStuntTriggerType flip)
    {
        FlyOff(RampKind.Stunt, 95);
        stick = new Vector2(x, y);
        course.StepUntil(() => DrawnTilt > 45);
        // Taken at 45 degrees, while the lean still shows the direction of the flip. Near 180
        // degrees all flips look alike.
        var leaning = DrawnUp;
        stick = Vector2.Zero;
        // Passing 150 degrees first proves that it really turned over, since a small wobble would
        // also end upright.
        course.StepUntil(() => DrawnTilt > 150);
        course.StepUntil(() => course.Whirlix.Stunt.Phase == RampStuntPhase.Swaying);

        Assert.Equal(flip, course.Whirlix.Stunt.Flip);
        Assert.Equal(flip, FlipThatLeans(leaning));
        Assert.True(course.Body.Position.Y > 0.5f);
        Assert.InRange(DrawnTilt, 0, 30);

        course.StepUntil(() => !course.Whirlix.Flight.IsOn);
        course.Step(60);
        Assert.True(course.Whirlix.IsSpinning);
        // After 60 steps, 1.2 s, nothing of the flip or landing may be left: the drawn parts stand
        // exactly as the body does.
        Assert.Equal(course.Tilt, DrawnTilt, 0.1f);
    }

    [Theory]
    [InlineData(85)]
    [InlineData(110)]
    public void A_flip_that_fills_no_share_of_the_flight_turns_at_its_own_rate(float speedKmh)
    {
        using var folder = new TestFolder().Write("settings/WhirlixSettings/WhirlixRampStunt.json",
            """{ "minEstimatedAirTimeSeconds": 0.7, "maxAccumDeg": 360, "omegaOverAirCurve": 0.75 }""");
        using var other = new TestCourse(settings: new SettingsStore(new ContentIndex(folder))).Flat();
        other.Put(new Ramp { Z = 20, Kind = RampKind.Stunt });
        other.Body.Position = new Vector3(0, 0, 10);
        other.Launch(speedKmh / 1.152f);
        other.StepUntil(() => other.Whirlix.Stunt.Phase == RampStuntPhase.Flipping);
        var start = other.Seconds;
        other.StepUntil(() => other.Whirlix.Stunt.Phase == RampStuntPhase.Swaying);

        // A full turn of 360 degrees at 0.75 * 720 = 540 degrees a second takes about 0.67 s, at
        // either launch speed.
        Assert.Equal(360 / (0.75f * 720), other.Seconds - start, 0.03f);
    }

    [Fact]
    public void Whoever_comes_down_on_his_head_breaks()
    {
        FlyOff(RampKind.Stunt, 95);
        course.StepUntil(() => DrawnTilt > 150);
        // Puts it on the ground while it is still upside down, before the flip can finish.
        course.Body.Position = course.Body.Position with { Y = 0.05f };
        course.Step(10);

        Assert.True(course.Whirlix.IsDisassembled);
    }

    [Theory]
    [InlineData(End.Held)]
    [InlineData(End.Coasting)]
    [InlineData(End.OnRail)]
    [InlineData(End.Won)]
    public void A_flip_that_is_cut_short_turns_upright_within_some_frames(End end)
    {
        // Only the Won case gets a win distance. It must be configured before the launch.
        course.Whirlix.Configure(new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = end == End.Won ? 12 : 0 } }, 0, 0);
        FlyOff(RampKind.Stunt, 95);
        course.StepUntil(() => Turned() > 140);
        if (end == End.Won)
            course.Body.Position = course.Body.Position with { Y = 0.05f };
        else if (end == End.OnRail)
            FallOntoRail();
        else
            course.Whirlix.FailInZone(course.Body.Position, Vector3.UnitZ, new RunFail(null, end == End.Coasting, CoastDragBonus: 0));

        // Follows the way back to upright step by step. An angle may shrink by at most 30 degrees
        // in a step, so a jump to upright fails. The cap of 100 steps ends a flip that never
        // straightens, and the range of 5 to 80 then rejects it.
        var (steps, last) = (0, Turned());
        for (; Turned() > 0.1f && steps < 100; steps++)
        {
            course.Step();
            Assert.InRange(Turned(), last - 30, 180);
            last = Turned();
        }

        Assert.InRange(steps, 5, 80);
        Assert.Equal(end == End.OnRail, course.Whirlix.IsOnRail);

        // The local rotation leaves out the body's tilt, so this is the flip's own angle, from 0
        // to 180 degrees.
        float Turned() => Rotations.Angle(course.Whirlix.Transform.Find("UpgradeableParts")!.LocalRotation, Quaternion.Identity);
    }

    [Fact]
    public void Other_ramps_throw_the_whirlix_without_a_flip_and_it_nods_when_it_lands()
    {
        FlyOff(RampKind.Long, 95);
        course.Step(15);
        // Still rising, it leans back; further on, falling faster than 8 m/s, it leans forward.
        Assert.InRange(Nod(), -0.3f, -0.05f);
        course.StepUntil(() => course.Body.Velocity.Y < -8);
        Assert.InRange(Nod(), 0.05f, 0.3f);
        Assert.Equal(RampStuntPhase.Idle, course.Whirlix.Stunt.Phase);

        course.StepUntil(() => !course.Whirlix.Flight.IsOn);
        course.Step(5);
        Assert.InRange(Nod(), 0.1f, 0.4f);
        course.Step(40);
        Assert.Equal(0, Nod(), 0.01f);
        Assert.True(course.Whirlix.IsSpinning);

        // The forward part of the drawn up direction, relative to the body. Negative is leaning
        // back, positive forward, and 0.3 is about 17 degrees.
        float Nod() => Vector3.Transform(Vector3.UnitY, course.Whirlix.Transform.Find("UpgradeableParts")!.LocalRotation).Z;
    }

    [Fact]
    public void A_trick_allocates_nothing()
    {
        // The first flight is a warm-up, so that what is allocated once only does not count in the
        // second.
        FlyOff(RampKind.Stunt, 95);
        course.StepUntil(() => !course.Whirlix.Flight.IsOn);
        course.Whirlix.ResetRun();
        // Without a kind it uses the ramp and stick already there; putting new ones would add a
        // second of each.
        FlyOff(null, 95);
        course.Step(2);

        // The check on the phase keeps the measurement from passing without a flip.
        Assert.Equal(0, Garbage.Of(() => course.Step(60), check: () => Assert.Equal(RampStuntPhase.Flipping, course.Whirlix.Stunt.Phase)));
    }

    [Fact]
    public void A_level_may_have_tricks_of_its_own()
    {
        using var canyon = TestCourse.WithShippedBalance();
        canyon.Enter(6);
        canyon.Step();

        // Compares references, which works because the course uses the same settings store as
        // TestCourse.Settings.
        Assert.Same(TestCourse.Settings.Get<WhirlixRampStuntSO>("WhirlixSettings/Level6RampStunt"), canyon.Whirlix.Stunt.LevelSettings);
    }

    [Theory]
    [InlineData(0, 0, 49.5f)]
    [InlineData(45, 0, 28)]
    [InlineData(0, 30, 39.4f)]
    [InlineData(90, 30, 25.2f)] // at most 1.6 times as much
    public void A_corkscrew_grows_when_the_whirlix_drifts_or_leans_aside(float drift, float lean, float fromTravel)
    {
        // A smaller angle to the Z axis means more corkscrew. Straight and level, the axis is 90 -
        // 49.5 = 40.5 degrees away from a plain front flip. With drift and lean together the
        // factor is capped: 40.5 * 1.6 = 64.8, which leaves 25.2.
        var axis = FlipRules.Axis(
            RampStuntTriggerType.FrontFlip,
            Vector3.UnitZ,
            Vector3.UnitY,
            Rotations.AngleAxis(lean, Vector3.UnitZ),
            Vector3.Transform(Vector3.UnitZ, Rotations.AngleAxis(drift, Vector3.UnitY)) * 20,
            new WhirlixRampStuntSO { AttitudeInfluencePercent = 0 });

        Assert.Equal(fromTravel, Vectors.AngleBetween(axis, Vector3.UnitZ), 0.1f);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(150, true)]
    public void A_chance_that_is_certain_draws_no_random_number(float percent, bool expected)
    {
        // The random source is null, so a draw would throw. A chance above 100 percent counts as
        // certain.
        Assert.Equal(expected, new WhirlixRampStuntSO { TriggerChancePercent = percent }.RollChance(null!));
    }

    [Fact]
    public void From_its_fifth_upgrade_on_the_launcher_lets_the_whirlix_skip_lower_and_lower_and_that_costs_no_way()
    {
        var usual = Skip(launcher: 4);
        var skipping = Skip(launcher: 5);

        Assert.Empty(usual.Bounces);
        Assert.Equal(3, skipping.Bounces.Count);
        // Equal to its own sorted copy, so no bounce is higher than the one before.
        Assert.Equal(skipping.Bounces.OrderDescending(), skipping.Bounces);
        Assert.InRange(skipping.Highest, 0.5f, 1.2f);
        Assert.InRange(skipping.Distance, usual.Distance, usual.Distance * 1.2f);
    }

    [Fact]
    public void Behind_a_long_rail_it_is_too_late_for_skips()
    {
        var bounces = 0;
        // The launcher level is one that does skip on open ground, so the absence of bounces is
        // due to the rail.
        course.Whirlix.Configure(null, 5, launcherLevel: 5);
        course.Whirlix.Skip.Bounced += _ => bounces++;
        course.Launch(110).Step();
        FallOntoRail();
        course.StepUntil(() => !course.Whirlix.IsOnRail);
        course.Step(100);

        // Ground contact is checked together with the count, since a whirlix still in the air
        // would have no bounces either.
        Assert.Equal((true, 0), (course.Whirlix.IsTouchingGround, bounces));
    }

    [Theory]
    [InlineData(22, 60, 21, 0)]
    [InlineData(22, 60, 41, 0.5f)]
    [InlineData(22, 22, 21, 0)]
    [InlineData(22, 22, 22, 1)]
    [InlineData(22, 10, 30, 1)]
    public void A_reference_speed_that_is_not_above_the_least_makes_every_skip_a_full_one(float least, float reference, float speed, float ratio)
    {
        // Between the two speeds the ratio is linear: (41 - 22) / (60 - 22) = 0.5. Where the
        // reference is not above the least there is no span to divide by, so it is 0 below the
        // least and 1 from there on.
        var handling = new WhirlixHandlingSO { MinPlanarSpeedKmhForSkip = least, ReferencePlanarSpeedKmhForSkip = reference };
        Assert.Equal(ratio, handling.SkipRatio(speed), 0.01f);
    }

    [Fact]
    public void A_launch_that_is_too_slow_skips_only_when_it_comes_down_faster_from_a_later_hop()
    {
        using var slow = new TestCourse(handling: new WhirlixHandlingSO { FirstSkipUpwardMpsMin = 1, LauncherSkipUnlockLevel = 0 }).Flat();
        var bounces = 0;
        slow.Whirlix.Skip.Bounced += _ => bounces++;
        // A power of 18 gives 18 * 1.152, about 20.7 km/h.
        slow.Launch(power: 18);
        slow.Body.Position = new Vector3(0, 0.45f, 0);
        slow.Step(40);
        Assert.Equal((true, 0), (slow.Whirlix.IsTouchingGround, bounces));

        // Now 12 m/s, about 43 km/h, but it stays on the ground. Speed alone must not cause a
        // skip; the fall that follows must.
        slow.Body.Velocity = new Vector3(0, 0, 12);
        slow.Step(20);
        Assert.Equal(0, bounces);

        slow.Body.Position += new Vector3(0, 0.45f, 0);
        slow.StepUntil(() => bounces > 0);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.11f, 5)]
    [InlineData(0.22f, 10)]
    [InlineData(0.61f, 5)]
    [InlineData(1, 0)]
    public void Without_an_envelope_a_landing_nods_softly(float time, float degrees)
    {
        // An empty curve selects the built-in shape: up to the peak at 0.22, then down to 0 at 1.
        // The rows at 0.11 and 0.61 lie midway on each side and give half the peak.
        var settings = new WhirlixRampStuntSO { LandImpactLeanEnvelope = new Curve(), LandImpactLeanPeakDeg = 10 };
        Assert.Equal(degrees, settings.LandImpactLeanAt(time), 0.01f);
    }

    /// <summary>Seen from behind.</summary>
    private static RampStuntTriggerType FlipThatLeans(Vector3 up) => MathF.Abs(up.X) > MathF.Abs(up.Z)
        ? (up.X < 0 ? RampStuntTriggerType.LeftSideFlip : RampStuntTriggerType.RightSideFlip)
        : (up.Z > 0 ? RampStuntTriggerType.FrontFlip : RampStuntTriggerType.BackFlip);

    /// <summary>
    /// Can be called repeatedly on the same course, since Relaunch starts each run afresh. Bounces
    /// are collected only up to the end of the measured 80 m.
    /// </summary>
    private (List<float> Bounces, float Highest, float Distance) Skip(int launcher)
    {
        course.Whirlix.Configure(null, 5, launcher);
        var bounces = new List<float>();
        course.Whirlix.Skip.Bounced += bounces.Add;
        course.Relaunch(110);
        // Must follow Relaunch, which puts the body back at height 0. The drop from 0.45 m
        // supplies the first impact.
        course.Body.Position = new Vector3(0, 0.45f, 0);
        course.StepUntil(() => course.Whirlix.IsTouchingGround);
        var highest = course.HighestAbove(static _ => 0, metres: 80);
        // Removes the right handler, because delegates to the same method of the same list are
        // equal. Otherwise the next call would go on filling this list.
        course.Whirlix.Skip.Bounced -= bounces.Add;
        return (bounces, highest, course.RunToEnd());
    }

    private void FallOntoRail()
    {
        course.Put(RailRideTests.Rail());
        var rail = course.World.FindFirst<SpinnerSplinePath>()!.Spline;
        (course.Body.Position, course.Body.Velocity) = (rail.PositionAt(40) + (Vector3.UnitY * 0.5f), new Vector3(0, -1.5f, 25));
        course.Step();
        Assert.True(course.Whirlix.IsOnRail);
    }

    /// <summary>Up to the first step in the air. Without a kind, off the ramp that stands there already.</summary>
    private void FlyOff(RampKind? kind, float speedKmh)
    {
        if (kind is { } put)
        {
            course.Put(new Ramp { Z = 20, Kind = put });
            course.Steer(_ => stick);
        }

        course.Body.Position = new Vector3(0, 0, 10);
        // Launch accelerates by 16 times the power for one step of 0.02 s, and 16 * 0.02 * 3.6 =
        // 1.152 km/h for each unit. So 95 km/h needs a power of about 82.5.
        course.Launch(speedKmh / 1.152f);
        course.StepUntil(() => course.Whirlix.Flight.IsOn);
    }
}
