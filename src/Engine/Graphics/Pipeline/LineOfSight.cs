namespace Engine.Graphics;

/// <summary>From a camera to what must stay visible. Things that stand in between dissolve, the more the farther they reach in.</summary>
internal readonly record struct LineOfSight(Vector3 Eye, Vector3 Subject)
{
    /// <summary>Room around the subject itself, in metres.</summary>
    private const float Room = 2;

    /// <summary>Larger things are the landscape.</summary>
    private const float LargestSize = 12;

    /// <summary>Enough to see that something stands there.</summary>
    private const float LeastShare = 0.2f;

    /// <summary>How much of a thing to show, 0 to 1.</summary>
    public float ShareOf(in Bounds bounds)
    {
        var (center, extents) = (bounds.Center, bounds.Extents);
        var way = Subject - Eye;
        var length = way.Length();
        if (length < Room || extents.Largest() > LargestSize / 2)
            return 1;

        var along = Math.Clamp(Vector3.Dot(center - Eye, way) / length, 0, length - Room);
        var aside = Vector3.Abs(Eye + (way * (along / length)) - center) / Vector3.Max(extents, new Vector3(0.1f));
        var reach = aside.Largest();
        return Numbers.Lerp(LeastShare, 1, Numbers.SmoothStep((reach - 0.8f) / 0.5f));
    }
}
