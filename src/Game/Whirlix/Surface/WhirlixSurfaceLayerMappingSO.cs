using Engine.Content;

namespace Kestrun.Whirlix.Surface;

/// <summary>Which layer of painted ground is which surface. The file of level 1 is for all levels that have none of their own.</summary>
[SettingsFile("WhirlixSettings/*SurfaceLayerMapping", IsOptional = true)]
public sealed record WhirlixSurfaceLayerMappingSO
{
    public const string DefaultResourcesPath = "WhirlixSettings/Level1SurfaceLayerMapping";

    /// <summary>A layer without a row counts for nothing.</summary>
    public IReadOnlyList<WhirlixSurfaceLayerDefinition> LayerDefinitions { get; init; } =
    [
        new(0, WhirlixSurfaceType.Grass),
        new(1, WhirlixSurfaceType.Dirt),
        new(2, WhirlixSurfaceType.Rock),
        new(3, WhirlixSurfaceType.Grass, "Grass Detail"),
    ];

    /// <summary>For layers that a level calls by name. They go before the others.</summary>
    public IReadOnlyList<WhirlixSurfaceTextureDefinition> TextureDefinitions { get; init; } = [];

    /// <summary>The settings path of what counts on a level that names none.</summary>
    /// <param name="level">As its file is called, such as Level_2.</param>
    public static string PathOf(string level, SettingsStore settings)
    {
        var own = $"WhirlixSettings/{level.Replace("_", "", StringComparison.Ordinal)}SurfaceLayerMapping";
        // Also asked for while there is no file, so that one that comes later counts as a change.
        settings.Get<WhirlixSurfaceLayerMappingSO>(own);
        return settings.Find<WhirlixSurfaceLayerMappingSO>(own) is null ? DefaultResourcesPath : own;
    }

    /// <param name="texture">What the level calls the layer, if anything.</param>
    public WhirlixSurfaceType TypeForLayer(int index, string? texture = null) =>
        TypeForTexture(texture) is var named and not WhirlixSurfaceType.Unknown ? named : TypeForLayerIndex(index);

    private WhirlixSurfaceType TypeForLayerIndex(int index) =>
        LayerDefinitions.LastOrDefault(row => row.LayerIndex == index)?.SurfaceType ?? WhirlixSurfaceType.Unknown;

    private WhirlixSurfaceType TypeForTexture(string? texture) => string.IsNullOrWhiteSpace(texture)
        ? WhirlixSurfaceType.Unknown
        : TextureDefinitions.LastOrDefault(row => IsCalled(row, texture))?.SurfaceType ?? WhirlixSurfaceType.Unknown;

    private static bool IsCalled(WhirlixSurfaceTextureDefinition layer, string texture) =>
        IsSame(layer.DiffuseTexture, texture) || IsSame(layer.DisplayName ?? $"{layer.SurfaceType}", texture);

    private static bool IsSame(string one, string other) =>
        NormalizeTextureName(one).Equals(NormalizeTextureName(other), StringComparison.OrdinalIgnoreCase);

    /// <summary>"Snow (Copy)" is Snow.</summary>
    private static string NormalizeTextureName(string name)
    {
        var end = name.Trim().IndexOf(" (", StringComparison.Ordinal);
        return end > 0 ? name.Trim()[..end] : name.Trim();
    }
}

/// <param name="DisplayName">Tells people what it looks like.</param>
public sealed record WhirlixSurfaceLayerDefinition(
    [property: From(0, to: 15)] int LayerIndex, WhirlixSurfaceType SurfaceType, string DisplayName = "");

/// <param name="DiffuseTexture">As the level calls the layer. Upper and lower case are the same.</param>
/// <param name="DisplayName">Another name for it; left out, that of the surface.</param>
public sealed record WhirlixSurfaceTextureDefinition(string DiffuseTexture, WhirlixSurfaceType SurfaceType, string? DisplayName = null);
