/*
 * Joins a place and a turn: points are turned first and moved second, and blending two equal poses
 * returns that pose without any rounding.
 */
namespace Engine.Physics.Simulation;

internal readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static readonly Pose Identity = new(Vector3.Zero, Quaternion.Identity);

    public Vector3 Transform(Vector3 point) => Position + Vector3.Transform(point, Rotation);

    public static Pose Between(Pose from, Pose to, float fraction) => from == to
        ? to
        : new Pose(Vector3.Lerp(from.Position, to.Position, fraction), Rotations.Slerp(from.Rotation, to.Rotation, fraction));
}
