using Engine.UI;

namespace Tutorial.UI;

/// <summary>Takes a mark away for good when the player first presses the button that it belongs to.</summary>
public sealed class HighlightRemover : Component
{
    public required Button TargetButton { get; init; }

    public SceneObject? HighlightObject { get; init; }

    protected override void OnEnabled() => TargetButton.Clicked += Remove;

    protected override void OnDisabled() => TargetButton.Clicked -= Remove;

    private void Remove()
    {
        HighlightObject?.IsActiveSelf = false;
        Destroy();
    }
}
