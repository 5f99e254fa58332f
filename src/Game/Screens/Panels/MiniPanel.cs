using Engine.UI;

namespace UI.Screens;

/// <summary>One of the panels that share the bottom of the idle screen. It can be seen and used while it is the chosen one.</summary>
public sealed class MiniPanel : UiComponent
{
    private CanvasGroup group = null!;

    public required PanelType Panel { get; init; }

    protected override void OnCreated() => group = Object.GetOrAdd<CanvasGroup>();

    protected override void OnEnabled()
    {
        GameEvents.SelectPanel += Follow;
        Follow(GameEvents.CurrentPanel);
    }

    protected override void OnDisabled() => GameEvents.SelectPanel -= Follow;

    private void Follow(PanelType chosen)
    {
        var isChosen = chosen == Panel;
        (group.Alpha, group.Interactable, group.BlocksPointer) = (isChosen ? 1 : 0, isChosen, isChosen);
        if (isChosen)
            Object.Get<IScreenInitializable>()?.Initialize();
    }
}
