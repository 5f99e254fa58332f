namespace Kestrun.Whirlix;

/// <summary>Which flip the stick asks for, and about which axis it turns.</summary>
public static class FlipRules
{
    /// <summary>Steeper ramps bend the axis no further.</summary>
    private const float SteepRampDegrees = 55;

    /// <summary>A corkscrew gets at most so many times its share.</summary>
    private const float MostCorkscrewGrowth = 1.6f;

    private static readonly (Vector2 Stick, RampStuntTriggerType Flip)[] Choices =
    [
        (Vector2.UnitY, RampStuntTriggerType.BackFlip),
        (-Vector2.UnitY, RampStuntTriggerType.FrontFlip),
        (-Vector2.UnitX, RampStuntTriggerType.LeftSideFlip),
        (Vector2.UnitX, RampStuntTriggerType.RightSideFlip),
    ];

    public static bool IsSideways(this RampStuntTriggerType flip) =>
        flip is RampStuntTriggerType.LeftSideFlip or RampStuntTriggerType.RightSideFlip;

    /// <summary>The one that the stick points to; a front flip when it is let go. Slanted exactly, up and down win.</summary>
    public static RampStuntTriggerType Choose(Vector2 stick, float deadzone)
    {
        var (best, chosen) = (0f, RampStuntTriggerType.FrontFlip);
        if (stick.Length() < deadzone)
            return chosen;

        foreach (var (direction, flip) in Choices)
        {
            if (Vector2.Dot(stick, direction) > best)
                (best, chosen) = (Vector2.Dot(stick, direction), flip);
        }

        return chosen;
    }

    /// <summary>In the world, of length 1. Positive turns about it are the flip.</summary>
    /// <param name="flip">Which one.</param>
    /// <param name="travel">Where the whirlix flies.</param>
    /// <param name="rampUp">Out of the ramp that it came from.</param>
    /// <param name="body">Its rotation.</param>
    /// <param name="velocity">Of the body.</param>
    /// <param name="settings">How much each of them counts.</param>
    public static Vector3 Axis(
        RampStuntTriggerType flip, Vector3 travel, Vector3 rampUp, Quaternion body, Vector3 velocity, WhirlixRampStuntSO settings)
    {
        var ahead = travel.Planar().NormalizedOrZero() is var along && along != Vector3.Zero ? along : Vector3.UnitZ;
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        var steepness = MathF.Min(Vectors.AngleBetween(rampUp, Vector3.UnitY) / SteepRampDegrees, 1);
        var attitude = settings.AttitudeInfluencePercent / 100;
        if (flip.IsSideways())
        {
            var roll = Blend(ahead, ahead.ProjectOnPlane(rampUp), 0.35f * steepness);
            roll = Blend(roll, Vector3.Transform(Vector3.UnitZ, body).Planar(), attitude / 2);
            var diagonal = settings.SideDiagonalBlendPercent / 100;
            return flip == RampStuntTriggerType.LeftSideFlip
                ? Vectors.Slerp(roll, right, diagonal)
                : -Vectors.Slerp(roll, -right, diagonal);
        }

        var pitch = Blend(right, Vector3.Cross(rampUp, ahead), 0.65f * steepness);
        pitch = Blend(pitch, Vector3.Transform(Vector3.UnitX, body).ProjectOnPlane(ahead), attitude);
        if (settings.EnableCorkscrew)
            pitch = Vectors.Slerp(pitch, ahead, settings.CorkscrewBlendPercent / 100 * CorkscrewGrowth(velocity.Planar(), body, right));

        return flip == RampStuntTriggerType.BackFlip ? -pitch : pitch;
    }

    /// <summary>How many times its share a corkscrew gets: more, the more the whirlix drifts or leans to a side.</summary>
    private static float CorkscrewGrowth(Vector3 velocity, Quaternion body, Vector3 right)
    {
        var drift = MathF.Abs(Vector3.Dot(velocity, right)) / MathF.Max(velocity.Length(), 0.01f);
        var lean = MathF.Abs(Vector3.Dot(Vector3.Transform(Vector3.UnitY, body), right));
        return MathF.Min(1 + (0.75f * drift) + (0.5f * lean), MostCorkscrewGrowth);
    }

    /// <summary>Between two axes, whichever way the second points.</summary>
    private static Vector3 Blend(Vector3 axis, Vector3 other, float share) => other.LengthSquared() < 1e-8f
        ? axis
        : Vectors.Slerp(axis, Vector3.Dot(axis, other) < 0 ? -other : other, share);
}
