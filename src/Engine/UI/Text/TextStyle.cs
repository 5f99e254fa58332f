namespace Engine.UI;

/// <summary>How a text looks. Themes make a few and all labels share them.</summary>
public sealed record TextStyle(Font Font, float Size)
{
    public Color Color { get; init; } = Color.White;

    /// <summary>Letters run from <see cref="Color"/> to this one at their feet.</summary>
    public Color? BottomColor { get; init; }

    /// <summary>Of the outline and the hard shadow.</summary>
    public Color EdgeColor { get; init; } = Color.Black;

    /// <summary>Width of the outline, as a share of the size.</summary>
    public float Outline { get; init; }

    /// <summary>How far the hard shadow below the letters reaches, as a share of the size.</summary>
    public float Drop { get; init; }

    /// <summary>Distance of lines, as a share of the size.</summary>
    internal float LineHeight => Font.Main.Metrics.Ascent + Font.Main.Metrics.Descent;
}
