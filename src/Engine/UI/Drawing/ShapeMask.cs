namespace Engine.UI;

/// <summary>
/// Shows what lies below it only where a sprite is opaque, soft where the sprite is: a shine that runs over a rounded
/// button. The sprite covers the mask's rectangle. A rectangle alone is cheaper cut out by a <see cref="RectMask"/>.
/// </summary>
public sealed class ShapeMask : UiComponent
{
    private Sprite? shape;

    public Sprite? Shape
    {
        get => shape;
        set
        {
            shape = value;
            if (IsRunning)
                Ui.MarkTreeChanged();
        }
    }

    protected override void OnEnabled() => Ui.MarkTreeChanged();

    protected override void OnDisabled() => Ui.MarkTreeChanged();
}
