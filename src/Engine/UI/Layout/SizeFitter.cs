namespace Engine.UI;

/// <summary>Gives its own rectangle the size that the content wants, on the axes that are switched on.</summary>
public sealed class SizeFitter : UiComponent
{
    private bool fitsWidth;
    private bool fitsHeight;

    public bool FitsWidth
    {
        get => fitsWidth;
        set => Change(ref fitsWidth, value);
    }

    public bool FitsHeight
    {
        get => fitsHeight;
        set => Change(ref fitsHeight, value);
    }

    internal bool Fits(Axis axis) => Enabled && (axis == Axis.Horizontal ? fitsWidth : fitsHeight);

    protected override void OnEnabled() => Mark();

    private void Change(ref bool field, bool value)
    {
        if (field == value)
            return;

        field = value;
        if (IsRunning)
            Mark();
    }

    private void Mark() => Ui.Layouts.Mark(Rect);
}
