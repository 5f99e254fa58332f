/*
 * Checks the attitude of the whirlix and of its sunken pieces by stepping the physics and
 * comparing angles, speeds and positions. Directions are measured as angles between up vectors, so
 * the spin about the upright axis does not disturb them. Each test builds its own course, and the
 * numbers fit 50 physics steps a second.
 */
using System.Numerics;
using Engine.Physics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>How the whirlix stands, leans, spins and lies, in runs on the real model.</summary>
public sealed class PostureTests
{
    /// <summary>
    /// The ground rises by x / 2, so its normal is (-0.5, 1, 0) brought to length one.
    /// </summary>
    private static readonly Vector3 SlopeNormal = Vector3.Normalize(new Vector3(-0.5f, 1, 0));

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 6.6f)] // the slope of 26.6 degrees less the dead zone of 20
    public void The_body_stands_on_the_slope_and_its_colliders_stay_steady(bool isAligned, float colliderTilt)
    {
        // Without lean, the slope alone can tilt the body. The colliders are a child of their own
        // and follow the slope only with surface alignment on.
        var handling = new WhirlixHandlingSO { UseSurfaceAlignedLean = isAligned, MaxLeanAngleDeg = 0 };
        using var course = new TestCourse(handling: handling).Terrain(static (x, _) => x / 2);

        course.Launch().Step(50);

        var up = Vector3.Transform(Vector3.UnitY, course.Body.Rotation);
        var colliders = course.Whirlix.Transform.Find("GameplayColliders")!.Up;
        Assert.Equal(0, Vectors.AngleBetween(up, SlopeNormal), 2f);
        Assert.Equal(colliderTilt, Vectors.AngleBetween(colliders, Vector3.UnitY), 1f);
    }

    [Fact]
    public void The_model_spins_by_speed_tips_when_slow_and_is_wound_up_by_the_launcher()
    {
        using var course = new TestCourse().Flat();
        var spin = course.Whirlix.Transform.FindDeep("VisualSpinPivot")!;
        var tip = spin.Find("VisualTipPivot")!;
        Assert.NotNull(tip.Find("Slot_Base"));

        course.Whirlix.ReturnToAttached();
        course.Whirlix.SetLauncherWindUp(0.5f, 180);
        course.Step();
        // Half of the 180 degrees asked for makes 90.
        Assert.Equal(90, spin.LocalRotation.ToEuler().Y, 2);

        course.Launch().Step(10);
        Assert.InRange(course.Whirlix.VisualSpinDegreesPerSecond, 1200, 1800);
        // The tip pivot hangs below the spin pivot, so comparing their up vectors leaves just the
        // tipping.
        Assert.Equal(0, Vectors.AngleBetween(tip.Up, spin.Up), 1);

        course.RunToEnd();
        Assert.InRange(Vectors.AngleBetween(tip.Up, spin.Up), 3, 75);
    }

    [Fact]
    public void Pieces_sink_slowly_and_come_to_rest()
    {
        using var course = new TestCourse();
        RigidBody Drop(float buoyancy)
        {
            var piece = course.NewObject("piece", position: new Vector3(0, -1, 0));
            var body = piece.Add(new RigidBody { Velocity = -Vector3.UnitY });
            piece.Add(new UnderwaterPieceSettler
            {
                Water = new WhirlixUnderwaterDisassemblySO { BuoyancyGravityScale = buoyancy, SettleSeconds = 1, SettleSpeedMps = 0 },
                SurfaceHeight = 0,
            });
            return body;
        }

        var (cork, stone) = (Drop(0.9f), Drop(0));
        course.Step(45);
        // Both start at 1 m/s downwards, which is added back to get the speed gained. Buoyancy 0.9
        // leaves a tenth of gravity, hence the ratio of 10.
        Assert.Equal(10, (stone.Velocity.Y + 1) / (cork.Velocity.Y + 1), 1);

        // 45 steps were 0.9 s, 55 are 1.1 s, so the settle time of 1 s runs out here.
        course.Step(10);
        var rest = cork.Position;
        course.Step(10);
        Assert.Equal(rest, cork.Position);
        // From -1 m, one second at 1 m/s and about 0.5 m from a tenth of gravity lead to about
        // -2.5.
        Assert.InRange(rest.Y, -2.7f, -2.3f);
    }
}
