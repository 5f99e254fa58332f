namespace Engine.UI;

/// <summary>Shows what lies below it only inside its rectangle, and lets pointers through outside.</summary>
public sealed class RectMask : UiComponent
{
    /// <summary>Length over which the edges fade, in canvas units: x for left and right, y for top and bottom.</summary>
    public Vector2 Softness { get; set; }

    protected override void OnEnabled() => Ui.MarkTreeChanged();

    protected override void OnDisabled() => Ui.MarkTreeChanged();
}
