namespace Kestrun.Whirlix;

/// <summary>In which direction something lies, in degrees.</summary>
internal static class ViewAngles
{
    /// <summary>To the right of the way along the course.</summary>
    public static float YawOf(Vector3 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));

    /// <summary>Downwards, and to the right.</summary>
    public static Vector2 Of(Vector3 way) => new(float.RadiansToDegrees(MathF.Atan2(-way.Y, way.Planar().Length())), YawOf(way));
}
