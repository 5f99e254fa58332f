using Kestrun.Whirlix;

namespace Game.Presentation;

/// <summary>Turns what is below it around the place that the whirlix is pulled away from, some of the way to where the launcher aims.</summary>
[ExecutionOrder(LateOrder.CameraRig)]
internal sealed class AimingView : Component, ILateUpdate
{
    /// <summary>With the whole aim the launcher would seem to stand still and the world to turn.</summary>
    private const float AimShare = 0.45f;

    /// <summary>A hand that trembles doesn't shake the view.</summary>
    private const float TurnSeconds = 0.12f;

    private WhirlixLauncherController launcher = null!;
    private Transform? seen;
    private Vector3 rest;
    private Damped yaw;

    public void LateUpdate()
    {
        // Without a shell there is nothing to pull yet.
        var anchor = launcher.PullAnchor;
        if (anchor == launcher.Transform)
            return;

        var place = launcher.Transform.InverseTransformPoint(anchor.Position);
        // Each launcher has its own.
        if (seen != anchor)
            (seen, rest) = (anchor, place);

        var aim = (Quaternion.Inverse(launcher.Transform.Rotation) * anchor.Rotation).ToEuler().Y;
        yaw.FollowAngle(Numbers.DeltaAngle(0, aim) * AimShare, TurnSeconds, World.Clock.Delta);
        var turn = Rotations.AngleAxis(yaw.Value, Vector3.UnitY);
        Transform.SetLocalPose(place - Vector3.Transform(rest, turn), turn);
    }

    protected override void OnCreated() => launcher = Object.RequireInParents<WhirlixLauncherController>();
}
