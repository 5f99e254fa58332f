namespace Engine;

public static class Vectors
{
    /// <summary>Zero for vectors too short to have a direction, instead of something infinite.</summary>
    public static Vector3 NormalizedOrZero(this Vector3 vector)
    {
        var length = vector.Length();
        return length > 1e-5f ? vector / length : Vector3.Zero;
    }

    /// <summary>The part along the ground: height set to zero.</summary>
    public static Vector3 Planar(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>What is left of a vector when it is pressed flat onto a plane.</summary>
    public static Vector3 ProjectOnPlane(this Vector3 vector, Vector3 normal)
    {
        var squared = normal.LengthSquared();
        return squared < 1e-12f ? vector : vector - (normal * (Vector3.Dot(vector, normal) / squared));
    }

    /// <summary>Between two directions, 0 to 180 degrees; 0 when one has no length.</summary>
    public static float AngleBetween(Vector3 from, Vector3 to)
    {
        var lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        return lengths < 1e-15f ? 0 : float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / lengths, -1, 1)));
    }

    /// <summary>Positive when the turn from one direction to the other is clockwise, seen against the axis.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) =>
        AngleBetween(from, to) * (Vector3.Dot(axis, Vector3.Cross(from, to)) < 0 ? -1 : 1);

    /// <summary>Turns one direction into another by a part of the angle between them. The result has length 1.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float fraction) =>
        RotateTowards(from, to, AngleBetween(from, to) * Numbers.Clamp01(fraction));

    /// <summary>Turns one direction into another by at most so many degrees. The result has length 1.</summary>
    public static Vector3 RotateTowards(Vector3 from, Vector3 to, float degrees)
    {
        var angle = AngleBetween(from, to);
        if (angle <= degrees)
            return to.NormalizedOrZero();

        var whole = Rotations.FromTo(from, to);
        return Vector3.Transform(from, Rotations.Slerp(Quaternion.Identity, whole, degrees / angle)).NormalizedOrZero();
    }

    /// <summary>The largest of the three numbers.</summary>
    public static float Largest(this Vector3 vector) => MathF.Max(vector.X, MathF.Max(vector.Y, vector.Z));

    public static Vector3 ClampLength(this Vector3 vector, float longest)
    {
        var length = vector.Length();
        return length > longest ? vector * (longest / length) : vector;
    }
}
