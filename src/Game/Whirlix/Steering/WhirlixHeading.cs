namespace Kestrun.Whirlix;

/// <summary>Turns the body to where it travels, bent towards the stick and leaning forward with speed.</summary>
public sealed class WhirlixHeading(WhirlixMotion motion, GroundProbe ground, WhirlixSteering steering) : RunPart
{
    private Vector3? heading;

    /// <summary>Of length 1, along the ground: where the whirlix moves or, nearly at rest, where it faces.</summary>
    public Vector3 Travel
    {
        get
        {
            var normal = ground.SupportNormal;
            var velocity = motion.Velocity.ProjectOnPlane(normal);
            if (velocity.Length() >= motion.Handling.MinSteerSpeedMps)
                return Vector3.Normalize(velocity);

            var facing = Vector3.Transform(Vector3.UnitZ, motion.Rotation).ProjectOnPlane(normal).NormalizedOrZero();
            return facing == Vector3.Zero ? Vector3.UnitZ : facing;
        }
    }

    public void Apply(float delta)
    {
        var handling = motion.Handling;
        var lean = Rotations.AngleAxis(HeadingRules.LeanAngle(motion.SpeedKmh, handling), Vector3.UnitX);
        var target = SurfaceNormals.LookOnPlane(SmoothHeading(delta), ground.SupportNormal) * lean;
        var blend = Smoothing.Share(handling.OrientationBlendRate, delta);
        motion.Turn(Rotations.Slerp(motion.Rotation, target, blend));
    }

    public override void Reset() => heading = null;

    private Vector3 SmoothHeading(float delta)
    {
        var handling = motion.Handling;
        var wanted = Travel;

        // A whirlix that tips over has no heading that a stick could bend.
        if (motion.SpeedKmh >= handling.TipStartSpeedKmh && steering.Input is { } input)
            wanted = HeadingRules.BendToStick(wanted, input, handling.SteerLeanWeight);

        heading = Smoothing.Turn(heading, wanted, handling.SteerLeanEaseRate, delta);
        return heading.Value;
    }
}
