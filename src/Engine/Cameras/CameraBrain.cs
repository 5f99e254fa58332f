using Engine.Graphics;
using Engine.Motion;

namespace Engine.Cameras;

/// <summary>
/// Sits on a real camera and gives it pose and lens of the best <see cref="VirtualCamera"/> once a frame, after everything
/// that a camera may look at has moved. When another becomes the best, the view glides there. Switch it off to move the
/// real camera by hand.
/// </summary>
[ExecutionOrder(LateOrder.CameraBrain)]
public sealed class CameraBrain : Component, ILateUpdate
{
    private VirtualCameras virtualCameras = null!;
    private Camera camera = null!;
    private CameraBlend blend;

    /// <summary>Seconds that a change of camera takes; 0 cuts.</summary>
    public float DefaultBlendSeconds { get; set; } = 1;

    /// <summary>
    /// Asked at each change with the camera before (if any), the new one and the default seconds; answers how long this
    /// change takes.
    /// </summary>
    public Func<VirtualCamera?, VirtualCamera, float, float>? BlendOverride { get; set; }

    /// <summary>How the next change of camera goes.</summary>
    public Ease BlendEase { get; set; } = Ease.InOutSine;

    /// <summary>The virtual camera that is shown, or that the view glides to.</summary>
    public VirtualCamera? Current { get; private set; }

    /// <summary>Forgets the current camera and any change under way: the next frame cuts to the best one.</summary>
    public void ResetState()
    {
        Current = null;
        blend = default;
    }

    public void LateUpdate()
    {
        virtualCameras.Follow(World.Clock.Delta);
        if (virtualCameras.Best is not { } best)
            return;

        if (best != Current)
            Change(best);

        blend.Advance(World.Clock.Delta);
        blend.Show(best, camera);
    }

    protected override void OnCreated()
    {
        virtualCameras = VirtualCameras.Of(World);
        camera = Object.Require<Camera>();
    }

    private void Change(VirtualCamera next)
    {
        // Without a camera before there is nothing to glide from, but whoever overrides blends still learns of it.
        var seconds = Current is null ? 0 : DefaultBlendSeconds;
        seconds = BlendOverride?.Invoke(Current, next, seconds) ?? seconds;
        blend = seconds > 0 ? new CameraBlend(camera, next, seconds, BlendEase) : default;
        Current = next;
    }
}

/// <summary>
/// A view on its way to a virtual camera. It remembers how far the picture was from the new camera and lets that gap
/// shrink, so it may start in the middle of another blend and end at a moving camera.
/// </summary>
internal struct CameraBlend
{
    private readonly Vector3 positionGap;
    private readonly Quaternion rotationGap;
    private readonly Lens lens;
    private readonly float seconds;
    private readonly Ease ease;
    private float time;

    public CameraBlend(Camera camera, VirtualCamera next, float seconds, Ease ease)
    {
        positionGap = camera.Transform.Position - next.Transform.Position;
        rotationGap = camera.Transform.Rotation * Quaternion.Inverse(next.Transform.Rotation);
        lens = Lens.Of(camera);
        this.seconds = seconds;
        this.ease = ease;
    }

    private readonly bool IsRunning => time < seconds;

    public void Advance(float delta) => time += delta;

    public readonly void Show(VirtualCamera next, Camera camera)
    {
        var (position, rotation) = (next.Transform.Position, next.Transform.Rotation);
        if (!IsRunning)
        {
            camera.Transform.SetPose(position, rotation);
            next.Lens.Apply(camera);
            return;
        }

        var left = 1 - Easing.At(ease, time / seconds);
        camera.Transform.SetPose(
            position + (positionGap * left),
            Quaternion.Normalize(Rotations.Slerp(Quaternion.Identity, rotationGap, left) * rotation));
        Lens.Lerp(next.Lens, lens, left).Apply(camera);
    }
}
