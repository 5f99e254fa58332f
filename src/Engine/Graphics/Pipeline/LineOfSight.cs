namespace Engine.Graphics;

/// <summary>From a camera to what must stay visible. Things that stand in between fade, the more the farther they reach in.</summary>
/// <param name="Room">See <see cref="Camera.RoomBeforeSubject"/>.</param>
/// <param name="Reach">See <see cref="Camera.SubjectReach"/>.</param>
/// <param name="Radius">See <see cref="Camera.SubjectRadius"/>.</param>
internal readonly record struct LineOfSight(Vector3 Eye, Vector3 Subject, float Room, float Reach, float Radius)
{
    /// <summary>In the place of an opacity, for mesh.glsl: only the pixels that cover the subject fade, and those just before the camera.</summary>
    public const float WhereItCovers = 2;

    /// <summary>What lies lower below the line than this hides nothing, such as a rail that the subject rides on.</summary>
    private const float Below = 0.5f;

    /// <summary>Before the camera, where mesh.glsl lets everything fade before the view would cut it open.</summary>
    private const float RoomBeforeEye = 3;

    /// <summary>The same for what fades as a whole, and so as soon as its nearest corner does.</summary>
    private const float RoomBeforeWhole = 2;

    /// <summary>Larger things would leave a gap in the landscape.</summary>
    private const float LargestSize = 12;

    /// <summary>Smaller things near the subject hide little.</summary>
    private const float SmallestCover = 1.2f;

    /// <summary>Enough to see that something stands there.</summary>
    private const float LeastOpacity = 0.2f;

    /// <summary>Null when there is nothing that must stay visible.</summary>
    public static LineOfSight? Of(Camera camera) => camera.Subject is { } subject
        ? new LineOfSight(camera.Transform.Position, subject, camera.RoomBeforeSubject, camera.SubjectReach, camera.SubjectRadius)
        : null;

    /// <summary>How much of a thing to show, 0 to 1, or <see cref="WhereItCovers"/>.</summary>
    /// <param name="asWhole">Unless it is too large for that.</param>
    public float OpacityOf(in Bounds bounds, bool asWhole = true)
    {
        var size = bounds.Size.Largest();
        var opacity = asWhole && size <= LargestSize ? OpacityOfWhole(bounds) : 1;
        return opacity == 1 && (!asWhole || size > SmallestCover) && IsInTheWay(bounds) ? WhereItCovers : opacity;
    }

    /// <summary>Whether any of it may hide the subject, or reaches up to the camera.</summary>
    public bool IsInTheWay(in Bounds bounds)
    {
        if (bounds.DistanceTo(Eye) < RoomBeforeEye)
            return true;

        var way = Subject - Eye;
        var length = way.Length();
        var around = new Bounds(bounds.Min - new Vector3(Radius), bounds.Max + new Vector3(Radius, Below, Radius));
        return length > Reach && around.ShareOfWay(Eye, Subject - (way * (Reach / length))) > 0;
    }

    /// <summary>Nothing is left of a crown that the camera flies through.</summary>
    private float OpacityOfWhole(in Bounds bounds) =>
        OpacityBeforeSubject(bounds) * Numbers.SmoothStep(bounds.DistanceTo(Eye) / RoomBeforeWhole);

    private float OpacityBeforeSubject(in Bounds bounds)
    {
        var (center, extents) = (bounds.Center, bounds.Extents);
        var way = Subject - Eye;
        var length = way.Length();
        if (length < Room)
            return 1;

        var along = Math.Clamp(Vector3.Dot(center - Eye, way) / length, 0, length - Room);
        var aside = Vector3.Abs(Eye + (way * (along / length)) - center) / Vector3.Max(extents, new Vector3(0.1f));
        var reach = aside.Largest();
        return Numbers.Lerp(LeastOpacity, 1, Numbers.SmoothStep((reach - 0.8f) / 0.5f));
    }

    /// <summary>For frame.glsl: the subject's place in pixels, their number in the radius, and how far away things still cover it.</summary>
    /// <param name="viewport">The subject's place in the picture, as <see cref="Camera.WorldToViewport"/> has it.</param>
    /// <param name="area">Of the picture, in pixels.</param>
    /// <param name="pixelsPerMetre">One metre ahead.</param>
    public Vector4 Mark(Vector3 viewport, PixelRect area, float pixelsPerMetre) => new(
        area.X + (viewport.X * area.Width),
        area.Y + (viewport.Y * area.Height),
        Radius * pixelsPerMetre / MathF.Max(viewport.Z, 1),
        viewport.Z - Reach);
}
