namespace Engine.Graphics;

/// <summary>The space that a camera sees: six planes that look inwards.</summary>
public readonly struct Frustum
{
    private readonly Vector4 left;
    private readonly Vector4 right;
    private readonly Vector4 bottom;
    private readonly Vector4 top;
    private readonly Vector4 near;
    private readonly Vector4 far;
    private readonly Bounds around;

    /// <param name="viewProjection">Leads to clip space, where all three axes run from -w to w.</param>
    public Frustum(in Matrix4x4 viewProjection)
    {
        var m = Matrix4x4.Transpose(viewProjection);
        var (x, y, z, w) = (Row(m, 0), Row(m, 1), Row(m, 2), Row(m, 3));
        (left, right) = (Plane(w + x), Plane(w - x));
        (bottom, top) = (Plane(w + y), Plane(w - y));
        (near, far) = (Plane(w + z), Plane(w - z));
        around = BoxAround(viewProjection);
    }

    /// <summary>True also for some boxes just outside a corner, never false for one that can be seen.</summary>
    public bool Intersects(in Bounds bounds)
    {
        // No plane keeps out what is wide and lies just behind the camera.
        if (!around.Intersects(bounds))
            return false;

        var (center, extents) = (bounds.Center, bounds.Extents);
        return IsInside(left, center, extents) && IsInside(right, center, extents) && IsInside(near, center, extents)
            && IsInside(far, center, extents) && IsInside(bottom, center, extents) && IsInside(top, center, extents);
    }

    /// <summary>The same for all places that a box passes while it is moved.</summary>
    public bool Intersects(in Bounds bounds, Vector3 move)
    {
        var (center, extents) = (bounds.Center, bounds.Extents);
        return IsPassed(left) && IsPassed(right) && IsPassed(near) && IsPassed(far) && IsPassed(bottom) && IsPassed(top);

        bool IsPassed(Vector4 plane) => IsInside(plane, center, extents) || IsInside(plane, center + move, extents);
    }

    /// <summary>Whether a ball reaches between the sides and over the lower edge of the view; its height and distance don't matter.</summary>
    public bool Contains(Vector3 center, float radius)
    {
        var place = new Vector4(center, 1);
        return Vector4.Dot(left, place) > -radius && Vector4.Dot(right, place) > -radius && Vector4.Dot(bottom, place) > -radius;
    }

    /// <summary>The planes that <see cref="Contains"/> asks, for shaders that do the same.</summary>
    internal void GetSides(Span<Vector4> planes) => (planes[0], planes[1], planes[2]) = (left, right, bottom);

    private static Bounds BoxAround(in Matrix4x4 viewProjection)
    {
        if (!Matrix4x4.Invert(viewProjection, out var toWorld))
            return Bounds.FromCenter(Vector3.Zero, new Vector3(float.MaxValue));

        var box = Bounds.Empty;
        for (var i = 0; i < 8; i++)
        {
            var corner = Vector4.Transform(new Vector4((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1, 1), toWorld);
            box = box.Include(corner.AsVector3() / corner.W);
        }

        return box.Expand(0.1f);
    }

    private static Vector4 Plane(Vector4 plane) => plane / plane.AsVector3().Length();

    private static bool IsInside(Vector4 plane, Vector3 center, Vector3 extents)
    {
        var normal = plane.AsVector3();
        return Vector3.Dot(normal, center) + plane.W + Vector3.Dot(Vector3.Abs(normal), extents) >= 0;
    }

    private static Vector4 Row(in Matrix4x4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2], m[row, 3]);
}
