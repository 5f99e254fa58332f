using Engine.Input;
using Engine.UI;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>
/// A touch beside the interface leads on: after a run back to the show of the launcher, after a win to the next level, and
/// from the show to the next pull.
/// </summary>
/// <remarks>It comes before the launcher, so that the touch that ends the show goes on as a pull.</remarks>
[ExecutionOrder(-1)]
public sealed class WorldTouch : Component, IFrameUpdate
{
    /// <summary>After the end of a run. A finger that was still steering must not skip it.</summary>
    private const double ShortestEndSeconds = 0.8;

    private WhirlixLauncherController launcher = null!;
    private PlayerInput input = null!;
    private UserInterface? userInterface;
    private double endSince;

    [Inject]
    public LevelAdvanceCoordinator? Levels { get; set; }

    public void FrameUpdate()
    {
        var phase = launcher.CurrentWhirlix?.Phase;
        var hasEnded = phase is WhirlixPhase.Stopped or WhirlixPhase.Win;
        if (!hasEnded)
            endSince = World.Clock.Time;

        if (!input.Pointer.IsPressed || userInterface?.IsPointerOver() == true)
            return;

        if (phase == WhirlixPhase.Upgrade)
            launcher.RequestAttachedPhase();
        else if (hasEnded && World.Clock.Time >= endSince + ShortestEndSeconds)
            GoOn();
    }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        input = World.Get<PlayerInput>();
        userInterface = World.Find<UserInterface>();
    }

    private void GoOn()
    {
        // The next level takes the whirlix back by itself, once the old one is out of sight.
        if (Levels is { IsPrepared: true })
            Levels.CommitAdvance(ScreenType.Idle);
        else
            launcher.ResetAfterRun();
    }
}
