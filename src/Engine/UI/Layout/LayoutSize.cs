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

/// <summary>What an element wants in a layout group, over what its content would say. Values below 0 are left to the content.</summary>
public sealed class LayoutElement : UiComponent
{
    public Vector2 Min { get; set => Change(ref field, value); } = new(-1);

    public Vector2 Preferred { get; set => Change(ref field, value); } = new(-1);

    /// <summary>Weight with which the element takes room that is left over.</summary>
    public Vector2 Flexible { get; set => Change(ref field, value); } = new(-1);

    /// <summary>The layout group acts as if the element weren't there.</summary>
    public bool IgnoresLayout { get; set => Change(ref field, value); }

    internal LayoutSize Over(LayoutSize content, Axis axis)
    {
        var i = (int)axis;
        var least = Min[i] >= 0 ? Min[i] : content.Min;
        return new LayoutSize(
            least,
            MathF.Max(least, Preferred[i] >= 0 ? Preferred[i] : content.Preferred),
            Flexible[i] >= 0 ? Flexible[i] : content.Flexible);
    }

    protected override void OnEnabled() => Mark();

    protected override void OnDisabled() => Mark();

    private void Change<T>(ref T field, T value)
    {
        if (Replace(ref field, value) && IsRunning)
            Mark();
    }

    private void Mark() => Ui.Layouts.MarkParent(Rect);
}
