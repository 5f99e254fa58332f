namespace UI.Screens;

/// <summary>Shows one object while a panel is chosen and another while it is not, such as the button that opens it and the one that leaves it.</summary>
public sealed class PanelSwitch : Component
{
    public required PanelType Panel { get; init; }

    public required SceneObject WhileChosen { get; init; }

    public required SceneObject Otherwise { get; init; }

    protected override void OnEnabled()
    {
        GameEvents.SelectPanel += Follow;
        Follow(GameEvents.CurrentPanel);
    }

    protected override void OnDisabled() => GameEvents.SelectPanel -= Follow;

    private void Follow(PanelType chosen)
    {
        WhileChosen.IsActiveSelf = chosen == Panel;
        Otherwise.IsActiveSelf = chosen != Panel;
    }
}
