namespace Kestrun.Whirlix;

/// <summary>Where the body faces and how far it leans forward. What moves it is the velocity alone.</summary>
public static class HeadingRules
{
    /// <summary>Bends the travel direction towards the stick.</summary>
    public static Vector3 BendToStick(Vector3 travel, SteerInput input, float weight)
    {
        var bend = Numbers.SmoothStep(weight * input.Strength);
        return bend > 0 ? Vectors.Slerp(travel, SteerInput.MirrorToFront(input.Direction, travel), bend) : travel;
    }

    /// <summary>In degrees: none at low speed, all of it from the reference speed on.</summary>
    public static float LeanAngle(float speedKmh, WhirlixHandlingSO handling)
    {
        var start = handling.MinSpeedKmhForLean;
        var end = MathF.Max(handling.LeanReferenceSpeedKmh, start + 0.01f);
        return MathF.Max(handling.MaxLeanAngleDeg, 0) * Numbers.SmoothStep((speedKmh - start) / (end - start));
    }
}
