/*
 * Steps rigid bodies a fixed number of times and compares them with motion worked out by hand. One
 * step is 0.02 seconds, so 50 steps are a second. A step first changes the velocity by gravity and
 * accelerations, then damps it, then moves the body by the new velocity. Other tests cover frozen
 * axes, kinematic and switched-off bodies, sleep and the push out of an overlap.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class BodyTests : IDisposable
{
    private readonly PhysicsScene scene = new();

    public void Dispose() => scene.Dispose();

    [Theory, InlineData(1), InlineData(50)]
    public void A_launch_at_full_charge_and_power_100_gives_32_metres_per_second_after_one_step(float mass)
    {
        scene.Physics.Gravity = Vector3.Zero;
        var top = scene.Top(new Vector3(0, 5, 0));
        top.Mass = mass;
        // Holds the body still for a few steps first, so the launch also shows that nothing is
        // left over from that time.
        top.IsKinematic = true;
        scene.Step(3);

        top.IsKinematic = false;
        top.Accelerate(new Vector3(0, 0, 100 * 16));
        // Clears the velocity but must keep the acceleration waiting for the step: 1600 * 0.02 =
        // 32 metres per second, and 32 * 0.02 = 0.64 metres. Mass plays no part.
        top.Velocity = Vector3.Zero;
        scene.Step();

        Assert.Equal(32, top.Velocity.Z, 4);
        Assert.Equal(0.64f, top.Position.Z, 4);
    }

    [Fact]
    public void Velocity_grows_by_gravity_and_accelerations_before_it_moves_and_is_damped()
    {
        var body = scene.Crate(new Vector3(0, 100, 0));
        body.LinearDamping = 0.5f;
        var expected = Vector3.Zero;
        var height = 100f;
        for (var i = 0; i < 50; i++)
        {
            body.Accelerate(new Vector3(3, 0, 0));
            // Damping takes 0.5 * 0.02 = 1 percent per step and includes what was just added.
            // After the first step X is 3 * 0.02 * 0.99 = 0.0594. The height then uses the new
            // velocity, so swapping the two lines changes the result.
            expected = (expected + (new Vector3(3, -9.81f, 0) * 0.02f)) * 0.99f;
            height += expected.Y * 0.02f;
            scene.Step();
        }

        Assert.Equal(expected.X, body.Velocity.X, 3);
        Assert.Equal(expected.Y, body.Velocity.Y, 3);
        Assert.Equal(height, body.Position.Y, 2);
    }

    [Fact]
    public void Frozen_tilt_keeps_a_top_upright_until_it_is_released()
    {
        scene.Ground();
        // Reaches from x = 0 to 1 in the way of a top that moves along x = 0, so the hit is
        // off-centre and would tip it if tilt were free.
        scene.Box(new Vector3(0.5f, 1, 30), new Vector3(1, 2, 1));
        var top = scene.Top(new Vector3(0, PhysicsScene.TipFoot, 0), isBall: false);
        top.Velocity = new Vector3(0, 0, 20);
        for (var i = 0; i < 300; i++)
        {
            scene.Step();
            Assert.InRange(Tilt(top), 0, 0.01f);
        }

        top.FrozenAxes = BodyAxes.None;
        // A perfectly upright top could stay balanced, so it gets a small nudge.
        top.AngularVelocity = new Vector3(0.05f, 0, 0);
        scene.Step(250);

        Assert.InRange(Tilt(top), 30, 180);
    }

    [Fact]
    public void Moves_and_turns_count_from_the_next_step_and_leave_the_velocity_alone()
    {
        scene.Physics.Gravity = Vector3.Zero;
        var top = scene.Top(Vector3.Zero);
        top.Velocity = new Vector3(3, 0, 20);
        scene.Step();
        var turned = Rotations.AngleAxis(30, Vector3.UnitY);

        top.MoveRotation(turned);
        top.MovePosition(new Vector3(10, 0, 0));
        // The turn has only been requested, so the old rotation is still read before the step.
        Assert.Equal(Quaternion.Identity, top.Rotation);
        scene.Step();

        Assert.Equal(0, Rotations.Angle(turned, top.Rotation), 2);
        Assert.Equal(new Vector3(3, 0, 20), top.Velocity);
        // The body is placed at the target and then moves on by one step of velocity: 10 + 3 *
        // 0.02 = 10.06 and 20 * 0.02 = 0.4.
        Assert.InRange((top.Position - new Vector3(10.06f, 0, 0.4f)).Length(), 0, 1e-4f);
    }

    [Fact]
    public void A_kinematic_body_stops_and_stays_and_then_falls_like_any_other()
    {
        var body = scene.Crate(new Vector3(0, 50, 0));
        body.Velocity = new Vector3(5, 0, 0);
        scene.Step(5);

        body.IsKinematic = true;
        var held = body.Position;
        // Must be dropped, not saved up until the body is released.
        body.Accelerate(new Vector3(0, 100, 0));
        scene.Step(50);
        Assert.Equal(held, body.Position);

        body.IsKinematic = false;
        scene.Step(50);
        // Step n falls by 9.81 * 0.02 * n * 0.02, and the numbers from 1 to 50 add up to 50 * 51 /
        // 2, about 5 metres in all. Any speed or acceleration kept from before would show here.
        Assert.Equal(9.81f * 0.0004f * 50 * 51 / 2, held.Y - body.Position.Y, 2);
        Assert.Equal(0, body.Velocity.X);
    }

    [Fact]
    public void A_body_whose_object_is_switched_off_waits_where_it_is()
    {
        var body = scene.Crate(new Vector3(0, 50, 0));
        body.Object.IsActiveSelf = false;
        scene.Step(50);
        Assert.Equal(50, body.Position.Y);

        body.Object.IsActiveSelf = true;
        scene.Step(10);
        // Ten steps fall about 0.22 metres, to 49.78. Time spent switched off must not be made up
        // for.
        Assert.InRange(body.Position.Y, 49, 49.9f);
    }

    [Fact]
    public void Crates_fall_asleep_in_a_stack_and_wake_when_the_ground_is_switched_off()
    {
        var ground = scene.Ground();
        var crates = Enumerable.Range(0, 4).Select(i => scene.Crate(new Vector3(0, 0.5f + i, 0))).ToList();
        scene.Step(300);
        Assert.All(crates, crate => Assert.True(crate.IsSleeping));
        // The centre of the fourth crate belongs at 3.5. Five centimetres of sinking are allowed,
        // and hardly any rise.
        Assert.InRange(crates[3].Position.Y, 3.45f, 3.51f);

        ground.Enabled = false;
        scene.Step(25);

        // Crate i began at i + 0.5 and must have dropped by at least 0.8. Half a second of free
        // fall gives about 1.27, so sleeping crates have to wake promptly.
        Assert.All(crates, crate => Assert.InRange(crate.Position.Y, -20, crates.IndexOf(crate) - 0.3f));
    }

    [Fact]
    public void A_crate_with_its_pivot_at_the_bottom_turns_about_its_middle()
    {
        scene.Physics.Gravity = Vector3.Zero;
        var crate = scene.Object("crate", new Vector3(0, 10, 0));
        var body = crate.Add(new RigidBody { AngularDamping = 0 });
        crate.Add(new BoxCollider { Center = new Vector3(0, 0.5f, 0) });
        body.AngularVelocity = new Vector3(MathF.PI, 0, 0);

        scene.Step(50);

        Assert.Equal(180, Tilt(body), 0);
        // Pi radians per second make half a turn in 50 steps. The middle stays at 10.5, so the
        // pivot swings from 10 to 11.
        Assert.InRange((body.Position - new Vector3(0, 11, 0)).Length(), 0, 0.02f);
    }

    [Fact]
    public void Flat_and_scaled_pieces_come_to_rest_on_the_ground()
    {
        scene.Ground();
        Vector3[] corners = [new(-0.5f, -0.5f, 0), new(0.5f, 0.5f, 0), new(0, 0.2f, 0.7f)];
        // A single triangle has no volume, so its body cannot get mass properties from one. The
        // scales from 1 to 2 test this at several sizes.
        var shard = new CollisionMesh(corners, [0, 1, 2]);
        var pieces = Enumerable.Range(0, 6).Select(i =>
        {
            var piece = scene.Object("piece", new Vector3(i * 3, 1, 0));
            piece.Transform.LocalScale = new Vector3(1 + (i * 0.2f));
            piece.Add(new MeshCollider { Mesh = shard });
            var body = piece.Add(new RigidBody { AngularVelocity = new Vector3(i, 2, 1) });
            return body;
        }).ToList();

        scene.Step(500);

        Assert.All(pieces, piece => Assert.True(piece.IsSleeping));
        // With all corners near height 0 the piece lies flat and is not asleep on an edge.
        Assert.All(pieces, piece => Assert.All(corners, corner => Assert.InRange(piece.Transform.TransformPoint(corner).Y, -0.02f, 0.05f)));
    }

    [Theory, InlineData(4f), InlineData(1f)]
    public void An_overlap_pushes_out_no_faster_than_the_body_allows(float limit)
    {
        scene.Ground();
        scene.Box(new Vector3(10, -0.5f, 0), new Vector3(4, 1, 4));
        // A top rests at a height of 0.4, so these two start 1 and 0.5 metres too deep, the second
        // where a box lies level with the ground.
        var bodies = new[] { scene.Top(new Vector3(0, -0.6f, 0)), scene.Top(new Vector3(10, -0.1f, 0)) };
        var highest = new float[2];
        var before = bodies.Select(body => body.Position.Y).ToArray();
        foreach (var body in bodies)
            body.MaxDepenetrationSpeed = limit;

        for (var i = 0; i < 100; i++)
        {
            scene.Step();
            for (var each = 0; each < 2; each++)
            {
                // Takes the speed from the way made in one step, so a push that moves the body
                // without showing in its velocity counts too.
                highest[each] = MathF.Max(highest[each], (bodies[each].Position.Y - before[each]) / 0.02f);
                before[each] = bodies[each].Position.Y;
            }
        }

        Assert.All(highest, speed => Assert.InRange(speed, limit * 0.8f, limit * 1.02f));
        Assert.All(bodies, body => Assert.InRange(body.Position.Y, 0.37f, 0.401f));
    }

    /// <summary>
    /// Degrees between the body's up and the world's: 0 is upright and 180 upside down. Turning
    /// about the upright axis does not count.
    /// </summary>
    private static float Tilt(RigidBody body) =>
        Vectors.AngleBetween(Vector3.Transform(Vector3.UnitY, body.Rotation), Vector3.UnitY);
}
