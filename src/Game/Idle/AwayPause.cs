using Engine.Platform;
using Kestrun.Whirlix;

namespace Game.Idle;

/// <summary>Opens the settings over a run whose player has turned to another window, which pauses it. Nobody would steer.</summary>
public sealed class AwayPause : Component, IFrameUpdate
{
    private Application application = null!;

    public void FrameUpdate()
    {
        if (!application.HasFocus && !IdleScreenInputGate.IsSuspendedByPopup && CurrentWhirlix.Instance.Controller is { IsSpinning: true })
            GameEvents.OpenScreen.Raise(ScreenType.Settings);
    }

    protected override void OnCreated() => application = World.Get<Application>();
}
