namespace Kestrun.Whirlix;

/// <summary>How fast the drawn top turns.</summary>
public static class WhirlixVisualSpinRate
{
    public static float DegreesPerSecondFromRpm(float rpm) => MathF.Max(rpm, 0) * 6;

    /// <param name="floorRate">The spin that a tipping top keeps, whatever its speed.</param>
    public static float TargetSpinRate(float speedKmh, WhirlixPhase phase, WhirlixHandlingSO handling, float floorRate) =>
        MathF.Max(floorRate, phase.IsMoving() ? handling.VisualSpinDegreesPerSecond(speedKmh) : 0);
}
