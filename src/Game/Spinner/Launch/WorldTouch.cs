using Engine.Input;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>
/// A touch beside the interface leads on: after a run back to the show of the launcher, and there to the next pull.
/// </summary>
/// <remarks>It comes before the launcher, so that the touch that ends the show goes on as a pull.</remarks>
[ExecutionOrder(-1)]
public sealed class WorldTouch : Component, IFrameUpdate
{
    /// <summary>After the end of a run. A finger that was still steering must not skip it.</summary>
    private const double ShortestEndSeconds = 0.8;

    private WhirlixLauncherController launcher = null!;
    private PlayerInput input = null!;
    private double endSince;

    public void FrameUpdate()
    {
        var phase = launcher.CurrentWhirlix?.Phase;
        var hasEnded = phase is WhirlixPhase.Stopped or WhirlixPhase.Win;
        if (!hasEnded)
            endSince = World.Clock.Time;

        if (!input.Pointer.IsPressed || World.Find<UserInterface>()?.IsPointerOver() == true)
            return;

        if (phase == WhirlixPhase.Upgrade)
            launcher.RequestAttachedPhase();
        else if (hasEnded && World.Clock.Time >= endSince + ShortestEndSeconds)
            launcher.ResetAfterRun();
    }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        input = World.Get<PlayerInput>();
    }
}
