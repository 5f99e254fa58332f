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
        pullback.Follow(
            whirlix is null ? 0 : handling.EvaluatePullbackAmount(whirlix.GetPlanarSpeedKmh(), whirlix.Phase),
            handling.PullbackSmoothTime,
            World.Clock.Delta);
        follow.Offset = handling.GetPulledBackFollowOffset(pullback.Value);
    }

    protected override void OnCreated()
    {
        handling = World.Settings<WhirlixCameraHandlingSO>();
        view = Object.Require<VirtualCamera>();
        follow = Object.Require<CameraFollow>();
        composer = Object.Require<CameraComposer>();
        view.Lens = handling.Lens;
        follow.Damping = handling.FollowDamping;
        composer.TargetOffset = handling.ComposerTargetOffset;
        composer.Damping = handling.ComposerDamping;
    }
}
