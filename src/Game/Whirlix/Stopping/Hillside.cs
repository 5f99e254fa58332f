namespace Kestrun.Whirlix;

/// <summary>
/// A whirlix that has lost its speed up a hillside would roll down again for seconds and come to rest below, hardly any farther. So its
/// run ends where it turns back.
/// </summary>
public sealed class Hillside(WhirlixMotion motion, GroundProbe ground) : RunPart
{
    private const float LeastDegrees = 15;

    /// <summary>Steeper ones give a whirlix enough speed to go on with.</summary>
    private const float MostDegrees = 35;

    /// <summary>The share of the way down that leads along the course. With more of it, it's a descent.</summary>
    private const float DescentAlongCourse = 0.5f;

    private float secondsBack;

    private bool IsRollingBack =>
        ground is { IsHit: true, Slope: { Degrees: >= LeastDegrees and <= MostDegrees, Downhill.Z: < DescentAlongCourse } }
        && motion.SpeedKmh < motion.Handling.StopFailsafeSpeedKmh
        && Vector3.Dot(motion.PlanarVelocity, ground.Slope.Downhill) > 0;

    /// <summary>Returns whether it has stopped the whirlix.</summary>
    public bool Update(float delta)
    {
        secondsBack = IsRollingBack ? secondsBack + delta : 0;
        return secondsBack >= motion.Handling.StopHoldSeconds;
    }

    public override void Reset() => secondsBack = 0;
}
