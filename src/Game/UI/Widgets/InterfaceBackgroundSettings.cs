using Engine.Content;

namespace Game.UI;

/// <summary>What moves behind the things on a screen. Sizes and speeds are in units of the 1080 x 1920 canvas.</summary>
[SettingsFile("UISettings/InterfaceBackgroundSettings")]
public sealed record InterfaceBackgroundSettings
{
    /// <summary>Coins that fall behind what brings more of them.</summary>
    public CoinRain Rain { get; init; } = new();

    /// <summary>Patterns that drift.</summary>
    public ScrollingTiles Tiles { get; init; } = new();

    /// <summary>The ring that turns while a purchase is on its way.</summary>
    public ShopLoadingColors ShopLoading { get; init; } = new();
}

public sealed record CoinRain
{
    /// <summary>How many are to be seen at a time.</summary>
    [From(0, to: 200)]
    public int CoinCount { get; init; } = 14;

    [From(1)]
    public float CoinSize { get; init; } = 64;

    public Color CoinColor { get; init; } = Color.White with { A = 0.9f };

    [From(1)]
    public float MinFallSpeed { get; init; } = 70;

    [From(1)]
    public float MaxFallSpeed { get; init; } = 150;

    /// <summary>How fast the slowest coin turns over: in pictures a second, of which a turn has 20.</summary>
    public float MinSpinFps { get; init; } = 10;

    /// <summary>The same for the fastest.</summary>
    public float MaxSpinFps { get; init; } = 18;

    /// <summary>How far a coin strays to a side each second, at most.</summary>
    [From(0)]
    public float HorizontalDrift { get; init; } = 18;

    /// <summary>They fall on while the game stands still.</summary>
    public bool UseUnscaledTime { get; init; } = true;
}

public sealed record ScrollingTiles
{
    /// <summary>In a second, to the right and up.</summary>
    public Vector2 ScrollSpeed { get; init; } = new(18, -18);

    /// <summary>They drift on while the game stands still.</summary>
    public bool UseUnscaledTime { get; init; } = true;
}

public sealed record ShopLoadingColors
{
    /// <summary>Fills the ring in turn with the other one.</summary>
    public Color FillerColor { get; init; } = Theme.Gold;

    public Color BgColor { get; init; } = Tone.Blue.Top;

    /// <summary>The middle runs from here to the first colour of the ring, and back.</summary>
    public Color InnerMinColor { get; init; } = Tone.Yellow.Lip;
}
