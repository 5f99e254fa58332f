namespace Engine.Cameras;

/// <summary>
/// A view that the scene offers. The <see cref="CameraBrain"/> shows the enabled one with the highest priority, of equals
/// the one enabled last. By itself it looks from where its object stands; a <see cref="CameraFollow"/> and a
/// <see cref="CameraComposer"/> beside it move and turn the object after their targets.
/// </summary>
public sealed class VirtualCamera : Component
{
    private CameraFollow? follow;
    private CameraComposer? composer;
    private Transform? lookAt;

    public int Priority { get; set; }

    public Lens Lens { get; set; } = new();

    /// <summary>What <see cref="CameraFollow"/> follows.</summary>
    public Transform? Target { get; set; }

    /// <summary>What <see cref="CameraComposer"/> looks at: the target, unless another was set. Null returns to the target.</summary>
    public Transform? LookAt
    {
        get => lookAt.OrNull() ?? Target.OrNull();
        set => lookAt = value;
    }

    /// <summary>Puts the camera there at once. Damped movement goes on from this pose.</summary>
    public void ForcePose(Vector3 position, Quaternion rotation) => Transform.SetPose(position, rotation);

    internal void Follow(float delta)
    {
        follow = follow.OrNull() ?? Object.Get<CameraFollow>();
        composer = composer.OrNull() ?? Object.Get<CameraComposer>();
        if (follow is { IsRunning: true } && Target.Exists())
            follow.Move(Target, delta);

        if (composer is { IsRunning: true } && LookAt is { } seen)
            composer.Turn(seen, delta);
    }

    protected override void OnEnabled() => VirtualCameras.Of(World).Add(this);

    protected override void OnDisabled() => VirtualCameras.Of(World).Remove(this);
}
