namespace Engine.Graphics;

/// <summary>One square of the shadow map: the part of the view between two distances, seen from the sun.</summary>
internal readonly struct ShadowCascade
{
    // How far shadows fall.
    private const float CasterReach = 60;

    public ShadowCascade(Camera camera, Matrix4x4 sunView, float start, float end, int pixels)
    {
        var (center, radius) = SphereAround(camera, start, end);
        TexelSize = 2 * radius / pixels;
        var seen = Vector3.Transform(center, sunView);

        // The map moves in whole texels, otherwise the edges of all shadows would shimmer with the camera.
        seen.X = MathF.Round(seen.X / TexelSize) * TexelSize;
        seen.Y = MathF.Round(seen.Y / TexelSize) * TexelSize;
        ViewProjection = sunView * Matrix4x4.CreateTranslation(-seen)
            * Projections.Orthographic(radius, radius, -radius - CasterReach, radius);
        End = end;
        var projection = camera.ProjectionMatrix;
        Nearest = camera.IsOrthographic ? start : start / new Vector3(1, 1 / projection.M11, 1 / projection.M22).Length();
    }

    /// <summary>A square around a few things. However far behind them their shadow falls, the sun never sees it beside them.</summary>
    public ShadowCascade(in Bounds casters, Matrix4x4 sunView, float end, int pixels)
    {
        // What lies beside the square reads its outermost texels, so they stay empty.
        var radius = casters.Extents.Length() * 1.05f;
        TexelSize = 2 * radius / pixels;
        ViewProjection = sunView * Matrix4x4.CreateTranslation(-Vector3.Transform(casters.Center, sunView))
            * Projections.Orthographic(radius, radius, -radius, radius + CasterReach);
        End = end;
    }

    public Matrix4x4 ViewProjection { get; }

    /// <summary>Distance from the camera up to which this square counts.</summary>
    public float End { get; }

    /// <summary>Metres straight ahead from which on it counts in the corners of the view, where they are farthest away.</summary>
    public float Nearest { get; }

    /// <summary>Metres in the world that one pixel of the map covers.</summary>
    public float TexelSize { get; }

    /// <summary>The smallest ball around a slice of the view: it keeps its size while the camera turns.</summary>
    private static (Vector3 Center, float Radius) SphereAround(Camera camera, float start, float end)
    {
        var projection = camera.ProjectionMatrix;
        var slope = new Vector2(1 / projection.M11, 1 / projection.M22).LengthSquared();
        if (camera.IsOrthographic)
            return (At((start + end) / 2), MathF.Sqrt(slope + ((end - start) * (end - start) / 4)));

        if (slope >= (end - start) / (end + start))
            return (At(end), end * MathF.Sqrt(slope));

        var middle = (start + end) * (1 + slope) / 2;
        return (At(middle), MathF.Sqrt(((end - middle) * (end - middle)) + (end * end * slope)));

        Vector3 At(float distance) => camera.Transform.Position + (camera.Transform.Forward * distance);
    }
}
