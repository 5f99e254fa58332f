namespace UI.Screens;

/// <summary>Shows whether a panel at the bottom of the idle screen is the chosen one.</summary>
public abstract class PanelFollower : Component
{
    public required PanelType Panel { get; init; }

    protected override void OnEnabled()
    {
        GameEvents.SelectPanel += Follow;
        Follow(GameEvents.CurrentPanel);
    }

    protected override void OnDisabled() => GameEvents.SelectPanel -= Follow;

    protected abstract void Show(bool isChosen);

    private void Follow(PanelType chosen) => Show(chosen == Panel);
}
