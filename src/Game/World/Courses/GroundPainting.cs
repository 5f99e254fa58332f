namespace Game.World.Courses;

/// <summary>
/// Ground from a paint program. Red, green, blue and alpha of the first picture say how much of the layers 0 to 3 lies at a place, the
/// next picture has 4 to 7, and so on. Surfaces/Level_N names the surface of each layer. Where all is black the level keeps its land.
/// </summary>
public sealed record GroundPainting
{
    public const int MostPictures = 4;

    /// <summary>Files in content/levels, seen from above: the launcher's side is at the bottom.</summary>
    public required IReadOnlyList<string> Pictures { get; init; }

    /// <summary>What the pictures cover, in metres of the world and not from the road.</summary>
    public float FromX { get; init; } = -64;

    public float ToX { get; init; } = 64;

    public required float FromZ { get; init; }

    public required float ToZ { get; init; }
}
