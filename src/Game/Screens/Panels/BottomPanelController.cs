namespace UI.Screens;

/// <summary>Whenever the bottom of the idle screen appears, it begins with the upgrades.</summary>
public sealed class BottomPanelController : Component
{
    protected override void OnEnabled() => GameEvents.SelectPanel.Raise(PanelType.Upgrade);
}
