namespace Engine.Cameras;

/// <summary>Keeps a <see cref="VirtualCamera"/> at a distance from its target that does not turn with it.</summary>
public sealed class CameraFollow : Component
{
    /// <summary>From the target to the camera, along the axes of the world.</summary>
    public Vector3 Offset { get; set; } = new(0, 0, -10);

    /// <summary>Seconds after which a hundredth of a gap is left; 0 follows rigidly.</summary>
    public float Damping { get; set; } = 1;

    internal void Move(Transform target, float delta) =>
        Transform.Position = Vector3.Lerp(Transform.Position, target.Position + Offset, CameraDamping.Share(Damping, delta));
}

/// <summary>Turns a <see cref="VirtualCamera"/> so that its look-at target stays in the middle of the picture.</summary>
public sealed class CameraComposer : Component
{
    /// <summary>From the target to the point that is looked at, along the axes of the world.</summary>
    public Vector3 TargetOffset { get; set; }

    /// <summary>Seconds after which a hundredth of a turn is left, to the side and up or down; 0 follows rigidly.</summary>
    public Vector2 Damping { get; set; } = new(0.5f, 0.5f);

    internal void Turn(Transform target, float delta)
    {
        var way = target.Position + TargetOffset - Transform.Position;
        if (way.LengthSquared() < 1e-6f)
            return;

        var (now, wanted) = (Transform.Rotation.ToEuler(), Rotations.Look(way).ToEuler());
        Transform.Rotation = Rotations.FromEuler(
            now.X + (Numbers.DeltaAngle(now.X, wanted.X) * CameraDamping.Share(Damping.Y, delta)),
            now.Y + (Numbers.DeltaAngle(now.Y, wanted.Y) * CameraDamping.Share(Damping.X, delta)),
            0);
    }
}

internal static class CameraDamping
{
    /// <summary>The part of a gap that closes in a step. Many short steps close as much as a long one.</summary>
    public static float Share(float damping, float delta) => damping <= 0 ? 1 : 1 - MathF.Pow(0.01f, delta / damping);
}
