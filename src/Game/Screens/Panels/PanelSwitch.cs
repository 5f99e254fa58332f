namespace UI.Screens;

/// <summary>
/// Shows one object while a panel is chosen and another while it is not, such as the button that opens it and the one that leaves it.
/// The game has only one panel yet; the gallery has two, on its page PANELS.
/// </summary>
public sealed class PanelSwitch : PanelFollower
{
    public required SceneObject WhileChosen { get; init; }

    public required SceneObject Otherwise { get; init; }

    protected override void Show(bool isChosen) => (WhileChosen.IsActiveSelf, Otherwise.IsActiveSelf) = (isChosen, !isChosen);
}
