namespace Kestrun.Whirlix;

/// <summary>Rules for the normals of ground that a probe or a contact found. All results have length 1.</summary>
public static class SurfaceNormals
{
    public static Vector3 OrUp(Vector3 normal)
    {
        var unit = normal.NormalizedOrZero();
        return unit == Vector3.Zero ? Vector3.UnitY : unit;
    }

    /// <summary>Draws normals of slopes beyond the limit back towards up, the further the steeper they are.</summary>
    public static Vector3 LimitSlope(Vector3 normal, float maxSlopeDeg)
    {
        if (maxSlopeDeg <= 0)
            return Vector3.UnitY;

        normal = OrUp(normal);
        var slope = Vectors.AngleBetween(normal, Vector3.UnitY);
        return slope <= maxSlopeDeg || maxSlopeDeg >= 90
            ? normal
            : Vectors.Slerp(normal, Vector3.UnitY, (slope - maxSlopeDeg) / (90 - maxSlopeDeg));
    }

    /// <summary>Ground flatter than the dead zone counts as level; steeper ground loses that many degrees.</summary>
    public static Vector3 ApplyTiltDeadzone(Vector3 normal, float deadzoneDeg)
    {
        normal = OrUp(normal);
        var across = normal.Planar();
        var length = across.Length();
        if (deadzoneDeg <= 0)
            return normal;

        var tilt = MathF.Atan2(length, normal.Y) - float.DegreesToRadians(deadzoneDeg);
        return tilt <= 0 || length < 1e-6f
            ? Vector3.UnitY
            : (across / length * MathF.Sin(tilt)) + (Vector3.UnitY * MathF.Cos(tilt));
    }

    /// <summary>Lets a normal follow another over a way instead of a time, so that bumps count equally at every speed.</summary>
    public static Vector3 BlendByDistance(Vector3 current, Vector3 target, float distance, float lengthScale)
    {
        if (target.LengthSquared() < 1e-8f)
            return OrUp(current);

        target = Vector3.Normalize(target);
        if (lengthScale <= 1e-4f || current.LengthSquared() < 1e-8f)
            return target;

        var fraction = 1 - MathF.Exp(-MathF.Max(distance, 0) / lengthScale);
        var blended = Vector3.Lerp(Vector3.Normalize(current), target, fraction);
        return blended.LengthSquared() <= 1e-8f ? target : Vector3.Normalize(blended);
    }

    /// <summary>Upwards out of the plane through three points; the fallback when they lie in line.</summary>
    public static Vector3 OfPlane(Vector3 a, Vector3 b, Vector3 c, Vector3 fallback)
    {
        var normal = Vector3.Cross(b - a, c - a);
        if (normal.LengthSquared() < 1e-10f)
            return fallback;

        normal = Vector3.Normalize(normal);
        return normal.Y < 0 ? -normal : normal;
    }

    /// <summary>How far aside the end of a line lies that leans by an angle, to whichever side.</summary>
    public static float SideOffsetForAngle(float degrees, float length) =>
        MathF.Max(length, 0) * MathF.Sin(float.DegreesToRadians(MathF.Min(MathF.Abs(degrees), 90)));

    /// <summary>Looks along a direction as far as the plane allows it, with the plane's normal as up.</summary>
    public static Quaternion LookOnPlane(Vector3 forward, Vector3 normal)
    {
        normal = OrUp(normal);
        var along = forward.ProjectOnPlane(normal);
        if (along.LengthSquared() < 1e-10f)
            along = Vector3.UnitZ.ProjectOnPlane(normal);
        if (along.LengthSquared() < 1e-10f)
            along = Vector3.UnitX.ProjectOnPlane(normal);

        return Rotations.Look(along, normal);
    }
}
