namespace Kestrun.Whirlix;

/// <summary>Tells developers, in each step since a run first got slow, what its end waits for.</summary>
public sealed class StopLog(WhirlixMotion motion, StopDetector detector, TipOver tip, DiagnosticsSettings settings) : RunPart
{
    private bool hasBegun;

    public bool IsOn => settings.Run.LogStopDiagnostics && GameLog.IsEnabled;

    public void Write(WhirlixPhase phase, bool isBraking)
    {
        hasBegun |= detector.IsSlow || isBraking;
        if (!hasBegun)
            return;

        var (speed, velocity) = (motion.SpeedKmh, motion.Velocity);
        GameLog.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"[StopDetect] phase={phase} speed={speed:F3} km/h band={BandOf(speed)} {detector.DescribeStep(motion.Handling, isBraking)} "
            + $"unlock={tip.IsFree} tipSettle={tip.IsSettling} v=({velocity.X:F3},{velocity.Y:F3},{velocity.Z:F3})"));
    }

    public override void Reset() => hasBegun = false;

    private string BandOf(float speedKmh) =>
        speedKmh <= motion.Handling.StopSpeedKmh ? "enter"
        : speedKmh < motion.Handling.CreepTopSpeedKmh ? "creep"
        : "break";
}
