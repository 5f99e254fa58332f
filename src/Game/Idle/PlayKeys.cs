using Engine.UI;
using Kestrun.Whirlix;
using UI.Screens.IdleScreen;

namespace Game.Idle;

/// <summary>Leaves arrows, Enter and Space to the launcher and to the run, unless a popup lies over them.</summary>
public sealed class PlayKeys : UiComponent, IFrameUpdate
{
    private IdleScreenController screen = null!;

    public void FrameUpdate() => Ui.Focus.IsOff = screen.UiState != IdleScreenUiState.Idle && !IdleScreenInputGate.IsSuspendedByPopup;

    protected override void OnCreated() => screen = Object.Require<IdleScreenController>();

    protected override void OnDisabled() => Ui.Focus.IsOff = false;
}
