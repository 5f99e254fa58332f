namespace Engine.Platform;

/// <summary>What the command line asks for; see README.md for each option.</summary>
public sealed record HostOptions
{
    public string? DataFolder { get; init; }

    public string? Scene { get; init; }

    public (int Width, int Height) Size { get; init; } = (540, 960);

    /// <summary>Quality tier to force; the game knows the names.</summary>
    public string? Tier { get; init; }

    /// <summary>Level to begin with, for the game.</summary>
    public int? Level { get; init; }
}
