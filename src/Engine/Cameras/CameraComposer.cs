namespace Engine.Cameras;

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
