using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>What cameras and effects ask of a run.</summary>
public sealed partial class WhirlixController
{
    public RigidBody Body => motion.Body;

    public bool IsBoostActive => boost.IsActive;

    /// <summary>What the whirlix stands upright on: the ground, and in the air the world.</summary>
    public Vector3 GetSupportNormal() => ground.SupportNormal;

    /// <summary>How much wider the run is seen right now; null for no more than usual.</summary>
    public ViewKick? ActiveViewKick =>
        boost.IsActive ? new(Handling.PlayerBoostFovBonusDegrees, Handling.PlayerBoostFovBlendInSeconds, Handling.PlayerBoostFovBlendOutSeconds)
        : HasJustLeftRamp ? new(Handling.RampFovKickBonusDegrees, Handling.RampFovKickBlendInSeconds, Handling.RampFovKickBlendOutSeconds)
        : null;

    private bool HasJustLeftRamp => contacts.WasRamp && IsAirborne
        && contacts.StepsSince(motion.Step) * Clock.FixedDelta <= Handling.RampFovKickHoldSeconds;
}
