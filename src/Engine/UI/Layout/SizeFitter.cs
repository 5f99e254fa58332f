namespace Engine.UI;

/// <summary>Gives its own rectangle the size that the content wants, on the axes that are switched on.</summary>
public sealed class SizeFitter : UiComponent
{
    public bool FitsWidth { get; set => Change(ref field, value); }

    public bool FitsHeight { get; set => Change(ref field, value); }

    internal bool Fits(Axis axis) => Enabled && (axis == Axis.Horizontal ? FitsWidth : FitsHeight);

    protected override void OnEnabled() => Mark();

    private void Change(ref bool field, bool value)
    {
        if (Replace(ref field, value) && IsRunning)
            Mark();
    }

    private void Mark() => Ui.Layouts.Mark(Rect);
}
