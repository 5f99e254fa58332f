using Engine.Content;
using Engine.Graphics;
using Engine.Platform;
using Game.UI;
using Scriptables;

namespace UI.Screens;

/// <summary>
/// The bar that stands from the first picture until the game can be played. Boot stages report in leaps; the bar moves evenly
/// and never back, creeps on while a stage takes long, and only runs out once the game stands.
/// </summary>
public sealed partial class LoadingScreenController : Component, IFrameUpdate
{
    private const float FilledFrom = 0.99f;

    private CreepingProgress progress = new();

    /// <summary>The bar counts from the start of the game's clock, since loading began before the first picture.</summary>
    private double countedUntil;

    private double nextTrace = 1;

    static LoadingScreenController() => StaticState.OnReset(static () => ActiveInstance = null);

    /// <summary>The one that the player sees, if any.</summary>
    public static LoadingScreenController? ActiveInstance { get => field.OrNull(); private set; }

    public required ProgressBar Bar { get; init; }

    public float DisplayProgress => progress.Value;

    /// <summary>The world behind it isn't drawn, unless somebody wants that.</summary>
    public bool CoversWorld { set => RenderScene.Of(World).SetCover(this, value); }

    /// <summary>Ends when the bar is full, or after a while in which it did not get there.</summary>
    public static async Task WaitUntilDisplayFilledAsync(GameWorld world, double timeoutSeconds)
    {
        var end = world.Clock.UnscaledTime + timeoutSeconds;
        await world.Tasks.Until(() => ActiveInstance?.DisplayProgress >= FilledFrom || world.Clock.UnscaledTime >= end);
    }

    public void FrameUpdate()
    {
        var boot = BootProgressReporter.GetOrCreate();
        var now = World.Clock.RealTime;
        var (reported, isComplete) = IsWinAdvanceActive ? ReadWinAdvance() : (boot.Progress, boot.IsComplete);
        // Until all is loaded, settings may still come with a pack.
        float? finalSpeed = isComplete ? World.Settings<GameSetttingsSO>().CompletedDisplaySpeedPerSecond : null;
        progress.Advance((float)(now - countedUntil), reported, finalSpeed, creeps: !boot.IsDownloading);
        countedUntil = now;
        Bar.Value = progress.Value;
        Trace(boot, now);
    }

    protected override void OnEnabled()
    {
        ActiveInstance = this;
        CoversWorld = true;
    }

    protected override void OnDisabled()
    {
        CoversWorld = false;
        if (ActiveInstance == this)
            ActiveInstance = null;
    }

    private void Trace(BootProgressReporter boot, double now)
    {
        if (!GameLog.IsEnabled || IsWinAdvanceActive || now < nextTrace)
            return;

        nextTrace = now + 1;
        GameLog.Info($"[BootLoading] target={boot.Progress:0.00} display={DisplayProgress:0.00} complete={boot.IsComplete}");
    }
}
