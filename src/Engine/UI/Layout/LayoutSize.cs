namespace Engine.UI;

public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>How much room an element wants along one axis, and its share of what is left over.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0)
{
    public static readonly LayoutSize None;

    /// <summary>Of several components on one object the largest wish counts.</summary>
    public static LayoutSize Max(LayoutSize a, LayoutSize b) =>
        new(MathF.Max(a.Min, b.Min), MathF.Max(a.Preferred, b.Preferred), MathF.Max(a.Flexible, b.Flexible));
}

/// <summary>Knows how large it wants to be: texts, pictures, layout groups.</summary>
public interface ILayoutSized
{
    /// <summary>Heights are asked after widths are final, so a text may wrap.</summary>
    LayoutSize Measure(Axis axis);
}
