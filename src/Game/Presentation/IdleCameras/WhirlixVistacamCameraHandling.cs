/*
 * Carries the camera settings over to the virtual camera, its follow and its composer, which must
 * all be on this object when it is created. Each late update writes them again, so a lens or
 * follow offset set elsewhere doesn't last. The speed becomes a smoothed amount that lengthens the
 * offset.
 */
using Engine.Cameras;
using Engine.Content;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>Lets the virtual camera on its object follow the whirlix as <see cref="WhirlixCameraHandlingSO"/> says.</summary>
[ExecutionOrder(LateOrder.CameraRig)]
public sealed class WhirlixVistacamCameraHandling : Component, ILateUpdate
{
    private WhirlixCameraHandlingSO handling = null!;
    private VirtualCamera view = null!;
    private CameraFollow follow = null!;
    private CameraComposer composer = null!;
    private Damped pullback;

    public void LateUpdate()
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        view.Target = whirlix?.Transform;
        view.Lens = handling.Lens;
        follow.Enabled = handling.FollowComponentEnabled;
        follow.Damping = handling.FollowDamping;
        // Without a whirlix the goal is 0, so the camera eases back instead of jumping.
        if (handling.EnableSpeedPullback)
            pullback.Follow(
                whirlix is null ? 0 : handling.EvaluatePullbackAmount(whirlix.GetPlanarSpeedKmh(), whirlix.Phase),
                handling.PullbackSmoothTime,
                World.Clock.Delta);
        else
            pullback.Set(0);

        // Spinning steadily at 57.5 km/h, halfway from 25 to 90, brings the amount to 0.5 and the
        // default offset 5 further out.
        follow.Offset = handling.GetPulledBackFollowOffset(pullback.Value);
        if (!handling.ApplyRotationComposer)
            return;

        composer.Enabled = handling.RotationComposerEnabled;
        composer.TargetOffset = handling.ComposerTargetOffset;
        composer.Damping = handling.ComposerDamping;
    }

    protected override void OnCreated()
    {
        handling = World.Settings<WhirlixCameraHandlingSO>();
        view = Object.Require<VirtualCamera>();
        follow = Object.Require<CameraFollow>();
        composer = Object.Require<CameraComposer>();
    }
}
