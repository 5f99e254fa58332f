using Engine.Input;
using Engine.UI;
using Kestrun.Whirlix;
using UI.Screens.IdleScreen;

namespace Game.Idle;

/// <summary>
/// Leaves arrows, Enter and Space to the launcher and to the run, unless a popup lies over them. Escape opens the
/// settings over a run, which pauses it.
/// </summary>
public sealed class PlayKeys : UiComponent, IFrameUpdate
{
    private IdleScreenController screen = null!;

    public required Button Settings { get; init; }

    public void FrameUpdate()
    {
        Ui.Focus.IsOff = screen.UiState != IdleScreenUiState.Idle && !IdleScreenInputGate.IsSuspendedByPopup;
        Settings.Key = screen.UiState == IdleScreenUiState.Ingame ? Key.Escape : Key.None;
    }

    protected override void OnCreated() => screen = Object.Require<IdleScreenController>();

    protected override void OnDisabled() => Ui.Focus.IsOff = false;
}
