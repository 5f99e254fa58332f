using Engine.Physics;

namespace Kestrun.Whirlix;

public enum ImpactDecision
{
    None,
    SpeedExempt,
    Speed,
    HardStop,
    GrazeExempt,
    Graze,
    Closure,
}

/// <summary>
/// One hit, measured along the ground. A graze of 0 degrees slides along the obstacle, one of 90 hits it head-on; closure
/// is the speed into it.
/// </summary>
public readonly record struct Impact(
    float ApproachKmh, float PostImpactKmh, float MinGrazeDeg, float MaxGrazeDeg, float ClosureMps)
{
    public float SpeedLossKmh => MathF.Max(ApproachKmh - PostImpactKmh, 0);

    /// <param name="points">Where the two touch. Without usable points the hit counts as head-on.</param>
    /// <param name="approach">The planar velocity before the hit.</param>
    /// <param name="speedKmh">The planar speed after it.</param>
    public static Impact Measure(ReadOnlySpan<ContactPoint> points, Vector3 approach, float speedKmh)
    {
        var speed = approach.Length();
        var (least, most) = (90f, 0f);
        foreach (var point in points)
        {
            var graze = MathF.Abs(90 - Vectors.AngleBetween(approach, point.Normal));
            (least, most) = (MathF.Min(least, graze), MathF.Max(most, graze));
        }

        if (points.IsEmpty)
            most = 90;

        return new Impact(Speed.ToKmh(speed), speedKmh, least, most, speed * MathF.Sin(float.DegreesToRadians(most)));
    }

    /// <summary>The first rule that applies decides.</summary>
    public ImpactDecision Judge(WhirlixHandlingSO handling)
    {
        var hasAngles = handling.EnableImpactSpeedAngleDisassembly;
        var hasExemptions = handling.EnableImpactGrazeSpeedExemption;
        if (hasExemptions && ApproachKmh < handling.ImpactDisassemblySpeedExemptMinKmh)
            return ImpactDecision.SpeedExempt;
        if (hasAngles && ApproachKmh > handling.ImpactDisassemblySpeedThresholdKmh)
            return ImpactDecision.Speed;
        if (handling.ImpactDisassemblyHardStopSpeedLossKmh > 0 && SpeedLossKmh >= handling.ImpactDisassemblyHardStopSpeedLossKmh)
            return ImpactDecision.HardStop;
        if (hasExemptions && MinGrazeDeg < handling.ImpactDisassemblyGrazeExemptMaxDeg)
            return ImpactDecision.GrazeExempt;
        if (hasAngles && MaxGrazeDeg > handling.ImpactDisassemblyGrazeAngleThresholdDeg)
            return ImpactDecision.Graze;
        return ClosureMps >= handling.ImpactDisassemblyThresholdClosureMps ? ImpactDecision.Closure : ImpactDecision.None;
    }
}
