#pragma warning disable CS0067 // Raised once the bodies below are there.
using Engine.Motion;
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Turns the player's one gesture into a run: pull back, aim, let go. Between runs it holds the whirlix, on show or ready to
/// be pulled.
/// </summary>
public sealed class WhirlixLauncherController : Component
{
    /// <summary>Another whirlix stands on the launcher, or none. Whoever follows the whirlix binds to the new one.</summary>
    public event Action? WhirlixChanged;

    /// <summary>The whirlix leaves the launcher with this call; it does not run yet.</summary>
    public event Action? Launched;

    public WhirlixController? CurrentWhirlix { get; private set; }

    /// <summary>What the whirlix is pulled away from; cameras look at it too.</summary>
    public Transform PullAnchor => Transform;

    public bool IsPulling { get; private set; }

    /// <summary>How far the launcher is pulled, 0 to 100.</summary>
    public float ChargePercent { get; private set; }

    /// <summary>The whirlix is on its way onto the launcher or off it.</summary>
    public bool IsMountPoseAnimating { get; private set; }

    public float BaseLaunchPower => CurrentWhirlix?.BaseLaunchPower ?? LaunchPowerBreakdown.Default.Base;

    /// <summary>Takes a new whirlix, or none.</summary>
    public void AssignWhirlixBody(RigidBody? body) => throw new NotSupportedException();

    /// <summary>Shows the whirlix for upgrades, before a run.</summary>
    public void RequestUpgradePhase() => CurrentWhirlix?.EnterUpgrade();

    /// <summary>Makes the whirlix ready to be pulled. A press that the player is holding goes on as a pull.</summary>
    public void RequestAttachedPhase() => CurrentWhirlix?.ReturnToAttached();

    /// <summary>Takes the whirlix back after a run, or out of one.</summary>
    public void ResetAfterRun() => throw new NotSupportedException();

    /// <summary>Takes the steering controls away while something covers a run. They are never shown outside of one.</summary>
    public void SetSteeringControlsVisible(bool visible) => throw new NotSupportedException();

    /// <summary>Lets the shadow below the whirlix vanish.</summary>
    public Tween HideSpinnerShadowTween(float seconds) => throw new NotSupportedException();

    public Tween ShowSpinnerShadowTween(float seconds) => throw new NotSupportedException();

    public void SetSpinnerShadowShown(bool shown) => throw new NotSupportedException();
}
