/*
 * Checks how the simulated pose of a body and the transform that frames see stay apart and come
 * together again. xUnit makes a new instance for each test, so each starts with its own world, no
 * gravity and a top at the origin. Tests call World.Frame with parts of a step to look between
 * steps, and scene.Step for whole ones. The expected numbers rest on a step of 0.02 seconds.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>Steps see the simulated pose, frames one between the last two steps, and whoever moves an object is obeyed.</summary>
public sealed class PoseTests : IDisposable
{
    private readonly PhysicsScene scene = new();
    private readonly RigidBody top;

    public PoseTests()
    {
        scene.Physics.Gravity = Vector3.Zero;
        top = scene.Top(Vector3.Zero);
    }

    public void Dispose() => scene.Dispose();

    /// <summary>
    /// 40 frames of 0.005 seconds make 10 steps, each moving the top by 0.2. The recorder runs
    /// before the body is moved and so sees 0, 0.2, 0.4 and so on, while a frame moves the
    /// transform by 0.05.
    /// </summary>
    [Fact]
    public void Frames_see_motion_between_steps_and_steps_see_the_simulated_pose()
    {
        top.Velocity = new Vector3(0, 0, 10);
        var inSteps = top.Object.Add(new PoseRecorder());
        var inFrames = new List<float>();
        for (var i = 0; i < 40; i++)
        {
            scene.World.Frame(0.005);
            inFrames.Add(top.Transform.Position.Z);
        }

        Assert.Equal(10, inSteps.Seen.Count);
        Assert.All(inSteps.Seen.Select((z, i) => z - (i * 0.2f)), difference => Assert.Equal(0, difference, 4));
        // Leaves out the first eight frames, the time of two steps, because blending needs two
        // steps to go between.
        Assert.All(inFrames.Skip(8).Zip(inFrames.Skip(7), (next, last) => next - last), way => Assert.Equal(0.05f, way, 4));
        Assert.Equal(2, top.Position.Z, 4);
    }

    [Fact]
    public void Writing_the_transform_in_a_frame_jumps_there_without_a_trace_of_the_way()
    {
        top.Velocity = new Vector3(0, 0, 10);
        // One step, with 0.01 seconds left over. The next frame of 0.005 brings no step, so the
        // written place must show unblended. The one after it completes a step, and the velocity,
        // which outlives the jump, moves the body by 0.2.
        scene.World.Frame(0.03);

        top.Transform.Position = new Vector3(5, 1, 0);
        Assert.Equal(new Vector3(5, 1, 0), top.Position);
        scene.World.Frame(0.005);
        Assert.Equal(new Vector3(5, 1, 0), top.Transform.Position);

        scene.World.Frame(0.005);
        Assert.Equal(0.2f, top.Position.Z, 4);
        Assert.Equal(5, top.Transform.Position.X);
    }

    [Fact]
    public void Turning_the_object_in_a_frame_keeps_the_simulated_place()
    {
        top.Velocity = new Vector3(0, 0, 10);
        scene.World.Frame(0.03);
        Assert.Equal(0.1f, top.Transform.Position.Z, 4);

        // The body is at 0.2, but the transform shows 0.1, as half a step is left over. Writing
        // the rotation must not carry the shown 0.1 into the body.
        top.Transform.Rotation = Rotations.AngleAxis(90, Vector3.UnitY);

        Assert.Equal(0.2f, top.Position.Z, 4);
        Assert.Equal(90, Rotations.Angle(Quaternion.Identity, top.Rotation), 2);
    }

    [Fact]
    public void A_jump_keeps_the_turn_that_was_just_written_to_the_transform()
    {
        top.Transform.Rotation = Rotations.AngleAxis(90, Vector3.UnitY);
        top.Position = new Vector3(1, 2, 3);
        scene.Step();

        Assert.Equal(new Vector3(1, 2, 3), top.Transform.Position);
        Assert.Equal(90, Rotations.Angle(Quaternion.Identity, top.Transform.Rotation), 2);
    }

    [Fact]
    public void A_held_body_follows_the_object_that_carries_it()
    {
        var launcher = scene.Object("launcher", new Vector3(1, 0, 0));
        top.IsKinematic = true;
        top.Transform.SetParent(launcher.Transform);
        scene.Step(2);

        // The top hangs at (-1, 0, 0) from the launcher. A quarter turn about y makes that (0, 0,
        // 1), which is (1, 0, 1) in the world. The ray shows that the collider came along too.
        launcher.Transform.Rotation = Rotations.AngleAxis(90, Vector3.UnitY);
        scene.Step();

        Assert.InRange((top.Position - new Vector3(1, 0, 1)).Length(), 0, 1e-5f);
        Assert.True(scene.Physics.RayCast(new Vector3(1, 5, 1), -Vector3.UnitY, 10, out var hit));
        Assert.Equal(top, hit.Collider.Body);
    }

    [Fact]
    public void A_collider_that_turns_against_its_body_keeps_its_direction_and_its_contact()
    {
        scene.Physics.Gravity = new Vector3(0, -9.81f, 0);
        scene.Ground(material: new PhysicsMaterial { DynamicFriction = 0.2f });
        top.Position = new Vector3(0, 0.4f, 0);
        var root = scene.Object("skirt", parent: top.Object);
        // With the body at 0.4 the box reaches exactly down to the ground.
        var skirt = root.Add(new BoxCollider { Center = new Vector3(0, -0.3f, 0), Size = new Vector3(0.3f, 0.2f, 1.2f) });
        var contacts = root.Add(new ContactCounter());
        for (var i = 0; i < 500; i++)
        {
            var turned = Rotations.AngleAxis(i * 7, Vector3.UnitY);
            top.MoveRotation(turned);
            top.AngularVelocity = Vector3.Zero;
            // Undoes the body's turn, so the box keeps pointing along z in the world. Turned with
            // the body, it would end at 253 degrees and the ray would miss it.
            root.Transform.LocalRotation = Quaternion.Inverse(turned);
            scene.Step();
        }

        var skirtEnd = top.Position + new Vector3(0, -0.3f, 0.55f);
        Assert.True(scene.Physics.RayCast(skirtEnd + Vector3.UnitY, -Vector3.UnitY, 2, out var hit));
        Assert.Equal(skirt, hit.Collider);
        // A single begin in 500 steps means that the turning never broke the contact.
        Assert.Equal(1, contacts.Begins);
        Assert.True(contacts.Touched);
    }

    [Fact]
    public void A_collider_that_turned_while_it_was_off_is_found_where_it_is()
    {
        var arm = scene.Object("arm", parent: top.Object).Add(new BoxCollider { Center = new Vector3(0, 0, 3) });
        arm.Enabled = false;
        scene.Step();
        arm.Transform.LocalRotation = Rotations.AngleAxis(90, Vector3.UnitY);
        scene.Step();

        // No step comes between this and the ray, so enabling alone must bring the collider to its
        // present pose, its centre turned from (0, 0, 3) to (3, 0, 0).
        arm.Enabled = true;

        Assert.True(scene.Physics.RayCast(new Vector3(3, 5, 0), -Vector3.UnitY, 9, out var hit));
        Assert.Equal(arm, hit.Collider);
    }

    private sealed class PoseRecorder : Component, IPhysicsStep
    {
        public List<float> Seen { get; } = [];

        public void PhysicsStep() => Seen.Add(Transform.Position.Z);
    }
}
