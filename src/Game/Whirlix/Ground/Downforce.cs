using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Presses a fast top onto the ground and pulls it down in the air. What the press adds to friction is taken off again,
/// so that speed itself never brakes.
/// </summary>
public sealed class Downforce(WhirlixMotion motion, GroundContacts contacts, GroundAdherence adherence, PhysicsWorld physics) : RunPart
{
    private float compensation = 1;
    private long compensatedStep = -1;

    /// <summary>What was added in this step, in m/s².</summary>
    public float Acceleration { get; private set; }

    /// <summary>The factor on the ground's friction in this step.</summary>
    public float FrictionCompensation => compensatedStep == motion.Step ? compensation : 1;

    public void Apply()
    {
        Acceleration = 0;
        var handling = motion.Handling;
        if (!handling.EnableSpeedDownforce)
            return;

        if (adherence.AirborneSeconds == 0)
            PressOntoGround(StickG());
        else
            PullDown();
    }

    /// <summary>What accelerates a whirlix that has been in the air for so long, gravity included.</summary>
    public Vector3 PullInAir(float airborneSeconds, float verticalSpeed) =>
        physics.Gravity * (1 + (motion.Handling.EnableSpeedDownforce ? AirExtraG(airborneSeconds, verticalSpeed) : 0));

    public override void Reset() => (Acceleration, compensation, compensatedStep) = (0, 1, -1);

    private void PressOntoGround(float stick)
    {
        var gravity = physics.Gravity.Length();
        Acceleration = gravity * stick;
        motion.Body.Accelerate(contacts.Normal * -Acceleration);
        if (!motion.Handling.CompensateGroundFriction)
            return;

        compensation = DownforceMath.FrictionCompensation(gravity, Acceleration);
        compensatedStep = motion.Step;
    }

    private void PullDown()
    {
        var extra = AirExtraG(adherence.AirborneSeconds, motion.Velocity.Y);
        Acceleration = physics.Gravity.Length() * extra;
        motion.Body.Accelerate(physics.Gravity * extra);
    }

    private float AirExtraG(float airborneSeconds, float verticalSpeed)
    {
        var handling = motion.Handling;
        return DownforceMath.AirExtraG(
            airborneSeconds, handling.AirExtraRampInSeconds, handling.AirExtraG, StickG(), verticalSpeed, handling.DownforceMaxFallSpeedMps);
    }

    /// <summary>None while something throws the whirlix up: a jump goes as far as its speed carries it.</summary>
    private float StickG()
    {
        if (motion.IsThrown)
            return 0;

        var handling = motion.Handling;
        var fraction = DownforceMath.StickFraction(
            motion.SpeedKmh, handling.StickLowSpeedKmh, handling.StickHighSpeedKmh, handling.StickSpeedCurve);
        return DownforceMath.StickAcceleration(fraction, handling.StickHighSpeedG);
    }
}
