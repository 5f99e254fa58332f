namespace Game.World.Ground;

/// <summary>
/// Ground from a paint program. Red, green, blue and alpha of the first picture say how much of the layers 0 to 3 lies at a place, the
/// next picture has 4 to 7, and so on. WhirlixSettings/Level2SurfaceLayerMapping names the surface of each layer on level 2; without it,
/// that of level 1 does so for all. Where all is black the level keeps its land.
/// </summary>
public sealed record SurfacePictures
{
    public const int MostPictures = 4;

    private const int LayersPerPicture = 4;

    /// <summary>PNG files in content/levels, without their ending, seen from above: the launcher's side is at the bottom.</summary>
    public required IReadOnlyList<string> Pictures { get; init; }

    /// <summary>What the layers are called, from layer 0 on, for levels that have the same ones in another order.</summary>
    public IReadOnlyList<string> LayerTextures { get; init; } = [];

    /// <summary>The settings path of another mapping, for levels that share one.</summary>
    public string? SurfaceLayerMapping { get; init; }

    /// <summary>What the pictures cover, in metres of the world and not from the road.</summary>
    public float FromX { get; init; } = -64;

    public float ToX { get; init; } = 64;

    public required float FromZ { get; init; }

    public required float ToZ { get; init; }

    internal int LayerCount => Pictures.Count * LayersPerPicture;

    /// <summary>The name of a picture in the content index.</summary>
    internal static string FileName(string picture) => $"levels/{picture}.png";
}
