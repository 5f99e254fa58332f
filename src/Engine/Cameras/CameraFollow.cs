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
