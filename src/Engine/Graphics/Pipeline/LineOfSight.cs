namespace Engine.Graphics;

/// <summary>From a camera to what must stay visible. Things that stand in between dissolve, the more the farther they reach in.</summary>
/// <param name="Room">See <see cref="Camera.RoomBeforeSubject"/>.</param>
internal readonly record struct LineOfSight(Vector3 Eye, Vector3 Subject, float Room)
{
    /// <summary>In the place of a share, for mesh.glsl: only the pixels that cover the subject dissolve.</summary>
    public const float WhereItCovers = 2;

    /// <summary>Around the subject, in metres, of what then dissolves. What lies just below it, as a rail that it rides on, stays.</summary>
    private const float Radius = 1.7f;
    private const float RoomWithin = 1.5f;

    /// <summary>Larger things would leave a gap in the landscape.</summary>
    private const float LargestSize = 12;

    /// <summary>Smaller things near the subject may be its own parts, and hide little.</summary>
    private const float SmallestCover = 2.6f;

    /// <summary>Enough to see that something stands there.</summary>
    private const float LeastShare = 0.2f;

    /// <summary>How much of a thing to show, 0 to 1, or <see cref="WhereItCovers"/>.</summary>
    /// <param name="asWhole">Unless it is too large for that.</param>
    public float ShareOf(in Bounds bounds, bool asWhole = true)
    {
        var size = bounds.Size.Largest();
        var share = asWhole && size <= LargestSize ? ShareOfWhole(bounds) : 1;
        return share == 1 && (!asWhole || size > SmallestCover) && Covers(bounds) ? WhereItCovers : share;
    }

    private bool Covers(in Bounds bounds)
    {
        var way = Subject - Eye;
        var length = way.Length();
        return length > RoomWithin && bounds.Expand(Radius).ShareOfWay(Eye, Subject - (way * (RoomWithin / length))) > 0;
    }

    private float ShareOfWhole(in Bounds bounds)
    {
        var (center, extents) = (bounds.Center, bounds.Extents);
        var way = Subject - Eye;
        var length = way.Length();
        if (length < Room)
            return 1;

        var along = Math.Clamp(Vector3.Dot(center - Eye, way) / length, 0, length - Room);
        var aside = Vector3.Abs(Eye + (way * (along / length)) - center) / Vector3.Max(extents, new Vector3(0.1f));
        var reach = aside.Largest();
        return Numbers.Lerp(LeastShare, 1, Numbers.SmoothStep((reach - 0.8f) / 0.5f));
    }

    /// <summary>For frame.glsl: the subject's place in pixels, their number in the radius, and how far away things still cover it.</summary>
    /// <param name="viewport">The subject's place in the picture, as <see cref="Camera.WorldToViewport"/> has it.</param>
    /// <param name="area">Of the picture, in pixels.</param>
    /// <param name="pixelsPerMetre">One metre ahead.</param>
    public static Vector4 Mark(Vector3 viewport, PixelRect area, float pixelsPerMetre) => new(
        area.X + (viewport.X * area.Width),
        area.Y + (viewport.Y * area.Height),
        Radius * pixelsPerMetre / MathF.Max(viewport.Z, RoomWithin),
        viewport.Z - RoomWithin);
}
