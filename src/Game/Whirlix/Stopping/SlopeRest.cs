namespace Kestrun.Whirlix;

/// <summary>
/// A whirlix that has stopped on a hillside stays about where it lies. Round as it is, it would roll all the way down and out of the
/// picture. On level ground it topples undisturbed.
/// </summary>
public sealed class SlopeRest(WhirlixMotion motion, GroundProbe ground) : RunPart
{
    private const float RollMps = 0.25f;
    private const float LeastDegrees = 8;

    public override void EndRun(WhirlixPhase end)
    {
        if (end == WhirlixPhase.Stopped && ground.Slope.IsAtLeast(LeastDegrees))
            motion.Body.LinearDamping = 9.81f * MathF.Sin(float.DegreesToRadians(ground.Slope.Degrees)) / RollMps;
    }

    public override void Reset() => motion.Body.LinearDamping = 0;
}
