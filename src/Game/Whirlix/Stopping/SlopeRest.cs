namespace Kestrun.Whirlix;

/// <summary>
/// A whirlix that has stopped on a hillside stays about where it lies. Round as it is, it would roll all the way down and out of the
/// picture. On level ground it topples undisturbed.
/// </summary>
public sealed class SlopeRest(WhirlixMotion motion, GroundProbe ground) : RunPart
{
    public void Hold()
    {
        var handling = motion.Handling;
        if (handling.StoppedRollMps > 0 && ground.Slope.IsAtLeast(handling.StoppedRollMinSlopeDeg))
            motion.Body.LinearDamping = 9.81f * MathF.Sin(float.DegreesToRadians(ground.Slope.Degrees)) / handling.StoppedRollMps;
    }

    public override void Reset() => motion.Body.LinearDamping = 0;
}
