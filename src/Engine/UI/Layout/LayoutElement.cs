namespace Engine.UI;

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
