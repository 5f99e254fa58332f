namespace Kestrun.Whirlix;

/// <summary>
/// Keeps a fast, light top on bumpy ground. For a moment after it lost the ground, and after it landed, it may leave the
/// large-scale slope only slowly; what is thrown up on purpose flies on.
/// </summary>
public sealed class GroundAdherence(WhirlixMotion motion, GroundContacts contacts) : RunPart
{
    /// <summary>Shorter flights are no landings.</summary>
    private const float LeastFlightSeconds = 0.1f;

    /// <summary>The contact normal without the bumps.</summary>
    private Vector3 broadNormal = Vector3.UnitY;
    private float flightSeconds;
    private float landingGuardSeconds;

    /// <summary>Seconds since the whirlix last counted as on the ground; 0 while it does.</summary>
    public float AirborneSeconds { get; private set; }

    public void Update(float delta)
    {
        AirborneSeconds = contacts.IsRecent ? 0 : AirborneSeconds + delta;
        if (contacts.IsTouching)
            FollowGround(delta);
        else
            LeaveGround(delta);

        GuardLanding(delta);
    }

    public override void Reset()
    {
        broadNormal = Vector3.UnitY;
        AirborneSeconds = flightSeconds = landingGuardSeconds = 0;
    }

    private void FollowGround(float delta)
    {
        var travelled = motion.PlanarVelocity.Length() * delta;
        broadNormal = SurfaceNormals.BlendByDistance(
            broadNormal, contacts.Normal, travelled, motion.Handling.GroundHopMacroNormalLengthMeters);
        if (flightSeconds >= LeastFlightSeconds)
            landingGuardSeconds = motion.Handling.LandingPopGuardSeconds;

        flightSeconds = 0;
    }

    private void LeaveGround(float delta)
    {
        flightSeconds += delta;
        var handling = motion.Handling;
        if (handling.EnableGroundHopGuard && !motion.IsThrown && flightSeconds < handling.GroundHopGuardWindowSeconds + (delta / 2))
            motion.Velocity = Separation.Limit(motion.Velocity, broadNormal, handling.GroundHopMaxSeparationMps);
    }

    private void GuardLanding(float delta)
    {
        if (landingGuardSeconds <= 0)
            return;

        landingGuardSeconds -= delta;
        if (!motion.IsThrown)
            motion.Velocity = Separation.Limit(motion.Velocity, contacts.Normal, motion.Handling.LandingPopMaxSeparationMps);
    }
}
