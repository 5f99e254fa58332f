/*
 * Measures the picture of a run: where the whirlix stands in it, how far away the camera is, and
 * how evenly it moves. Some tests pull a real launcher, others use a bare course, where BeginRun
 * launches and activates the onboard camera by hand. ViewLog turns the poses of successive frames
 * into the largest acceleration, turn and zoom, and Jump and Land share the checks of a flight and
 * its landing. The order is to begin the run, step, then record, because the camera's pose belongs
 * to the step just taken.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Environment.Props;
using Game.Core;
using Game.Tests.Whirlix;
using Game.Tests.Whirlix.Launch;
using Game.World.Courses;
using Game.World.LandShape;
using Kestrun.Whirlix;

namespace Game.Tests.Presentation;

/// <summary>What the player sees of a run, with the game's own settings and without a window.</summary>
public sealed class RunCameraTests
{
    private static readonly Vector2 FullPull = new(0, -200);

    [Theory]
    [InlineData(60)]
    [InlineData(144)]
    public void The_view_glides_from_the_launcher_behind_the_whirlix_without_a_jump(int frameRate)
    {
        using var launcher = new TestLauncher(frameRate: frameRate);
        // A second of holding lets the pull and the view settle, so that the log sees the launch
        // alone.
        launcher.Press().Drag(FullPull).Frames(frameRate);
        var view = new ViewLog(launcher.World);
        launcher.Release();

        // Two seconds at either frame rate, so both cases cover the same part of the run.
        for (var i = 0; i < 2 * frameRate; i++)
        {
            launcher.Frames();
            view.Record();
        }

        Assert.True(launcher.Whirlix.IsSpinning);
        // From 315 to 365, by how soon after the release a physics step is due. A jump of a few centimetres adds more than that.
        Assert.InRange(view.LargestPush, 0, 400);
        Assert.InRange(view.LargestTurn, 0, 60);

        // The launch widens the view quickly, though not at once.
        Assert.InRange(view.LargestZoom, 30, 80);
    }

    [Fact]
    public void At_speed_the_whirlix_stands_in_the_middle_below_a_high_horizon()
    {
        using var launcher = new TestLauncher();
        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(90);
        // Taken while the whirlix is still fast, to compare with the distance once it has slowed
        // below 60 km/h.
        var (fast, wide) = (Distance(launcher.World, launcher.Whirlix), CameraOf(launcher.World).FieldOfView);
        launcher.FramesUntil(() => launcher.Whirlix.GetPlanarSpeedKmh() < 60);
        var camera = CameraOf(launcher.World);

        var whirlix = camera.WorldToViewport(launcher.Whirlix.Transform.Position + new Vector3(0, 0.8f, 0));
        // A point 1000 m ahead at the height of the camera itself lies on the horizon, however far
        // the camera is pitched.
        var horizon = camera.WorldToViewport(camera.Transform.Position + (Vector3.UnitZ * 1000));

        Assert.Equal(0.5f, whirlix.X, 0.01);
        Assert.InRange(whirlix.Y, 0.44f, 0.5f);
        Assert.Equal(0.84f, horizon.Y, 0.01);
        Assert.Equal(62, camera.FieldOfView, 0.1);
        Assert.Equal(6.2f, Distance(launcher.World, launcher.Whirlix), 0.4);
        Assert.True(fast > Distance(launcher.World, launcher.Whirlix) + 0.15f, "Speed doesn't push the camera back.");
        Assert.InRange(wide, 64, 72);
    }

    [Fact]
    public void Each_faster_run_is_seen_to_be_faster()
    {
        // Neighbouring speeds are compared in pairs. The lower bounds demand a difference that can
        // be seen, the upper ones forbid a leap between two of them.
        var views = new[] { 60f, 100, 160, 220, 260 }.Select(ViewAt).ToList();

        foreach (var (slow, fast) in views.Zip(views.Skip(1)))
        {
            Assert.InRange(fast.Degrees - slow.Degrees, 0.5f, 5);
            Assert.InRange(fast.Distance - slow.Distance, 0.05f, 0.9f);
        }

        static (float Degrees, float Distance) ViewAt(float speedKmh)
        {
            using var course = TestCourse.WithShippedBalance().Flat();
            var camera = BeginRun(course, power: 50).Camera;
            for (var i = 0; i < 100; i++)
            {
                // Set anew before each step, as the whirlix would otherwise change speed on its
                // own. The vertical part is kept, so that it still rests on the ground as physics
                // has it. 220 km/h are 61.1 m/s.
                course.Body.Velocity = new Vector3(0, course.Body.Velocity.Y, speedKmh / 3.6f);
                course.Step();
            }

            return (camera.FieldOfView, Distance(course.World, course.Whirlix));
        }
    }

    [Fact]
    public void In_a_wide_window_the_camera_comes_closer_and_the_whirlix_stays_in_the_middle()
    {
        using var launcher = new TestLauncher();
        launcher.World.Get<Screen>().Resize(1600, 900);
        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(90)
            .FramesUntil(() => launcher.Whirlix.GetPlanarSpeedKmh() < 60);

        var place = CameraOf(launcher.World).WorldToViewport(launcher.Whirlix.Transform.Position + new Vector3(0, 0.8f, 0));

        // Nearer than the 6.2 m that the default window is expected to have at the same speed.
        Assert.Equal(5, Distance(launcher.World, launcher.Whirlix), 0.4);
        Assert.Equal(0.5f, place.X, 0.01);
        Assert.InRange(place.Y, 0.44f, 0.54f);
    }

    [Fact]
    public void New_numbers_show_while_the_run_goes_on()
    {
        using var launcher = new TestLauncher();
        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(60);

        // Without widening by speed the field of view must be exactly the 30 of the settings,
        // whatever the whirlix does at that moment.
        launcher.ReadAnew("WhirlixSettings/WhirlixOnboardCameraHandling", """
            { "fieldOfView": 30, "speedWideningDegrees": 0, "offset": [0, 3, -15], "positionDamping": [0, 0, 0], "pitchDegrees": 12 }
            """);
        launcher.Frames(90);

        Assert.True(launcher.Whirlix.IsSpinning);
        Assert.Equal(30, CameraOf(launcher.World).FieldOfView, 0.1);
        Assert.Equal(12, CameraOf(launcher.World).Transform.Rotation.ToEuler().X, 0.1);
        Assert.Equal(16, Distance(launcher.World, launcher.Whirlix), 0.5);
    }

    [Fact]
    public void What_a_flight_adds_to_the_height_of_the_camera_ends_when_it_is_switched_off()
    {
        using var launcher = new TestLauncher();
        launcher.ReadAnew("WhirlixSettings/WhirlixOnboardCameraHandling", "{}");
        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(60);
        var usual = Height();
        // Holding the upward speed at 15 m/s for 30 frames makes a flight long enough for the
        // camera to gain height.
        for (var i = 0; i < 30; i++)
        {
            launcher.Body.Velocity = launcher.Body.Velocity with { Y = 15 };
            launcher.Frames();
        }

        // The correction is switched off in mid-flight, when some of it is in effect; what is left
        // of it must not stay on after the landing.
        launcher.ReadAnew("WhirlixSettings/WhirlixOnboardCameraHandling", """{ "enableLandingYDampingCorrection": false }""");
        launcher.FramesUntil(() => !launcher.Whirlix.IsAirborne).Frames(60);

        Assert.Equal(usual, Height(), 0.3f);

        // Measured from the body and not from the ground, so that it can be compared before and
        // after the flight.
        float Height() => CameraOf(launcher.World).Transform.Position.Y - launcher.Body.Position.Y;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void Without_a_smooth_time_the_camera_turns_behind_the_whirlix_all_the_same(float seconds)
    {
        using var course = new TestCourse(cameraHandling: new WhirlixOnboardCameraHandlingSO { TravelDirectionSmoothTime = seconds }).Flat();
        var camera = BeginRun(course, power: 110).Camera;
        course.Step(50);
        // Equal speeds along X and Z make a course of 45 degrees, from which the camera may be 8
        // degrees off after 60 steps.
        course.Body.Velocity = new Vector3(25, 0, 25);
        course.Step(60);

        Assert.Equal(45, camera.Transform.Rotation.ToEuler().Y, 8f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.8f)]
    public void Over_hills_and_in_bends_the_whirlix_stays_in_the_middle_and_the_camera_above_the_ground(float stick)
    {
        // Hills from -4 to 4 m that repeat about every 138 m (2π x 22). At their steepest they
        // rise 4 / 22, or some 10 degrees.
        using var course = new TestCourse().Terrain(static (x, z) => 4 * MathF.Sin(z / 22));
        // The stick changes sides every 1.5 s, which makes bends to the left and right; with 0 the
        // run goes straight.
        course.Steer(seconds => new Vector2(seconds % 3 < 1.5f ? stick : -stick, 0.2f));
        var view = BeginRun(course, power: 120);
        course.Step(50);

        while (course.Whirlix.IsSpinning)
        {
            course.Step();
            view.Record();
            var place = view.Camera.WorldToViewport(course.Whirlix.Transform.Position + new Vector3(0, 0.8f, 0));
            Assert.InRange(place.X, 0.3f, 0.7f);
            Assert.InRange(place.Y, 0.25f, 0.75f);
            Assert.InRange(HeightAboveGround(course, view.Camera), 1.9f, 10);
        }

        Assert.InRange(view.LargestPush, 0, 100);
        Assert.InRange(view.LargestTurn, 0, 75);
    }

    [Fact]
    public void A_jump_widens_the_view_and_its_landing_does_not_shake_it()
    {
        using var course = new TestCourse().Flat();
        course.Ramp(30, 6, 1.6f);
        var view = BeginRun(course, power: 110);
        course.StepUntil(() => course.Body.Position.Z > 30);
        // Taken at the foot of the ramp, so that usual holds the widening by speed but none by
        // flight.
        var (usual, widest, highest) = (view.Camera.FieldOfView, 0f, 0f);

        while (course.Body.Position.Z < 90)
        {
            course.Step();
            view.Record();
            widest = MathF.Max(widest, view.Camera.FieldOfView);
            highest = MathF.Max(highest, course.Body.Position.Y);
            Assert.InRange(view.Camera.WorldToViewport(course.Body.Position).Y, 0.2f, 0.8f);
        }

        // Proves that there was a jump at all; without one the bounds on the view would say
        // little.
        Assert.InRange(highest, 2, 20);
        Assert.InRange(widest, usual + 4, usual + 8);
        // The whirlix has lost speed by then, so the view may be narrower than before the ramp,
        // but not below the 62 degrees of a slow run.
        Assert.InRange(view.Camera.FieldOfView, 62, usual);
        Assert.InRange(view.LargestPush, 0, 100);
    }

    /// <summary>
    /// The result of Jump is dropped here, since Land itself asserts the place in the picture.
    /// </summary>
    [Theory]
    [InlineData(RampKind.Short, 50)]
    [InlineData(RampKind.Short, 120)]
    [InlineData(RampKind.Long, 90)]
    [InlineData(RampKind.Rail, 70)]
    [InlineData(RampKind.Stunt, 60)]
    [InlineData(RampKind.Stunt, 120)]
    public void In_a_jump_the_whirlix_stays_in_the_middle_of_the_picture(RampKind kind, float speedKmh) => Jump(kind, speedKmh);

    [Fact]
    public void The_view_gives_way_to_a_landing_the_more_the_deeper_the_fall()
    {
        Assert.InRange(Jump(RampKind.Short, 50), 0, 0.1f);
        Assert.InRange(Jump(RampKind.Stunt, 120), 0.25f, 0.6f);
    }

    [Fact]
    public void Whoever_falls_off_a_rail_stays_in_the_middle_too()
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        course.Put(new Rail { Z = 30, ToZ = 150, HasRamp = true }.Things(new CourseLand(new CourseData())).First());
        // Steers to the side once it is well along the rail, and lets go as soon as it is off, so
        // that the fall itself is not steered.
        course.Steer(_ => course.Whirlix.IsOnRail && course.Body.Position.Z > 50 ? Vector2.UnitX : Vector2.Zero);
        var view = BeginRun(course, power: 90);
        course.StepUntil(() => course.Whirlix.IsOnRail);
        course.StepUntil(() => course.Whirlix.IsAirborne);
        Assert.InRange(course.Body.Position.Y, 4, 10);

        // Such a fall need not be a flight off a ramp, so the landing is told by IsAirborne and
        // not by Flight.IsOn as in Jump.
        Land(course, view, () => !course.Whirlix.IsAirborne);
    }

    /// <summary>Through a small gap it would seem to ride the rail.</summary>
    [Fact]
    public void Who_runs_below_a_rail_is_seen_with_the_ground_around()
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        course.Put(new Rail { Z = 30, ToZ = 150, Rise = 3 }.Things(new CourseLand(new CourseData())).First());
        var camera = BeginRun(course, power: 90).Camera;
        course.StepUntil(() => course.Whirlix.IsOnRail && course.Body.Position.Z > 80);
        var usual = camera.SubjectRadius;

        course.Relaunch(90).Step(5);
        // Moved under the rail after the relaunch, past its beginning at 30, where it would get
        // onto it again.
        course.Body.Position = new Vector3(0, 0, 70);
        course.Step(40);

        Assert.InRange(course.Body.Position.Z, 80, 140);
        Assert.False(course.Whirlix.IsOnRail);
        // The radius tells how much around the whirlix the picture takes in, and below the rail it
        // has to be two to four times that of a ride on it.
        Assert.InRange(camera.SubjectRadius, 2 * usual, 4 * usual);
    }

    [Fact]
    public void The_camera_rises_before_a_wall_of_ground_behind_the_whirlix_swallows_it()
    {
        // Straight down a slope of 45 degrees, the ground behind is higher than the camera flies.
        using var course = new TestCourse().Terrain(static (x, z) => -MathF.Max(0, MathF.Min(z - 40, 30)));
        // The ground is level up to 40, falls by 1 m per metre and is level again from 70 on, at
        // -30.
        var view = BeginRun(course, power: 100);

        while (course.Whirlix.IsSpinning && course.Body.Position.Z < 100)
        {
            course.Step();
            Assert.InRange(HeightAboveGround(course, view.Camera), 1.9f, 20);
        }

        // The loop also ends when the spin does, so this makes sure that the slope was really
        // ridden down.
        Assert.True(course.Body.Position.Y < -25);
    }

    [Fact]
    public void While_time_stands_still_so_does_the_camera()
    {
        using var launcher = new TestLauncher();
        launcher.Pull(FullPull).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(20);
        var view = new ViewLog(launcher.World);
        launcher.World.Clock.TimeScale = 0;
        // One frame passes before the position is taken, so that the comparison lies wholly within
        // standing time.
        launcher.Frames();
        var at = view.Camera.Transform.Position;

        launcher.Frames(30);
        Assert.Equal(at, view.Camera.Transform.Position);

        launcher.World.Clock.TimeScale = 1;
        launcher.Frames();
        // At least 1 cm shows that the camera goes on, and at most 1 m that it doesn't make up for
        // the 30 frames that stood still.
        Assert.InRange(Vector3.Distance(at, view.Camera.Transform.Position), 0.01f, 1);
    }

    [Fact]
    public void After_a_stop_the_camera_comes_to_rest_and_goes_home_with_the_whirlix()
    {
        using var launcher = new TestLauncher();
        var home = CameraOf(launcher.World);
        // A weak pull keeps the run short. The 200 frames after the stop leave time for the glide
        // to end, so that the next 120 must show no motion.
        launcher.Pull(FullPull / 3).FramesUntil(() => launcher.Whirlix.Phase == WhirlixPhase.Stopped).Frames(200);
        var camera = CameraOf(launcher.World);
        var (position, rotation) = (camera.Transform.Position, camera.Transform.Rotation);

        launcher.Frames(120);
        Assert.NotSame(home, camera);
        Assert.Equal(0, Vector3.Distance(position, camera.Transform.Position), 1e-3);
        Assert.Equal(0, Rotations.Angle(rotation, camera.Transform.Rotation), 0.05);
        Assert.InRange(camera.WorldToViewport(launcher.Whirlix.Transform.Position).Y, 0.2f, 0.5f);

        launcher.Launcher.ResetAfterRun();
        // One frame is all it gets: the way home is a cut to the launcher's camera.
        launcher.Frames();
        Assert.Same(home, CameraOf(launcher.World));
        Assert.InRange(home.WorldToViewport(launcher.Whirlix.Transform.Position).Y, 0.3f, 0.7f);
    }

    [Fact]
    public void A_top_that_rolls_away_after_the_stop_stays_in_the_picture()
    {
        using var course = new TestCourse().Flat();
        var view = BeginRun(course, power: 40);
        course.RunToEnd();
        course.Step(60);

        for (var i = 0; i < 200; i++)
        {
            // Over 200 steps this moves the top 2 m to the side and 4 m back, much farther than
            // the picture would allow if the camera stood still.
            course.Body.Position += new Vector3(0.01f, 0, -0.02f);
            course.Step();
        }

        var place = view.Camera.WorldToViewport(course.Body.Position);
        Assert.InRange(place.X, 0.3f, 0.7f);
        Assert.InRange(place.Y, 0.2f, 0.5f);
    }

    [Fact]
    public void The_camera_stays_up_when_the_whirlix_falls_off_the_world()
    {
        using var course = new TestCourse().Flat().CatchFalls();
        var view = BeginRun(course, power: 100);
        course.Step(50);
        // Off to the side and moving outwards, so that it falls past the edge of the ground.
        course.Body.Position = course.Body.Position with { X = -125 };
        course.Body.Velocity = new Vector3(-30, 0, 0);
        course.StepUntil(() => course.Body.Position.Y < -100);
        var rest = view.Camera.Transform.Position;

        course.Step(100);

        // The body is below -100 by now, so a camera that followed it down would be far under this
        // range.
        Assert.InRange(rest.Y, -30, 20);
        Assert.Equal(0, Vector3.Distance(rest, view.Camera.Transform.Position), 0.05);
    }

    [Fact]
    public void A_camera_that_is_not_locked_does_not_tumble_with_the_top()
    {
        using var course = new TestCourse(cameraHandling: new WhirlixOnboardCameraHandlingSO { LockCameraOnStop = false }).Flat();
        var view = BeginRun(course, power: 40);
        course.RunToEnd();
        course.Step();
        var (position, rotation) = (view.Camera.Transform.Position, view.Camera.Transform.Rotation);

        course.Step(200);

        // The top has to have fallen over, or a camera that keeps still would prove nothing.
        Assert.True(course.Tilt > 30);
        Assert.Equal(0, Vector3.Distance(position, view.Camera.Transform.Position), 1e-3);
        Assert.Equal(0, Rotations.Angle(rotation, view.Camera.Transform.Rotation), 0.05);
    }

    [Theory]
    [InlineData(120)]
    [InlineData(55)]
    public void The_camera_follows_a_won_whirlix_and_closes_in(float power)
    {
        using var course = new TestCourse(new WhirlixStatsSO { Goals = new() { WinDistanceMeters = 30 } }).Flat();
        var view = BeginRun(course, power);
        course.StepUntil(() => course.Whirlix.Phase == WhirlixPhase.Win);
        // Recorded once before the loop, so that the first step after the win is measured too.
        view.Record();
        for (var i = 0; i < 120; i++)
        {
            course.Step();
            view.Record();
            var place = view.Camera.WorldToViewport(course.Whirlix.Center);
            Assert.InRange(place.X, 0.35f, 0.65f);
            Assert.InRange(place.Y, 0.35f, 0.65f);
        }

        Assert.InRange(view.LargestPush, 0, 700);
        Assert.InRange(Vector3.Distance(view.Camera.Transform.Position, course.Whirlix.Center), 3, 10);
    }

    /// <summary>
    /// Three ways for a run to end: the goal at 60 m is reached, the spin runs out far from a goal
    /// of 1000 m, or the run fails in a chasm from 50 m on.
    /// </summary>
    [Theory]
    [InlineData(60)] // won
    [InlineData(1000)]
    [InlineData(1000, 50)]
    public void Without_a_glide_the_last_picture_of_a_run_stays(float goal, float chasm = 1000)
    {
        // WalksAroundAtRest is on although the glide is off: walking around must not move the
        // camera either.
        using var course = new TestCourse(
            new WhirlixStatsSO { Goals = new() { WinDistanceMeters = goal } },
            cameraHandling: new WhirlixOnboardCameraHandlingSO { EnableStopCoast = false, WalksAroundAtRest = true }).Flat();
        var camera = BeginRun(course, power: 120).Camera;
        var (position, rotation) = (Vector3.Zero, Quaternion.Identity);
        // The pose is taken before each step, so after the loop it is the one from just before the
        // step that ended the run.
        while (course.Whirlix.IsSpinning)
        {
            (position, rotation) = (camera.Transform.Position, camera.Transform.Rotation);
            if (course.Body.Position.Z > chasm)
                course.Whirlix.FailInZone(course.Body.Position, Vector3.UnitX, new RunFail(null, CoastThrough: true, 0) { IsIntoChasm = true });

            course.Step();
        }

        // Tells a win from the other two endings, so that no case passes by ending in the wrong
        // way.
        Assert.Equal(goal == 60, course.Whirlix.Phase == WhirlixPhase.Win);
        course.Step(200);
        Assert.Equal(0, Vector3.Distance(position, camera.Transform.Position), 1e-3);
        Assert.Equal(0, Rotations.Angle(rotation, camera.Transform.Rotation), 0.05);
    }

    [Fact]
    public void A_camera_that_does_not_walk_around_glides_straight_until_it_is_near()
    {
        var handling = new WhirlixOnboardCameraHandlingSO();
        // The ground climbs by 5 cm per metre, which the glide has to copy: its rise over its
        // level way must again be 0.05.
        using var course = new TestCourse(cameraHandling: handling).Terrain(static (_, z) => 0.05f * z);
        var camera = BeginRun(course, power: 60).Camera;
        course.RunToEnd();
        var (from, rotation, whirlix) = (camera.Transform.Position, camera.Transform.Rotation, course.Whirlix.Center);

        course.Step(200);

        var way = camera.Transform.Position - from;
        // The direction in which the camera looked at the end of the run, without its pitch. A dot
        // product of 1 with the way means that it glided straight ahead.
        var ahead = Vector3.Transform(Vector3.UnitZ, rotation).Planar().NormalizedOrZero();
        Assert.Equal(0, Rotations.Angle(rotation, camera.Transform.Rotation), 0.05);
        Assert.InRange(way.Length(), 2, 6);
        Assert.Equal(1, Vector3.Dot(way.Planar().NormalizedOrZero(), ahead), 1e-3);
        Assert.Equal(handling.StopCoastEndDistanceFromWhirlixMeters, (whirlix - camera.Transform.Position).Planar().Length(), 0.2f);
        Assert.Equal(0.05f, way.Y / way.Planar().Length(), 0.01f);
    }

    [Fact]
    public void A_pitch_that_follows_nothing_never_changes_in_a_run()
    {
        var handling = new WhirlixOnboardCameraHandlingSO { LooksPastHills = true };
        using var course = new TestCourse(cameraHandling: handling).Terrain(static (x, z) => 4 * MathF.Sin(z / 22));
        var camera = BeginRun(course, power: 120).Camera;
        course.Step(50);

        while (course.Whirlix.IsSpinning)
        {
            // Holds over the same hills as above and even with LooksPastHills on.
            Assert.Equal(handling.PitchDegrees, camera.Transform.Rotation.ToEuler().X, 0.01f);
            course.Step();
        }
    }

    [Fact]
    public void Bounds_of_speed_that_are_equal_make_a_step()
    {
        var handling = new WhirlixOnboardCameraHandlingSO { StopForwardAlignmentStartSpeedKmh = 20, StopForwardAlignmentFullSpeedKmh = 20 };

        // With both bounds at 20, interpolating between them would divide by zero. Below the bound
        // the weight is 1, above it 0.
        Assert.Equal([1, 0], new[] { 19f, 21 }.Select(handling.GetStopAlignWeight));
    }

    /// <summary>Returns what <see cref="Land"/> does.</summary>
    private static float Jump(RampKind kind, float speedKmh)
    {
        using var course = TestCourse.WithShippedBalance().Flat();
        course.Put(new Ramp { Z = 30, Kind = kind });
        course.Body.Position = new Vector3(0, 0, 5);
        // The launch takes a power and not a speed: 120 km/h become about 104.
        var view = BeginRun(course, power: speedKmh / 1.152f);
        // Land expects a whirlix that is already in flight; before that its loop would end at
        // once.
        course.StepUntil(() => course.Whirlix.Flight.IsOn);
        return Land(course, view, () => !course.Whirlix.Flight.IsOn);
    }

    /// <summary>Flies on, and returns how many metres the camera sinks too deep after the landing before it comes to rest.</summary>
    private static float Land(TestCourse course, ViewLog view, Func<bool> hasLanded)
    {
        while (!hasLanded())
        {
            course.Step();
            Assert.InRange(HeightInPicture(), 0.34f, 0.67f);
        }

        // A log of its own, so that the flight before doesn't count towards the push of the
        // landing.
        var landing = new ViewLog(course.World);
        var (lowest, rest) = (float.PositiveInfinity, 0f);
        for (var i = 0; i < 60; i++)
        {
            course.Step();
            landing.Record();
            // Overwritten at each step, so the last of the 60 heights counts as the one at rest.
            rest = HeightAboveGround(course, view.Camera);
            lowest = MathF.Min(lowest, rest);
        }

        Assert.InRange(landing.LargestPush, 0, 85);
        Assert.Equal(0.5f, HeightInPicture(), 0.05f);
        // A lowest height of 3.2 m and 3.6 m at rest give 0.4. It can't be negative, as the last
        // height is among those that lowest was taken from.
        return rest - lowest;

        float HeightInPicture() => view.Camera.WorldToViewport(course.Body.Position + new Vector3(0, 0.8f, 0)).Y;
    }

    private static Camera CameraOf(GameWorld world) => RenderScene.Of(world).MainCamera!;

    /// <summary>
    /// Measured on the level, so the height of the camera doesn't count.
    /// </summary>
    private static float Distance(GameWorld world, WhirlixController whirlix) =>
        (CameraOf(world).Transform.Position - whirlix.Transform.Position).Planar().Length();

    private static float HeightAboveGround(TestCourse course, Camera camera)
    {
        // The ray starts 50 m above the camera, so ground that has risen over it is found as well:
        // a camera at 3 m below ground at 5 m gives -2. The layer mask keeps the ray from hitting
        // the whirlix.
        var above = camera.Transform.Position + new Vector3(0, 50, 0);
        Assert.True(course.Physics.RayCast(above, -Vector3.UnitY, 200, out var hit, LayerMask.Of(Layers.Environment)));
        return camera.Transform.Position.Y - hit.Position.Y;
    }

    /// <summary>Hands the view over as the launcher's cameras do.</summary>
    private static ViewLog BeginRun(TestCourse course, float power)
    {
        // The launch comes first, and the log last, so that it starts without a pose and its first
        // record measures nothing.
        course.Launch(power);
        course.Whirlix.Object.GetInChildren<WhirlixOnboardCamera>()!
            .Activate(new Vector3(0, 4.6f, -8.4f), Rotations.FromEuler(22, 0, 0), 55);
        return new ViewLog(course.World);
    }

    /// <summary>How unevenly the view moves. Smooth flight changes its speed little from frame to frame, however fast it is.</summary>
    private sealed class ViewLog(GameWorld world)
    {
        /// <summary>
        /// Null until the first record, which has nothing to compare with.
        /// </summary>
        private Vector3? position;
        /// <summary>
        /// Null until the second record, because a speed takes two positions.
        /// </summary>
        private Vector3? velocity;
        private Quaternion rotation;
        private float fieldOfView;

        /// <summary>
        /// Looked up at each use, so the log follows when another camera becomes the main one.
        /// </summary>
        public Camera Camera => CameraOf(world);

        /// <summary>In m/s². A jump of 10 cm between two frames is one of 360.</summary>
        public float LargestPush { get; private set; }

        /// <summary>In degrees a second.</summary>
        public float LargestTurn { get; private set; }

        /// <summary>In degrees a second.</summary>
        public float LargestZoom { get; private set; }

        public void Record()
        {
            var now = Camera.Transform;
            if (position is { } last)
            {
                // Delta is the time of the latest frame, so Record has to be called once after
                // each one. Skipped frames would look like a jump, and a delta of 0 can't be
                // divided by.
                var delta = world.Clock.Delta;
                var speed = (now.Position - last) / delta;
                // On the second record there is no earlier speed; comparing the speed with itself
                // gives 0, so pushes count from the third on.
                LargestPush = MathF.Max(LargestPush, Vector3.Distance(speed, velocity ?? speed) / delta);
                LargestTurn = MathF.Max(LargestTurn, Rotations.Angle(rotation, now.Rotation) / delta);
                LargestZoom = MathF.Max(LargestZoom, MathF.Abs(Camera.FieldOfView - fieldOfView) / delta);
                velocity = speed;
            }

            (position, rotation, fieldOfView) = (now.Position, now.Rotation, Camera.FieldOfView);
        }
    }
}
