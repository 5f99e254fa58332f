using Engine.Input;
using Engine.UI;
using Kestrun.Whirlix;
using UI.Screens.IdleScreen;

namespace Game.Idle;

/// <summary>
/// Leaves arrows, Enter and Space to the launcher and to the run, unless a popup lies over them. Escape opens the
/// settings over a run, which pauses it. The start button of a controller opens and closes them anywhere.
/// </summary>
public sealed class PlayKeys : UiComponent, IFrameUpdate
{
    private IdleScreenController screen = null!;
    private PlayerInput input = null!;

    public required Button Settings { get; init; }

    public void FrameUpdate()
    {
        Ui.Focus.IsOff = screen.UiState != IdleScreenUiState.Idle && !IdleScreenInputGate.IsSuspendedByPopup;
        Settings.Key = screen.UiState == IdleScreenUiState.Ingame ? Key.Escape : Key.None;
        if (!input.IsPressed(Key.PadStart))
            return;

        if (GameEvents.CurrentPopup == ScreenType.Settings)
            GameEvents.CloseScreen.Raise(ScreenType.Settings);
        else if (GameEvents.IsIdleScreenFree && !GameEvents.IsTransitionShowing)
            GameEvents.OpenScreen.Raise(ScreenType.Settings);
    }

    protected override void OnCreated() => (screen, input) = (Object.Require<IdleScreenController>(), World.Get<PlayerInput>());

    protected override void OnDisabled() => Ui.Focus.IsOff = false;
}
