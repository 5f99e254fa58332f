namespace Engine.Graphics;

/// <summary>How much of a meadow is drawn. It is dense near the camera and thins out evenly, so that nothing ever pops up.</summary>
public sealed record GrassDetail
{
    /// <summary>Tufts a square metre at the distance <see cref="Near"/>; never more than were planted.</summary>
    public float Density { get; init; } = 10;

    public float Near { get; init; } = 8;

    /// <summary>With 1, twice as far there is half of the grass; with 2, a quarter.</summary>
    public float Thinning { get; init; } = 1.5f;

    /// <summary>Where the last blades are gone, in metres.</summary>
    public float Reach { get; init; } = 80;

    /// <summary>Blades of a tuft.</summary>
    public int Blades { get; init; } = 8;

    /// <summary>In metres, near the camera. Far blades are wider. The fewer there are, the wider they should be.</summary>
    public float BladeWidth { get; init; } = 0.055f;

    /// <summary>Up to here blades are bent; farther ones are single triangles.</summary>
    public float FineReach { get; init; } = 12;

    /// <summary>Of a bent blade, 1 to 3.</summary>
    public int Segments { get; init; } = 2;

    /// <summary>Whether shadows fall on blades, or only on the ground between them.</summary>
    public bool ReceivesShadows { get; init; } = true;

    /// <summary>Whether blades cast shadows themselves, up to <see cref="FineReach"/>.</summary>
    public bool CastsShadows { get; init; }

    /// <summary>Metres up to which tufts are drawn, and up to which they are fine. Nobody sees whether the blades of a shadow are bent.</summary>
    internal (float All, float Fine) ReachIn(DrawList draws) => !draws.IsShadowPass ? (Reach, FineReach) : (CastsShadows ? FineReach : 0, 0);
}
