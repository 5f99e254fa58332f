using Engine.UI;

namespace UI.Screens;

/// <summary>One of the panels that share the bottom of the idle screen. It can be seen and used while it is the chosen one.</summary>
public sealed class MiniPanel : PanelFollower
{
    private CanvasGroup group = null!;

    protected override void OnCreated() => group = Object.GetOrAdd<CanvasGroup>();

    protected override void Show(bool isChosen)
    {
        (group.Alpha, group.Interactable, group.BlocksPointer) = (isChosen ? 1 : 0, isChosen, isChosen);
        if (isChosen)
            Object.Get<IScreenInitializable>()?.Initialize();
    }
}
