/*
 * Fixes the conventions of poses and rotations that other code can rely on: Z is forward, Y is up,
 * and angles are degrees given as pitch, yaw and roll. Results are compared through Near, which
 * allows for rounding.
 */
namespace Engine.Tests.Objects;

public sealed class TransformTests
{
    [Fact]
    public void A_new_parent_keeps_the_world_pose()
    {
        using var world = new GameWorld();
        var scene = world.Scenes.Create("Test");
        var parent = new SceneObject("parent", scene).Transform;
        parent.SetPose(new Vector3(1, 2, 3), Rotations.FromEuler(10, 90, 0));
        parent.LocalScale = new Vector3(2);
        var child = new SceneObject("child", scene).Transform;
        child.SetPose(new Vector3(-4, 0, 5), Rotations.FromEuler(0, 45, 20));

        child.SetParent(parent);

        Near(new Vector3(-4, 0, 5), child.Position);
        // The parent is scaled by 2, so the child's local scale has to become 0.5 for the world
        // scale to stay 1.
        Near(Vector3.One, child.LossyScale);
        Assert.Equal(0, Rotations.Angle(Rotations.FromEuler(0, 45, 20), child.Rotation), 0.1f);
        Near(child.LocalPosition, parent.InverseTransformPoint(new Vector3(-4, 0, 5)));
    }

    [Fact]
    public void Positive_yaw_turns_from_forward_to_the_right()
    {
        Near(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, 90, 0)));
        // Positive pitch turns forward downwards.
        Near(-Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(90, 0, 0)));
    }

    /// <summary>
    /// 340 has to come back as 340 and not as -20. At a pitch of 90, yaw and roll turn about the
    /// same axis, and the whole turn is expected in yaw.
    /// </summary>
    [Theory]
    [InlineData(20, 140, 0)]
    [InlineData(340, 10, 30)]
    [InlineData(90, 50, 0)]
    public void Angles_survive_the_way_through_a_rotation(float pitch, float yaw, float roll) =>
        Near(new Vector3(pitch, yaw, roll), Rotations.FromEuler(pitch, yaw, roll).ToEuler(), 0.05f);

    [Fact]
    public void Looking_along_a_direction_keeps_the_top_up()
    {
        var look = Rotations.Look(new Vector3(1, 0, 1));

        Near(Vector3.Normalize(new Vector3(1, 0, 1)), Vector3.Transform(Vector3.UnitZ, look));
        Near(Vector3.UnitY, Vector3.Transform(Vector3.UnitY, look));
    }

    /// <summary>
    /// Compares by distance, so the tolerance covers the three components together.
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{actual} is not {expected}");
}
