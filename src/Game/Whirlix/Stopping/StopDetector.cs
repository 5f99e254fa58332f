namespace Kestrun.Whirlix;

public enum StopDecision
{
    GoOn,

    /// <summary>Slow for too long: bring the whirlix to rest.</summary>
    Brake,

    /// <summary>At rest: the run is over.</summary>
    Stop,
}

/// <summary>
/// Tells when a run has come to rest: it counts the time that the whirlix spends nearly still, creeping, or just too slow.
/// The first two count only once it was fast enough to have really started.
/// </summary>
public sealed class StopDetector : RunPart
{
    private float stopHold;
    private float creepHold;
    private float failsafeHold;

    /// <summary>Nearly still, or creeping, after it was fast enough.</summary>
    public bool IsSlow => stopHold > 0 || creepHold > 0;

    public StopDecision Update(float speedKmh, float peakSpeedKmh, float delta, WhirlixHandlingSO handling)
    {
        var decision = peakSpeedKmh >= handling.CreepTopSpeedKmh ? UpdateBands(speedKmh, delta, handling) : StopDecision.GoOn;

        // Without the failsafe, a launch that something held back from the first step on would never end.
        return decision == StopDecision.GoOn && IsFailsafeDue(speedKmh, delta, handling) ? StopDecision.Brake : decision;
    }

    public override void Reset() => stopHold = creepHold = failsafeHold = 0;

    /// <summary>The timers and their limits, for the log.</summary>
    public string Describe(WhirlixHandlingSO handling) => string.Create(
        CultureInfo.InvariantCulture,
        $"hold={stopHold:F2}/{handling.StopHoldSeconds:F2}s creep={creepHold:F2}/{handling.StopCreepHoldSeconds:F2}s "
        + $"failsafe={failsafeHold:F2}/{handling.StopFailsafeHoldSeconds:F2}s");

    /// <summary>The same for the log of each step.</summary>
    public string DescribeStep(WhirlixHandlingSO handling, bool isBraking) => string.Create(
        CultureInfo.InvariantCulture,
        $"hold={stopHold:F3}/{handling.StopHoldSeconds:F2}s creep={creepHold:F3}/{handling.StopCreepHoldSeconds:F2}s "
        + $"failsafeTimer={failsafeHold:F2}s braking={isBraking}");

    private StopDecision UpdateBands(float speedKmh, float delta, WhirlixHandlingSO handling)
    {
        if (speedKmh <= handling.StopSpeedKmh)
        {
            creepHold = 0;
            stopHold += delta;
            return IsReached(stopHold, handling.StopHoldSeconds) ? StopDecision.Stop : StopDecision.GoOn;
        }

        if (speedKmh < handling.CreepTopSpeedKmh)
        {
            // The hold goes on where it was: a top that wavers around the stop speed must come to an end too.
            creepHold += delta;
            return handling.StopCreepHoldSeconds > 0 && IsReached(creepHold, handling.StopCreepHoldSeconds)
                ? StopDecision.Brake
                : StopDecision.GoOn;
        }

        stopHold = creepHold = 0;
        return StopDecision.GoOn;
    }

    private bool IsFailsafeDue(float speedKmh, float delta, WhirlixHandlingSO handling)
    {
        failsafeHold = handling.EnableStopFailsafe && speedKmh < handling.StopFailsafeSpeedKmh ? failsafeHold + delta : 0;
        return failsafeHold > 0 && IsReached(failsafeHold, handling.StopFailsafeHoldSeconds);
    }

    // Steps of 0.02 add up to a hair less than the limit, which would cost one step more.
    private static bool IsReached(float held, float limit) => held >= limit - 1e-4f;
}
