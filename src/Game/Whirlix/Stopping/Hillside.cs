namespace Kestrun.Whirlix;

/// <summary>
/// A whirlix that has lost its speed up a hillside would roll down again for seconds and come to rest below, hardly any farther. So its
/// run ends where it turns back.
/// </summary>
public sealed class Hillside(WhirlixMotion motion, GroundProbe ground) : RunPart
{
    private float secondsBack;

    private bool IsRollingBack =>
        ground.IsHit && IsHillside(ground.Slope, motion.Handling)
        && motion.SpeedKmh < motion.Handling.StopFailsafeSpeedKmh
        && Vector3.Dot(motion.PlanarVelocity, ground.Slope.Downhill) > 0;

    /// <summary>Returns whether it has stopped the whirlix.</summary>
    public bool Update(float delta)
    {
        secondsBack = motion.Handling.EnableHillsideStop && IsRollingBack ? secondsBack + delta : 0;
        return secondsBack > 0 && secondsBack >= motion.Handling.StopHoldSeconds;
    }

    public override void Reset() => secondsBack = 0;

    private static bool IsHillside(Slope slope, WhirlixHandlingSO handling) =>
        slope.Degrees >= handling.HillsideStopMinSlopeDeg && slope.Degrees <= handling.HillsideStopMaxSlopeDeg
        && slope.Downhill.Z < handling.HillsideStopMaxAlongCourse;
}
