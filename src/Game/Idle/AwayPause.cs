using Engine.Input;
using Engine.Platform;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>
/// Opens the settings over a run whose player has turned to another window, or whose controller has gone, which pauses it. Nobody would steer.
/// </summary>
public sealed class AwayPause : Component, IFrameUpdate
{
    private Application application = null!;
    private PlayerInput input = null!;

    public void FrameUpdate()
    {
        var isAway = !application.HasFocus || input.HasLostController;
        if (isAway && !IdleScreenInputGate.IsSuspendedByPopup && CurrentWhirlix.Instance.Controller is { IsSpinning: true })
            GameEvents.OpenScreen.Raise(ScreenType.Settings);
    }

    protected override void OnCreated() => (application, input) = (World.Get<Application>(), World.Get<PlayerInput>());
}
