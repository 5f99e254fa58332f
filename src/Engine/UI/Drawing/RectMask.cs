namespace Engine.UI;

/// <summary>Shows what lies below it only inside its rectangle, and lets pointers through outside.</summary>
public sealed class RectMask : UiComponent
{
    protected override void OnEnabled() => Ui.MarkTreeChanged();

    protected override void OnDisabled() => Ui.MarkTreeChanged();
}
