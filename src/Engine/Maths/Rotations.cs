namespace Engine;

/// <summary>Rotations in a left-handed space: positive yaw turns right, positive pitch looks down, angles in degrees.</summary>
public static class Rotations
{
    public static Quaternion AngleAxis(float degrees, Vector3 axis) =>
        Quaternion.CreateFromAxisAngle(axis.NormalizedOrZero(), float.DegreesToRadians(degrees));

    /// <summary>X is pitch, Y yaw, Z roll; roll acts first, then pitch, then yaw.</summary>
    public static Quaternion FromEuler(Vector3 degrees) =>
        AngleAxis(degrees.Y, Vector3.UnitY) * AngleAxis(degrees.X, Vector3.UnitX) * AngleAxis(degrees.Z, Vector3.UnitZ);

    public static Quaternion FromEuler(float pitch, float yaw, float roll) => FromEuler(new Vector3(pitch, yaw, roll));

    /// <summary>The inverse of <see cref="FromEuler(Vector3)"/>, each angle from 0 to 360.</summary>
    public static Vector3 ToEuler(this Quaternion rotation)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var pitch = -MathF.Asin(Math.Clamp(forward.Y, -1, 1));
        float yaw, roll;
        if (MathF.Abs(forward.Y) > 0.99999f)
        {
            // Straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
            var right = Vector3.Transform(Vector3.UnitX, rotation);
            yaw = MathF.Atan2(-right.Z, right.X);
            roll = 0;
        }
        else
        {
            yaw = MathF.Atan2(forward.X, forward.Z);
            roll = MathF.Atan2(Vector3.Transform(Vector3.UnitX, rotation).Y, Vector3.Transform(Vector3.UnitY, rotation).Y);
        }

        return new Vector3(ToCircle(pitch), ToCircle(yaw), ToCircle(roll));
    }

    /// <summary>Looks along a direction with the top towards <paramref name="up"/>; no rotation for a direction of no length.</summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = forward.NormalizedOrZero();
        if (z == Vector3.Zero)
            return Quaternion.Identity;

        var x = Vector3.Cross(up, z).NormalizedOrZero();
        if (x == Vector3.Zero)
            x = Vector3.Cross(MathF.Abs(z.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX, z).NormalizedOrZero();

        var y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)));
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    /// <summary>The shortest rotation that turns one direction into another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        var (a, b) = (from.NormalizedOrZero(), to.NormalizedOrZero());
        var dot = Vector3.Dot(a, b);
        if (a == Vector3.Zero || b == Vector3.Zero || dot > 0.9999999f)
            return Quaternion.Identity;

        if (dot < -0.9999999f)
            return AngleAxis(180, Vector3.Cross(a, MathF.Abs(a.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));

        return Quaternion.Normalize(new Quaternion(Vector3.Cross(a, b), 1 + dot));
    }

    /// <summary>Between two rotations, 0 to 180 degrees.</summary>
    public static float Angle(Quaternion from, Quaternion to)
    {
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(from, to)), 1);
        return dot > 0.9999999f ? 0 : float.RadiansToDegrees(2 * MathF.Acos(dot));
    }

    public static Quaternion Slerp(Quaternion from, Quaternion to, float fraction) =>
        SlerpUnclamped(from, to, Numbers.Clamp01(fraction));

    /// <summary>Goes on beyond both ends, as tweens with overshoot need it.</summary>
    public static Quaternion SlerpUnclamped(Quaternion from, Quaternion to, float fraction)
    {
        var way = to * Quaternion.Inverse(from);
        if (way.W < 0)
            way = Quaternion.Negate(way);

        var axis = new Vector3(way.X, way.Y, way.Z);
        var sine = axis.Length();
        if (sine < 1e-7f)
            return Quaternion.Normalize(Quaternion.Lerp(from, to, fraction));

        var angle = 2 * MathF.Atan2(sine, way.W);
        return Quaternion.Normalize(Quaternion.CreateFromAxisAngle(axis / sine, angle * fraction) * from);
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angle(from, to);
        return angle <= degrees || angle == 0 ? to : SlerpUnclamped(from, to, degrees / angle);
    }

    private static float ToCircle(float radians)
    {
        var degrees = Numbers.Repeat(float.RadiansToDegrees(radians), 360);
        return degrees > 359.9999f ? 0 : degrees;
    }
}
