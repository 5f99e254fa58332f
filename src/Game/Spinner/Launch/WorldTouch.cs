using Engine.Input;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>A touch beside the interface leads from the show of the launcher to the next pull.</summary>
/// <remarks>It comes before the launcher, so that the touch that ends the show goes on as a pull.</remarks>
[ExecutionOrder(-1)]
public sealed class WorldTouch : Component, IFrameUpdate
{
    private WhirlixLauncherController launcher = null!;
    private PlayerInput input = null!;
    private UserInterface? userInterface;

    public void FrameUpdate()
    {
        if (launcher.CurrentWhirlix?.Phase == WhirlixPhase.Upgrade && input.Pointer.IsPressed && userInterface?.IsPointerOver() != true)
            launcher.RequestAttachedPhase();
    }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        input = World.Get<PlayerInput>();
        userInterface = World.Find<UserInterface>();
    }
}
