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
/// Tells when a run has come to rest. It waits until the whirlix was once fast enough to have really started, then
/// counts the time it spends nearly still, creeping, or just too slow.
/// </summary>
public sealed class StopDetector
{
    private float stopHold;
    private float creepHold;
    private float failsafeHold;

    /// <summary>Set from the first step near rest until the next launch; the log then follows every step.</summary>
    public bool IsNearRest { get; private set; }

    public StopDecision Update(float speedKmh, float peakSpeedKmh, float delta, WhirlixHandlingSO handling)
    {
        if (peakSpeedKmh < handling.CreepTopSpeedKmh)
        {
            stopHold = creepHold = failsafeHold = 0;
            return StopDecision.GoOn;
        }

        var decision = UpdateBands(speedKmh, delta, handling);
        if (decision == StopDecision.GoOn && IsFailsafeDue(speedKmh, delta, handling))
            decision = StopDecision.Brake;

        IsNearRest |= decision != StopDecision.GoOn;
        return decision;
    }

    public void Reset()
    {
        stopHold = creepHold = failsafeHold = 0;
        IsNearRest = false;
    }

    /// <summary>The timers and their limits, for the log.</summary>
    public string Describe(float speedKmh, WhirlixHandlingSO handling) => string.Create(
        CultureInfo.InvariantCulture,
        $"speed={speedKmh:F3} km/h band={BandOf(speedKmh, handling)} hold={stopHold:F3}/{handling.StopHoldSeconds:F2}s "
        + $"creep={creepHold:F3}/{handling.StopCreepHoldSeconds:F2}s failsafeTimer={failsafeHold:F2}s");

    private static string BandOf(float speedKmh, WhirlixHandlingSO handling) =>
        speedKmh <= handling.StopSpeedKmh ? "enter" : speedKmh < handling.CreepTopSpeedKmh ? "creep" : "break";

    private StopDecision UpdateBands(float speedKmh, float delta, WhirlixHandlingSO handling)
    {
        if (speedKmh <= handling.StopSpeedKmh)
        {
            IsNearRest = true;
            creepHold = 0;
            stopHold += delta;
            return IsReached(stopHold, handling.StopHoldSeconds) ? StopDecision.Stop : StopDecision.GoOn;
        }

        if (speedKmh < handling.CreepTopSpeedKmh)
        {
            // The hold goes on where it was: a top that wavers around the stop speed must come to an end too.
            IsNearRest = true;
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
