using BrenvicV3;
using Engine.Platform;
using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>
/// Logs each frame that held up the first seconds of a run, with what took so long in it. It watches the first run after a start with
/// <c>--debug</c>, and others when the debug console is told so.
/// </summary>
public sealed class BootHitchMonitor : IDisposable
{
    private const double WindowSeconds = 5;
    private const double HitchMs = 33;
    private const string Marker = "Boot/Launch/FirstSpin";

    private readonly GameWorld world;
    private FrameCosts? costs;
    private double start;

    public BootHitchMonitor(GameWorld world)
    {
        this.world = world;
        BrenvicAPI.AddDebugMethod("Log Hitches of Next Run", WatchFirstSpin, "Performance");
        if (world.Get<Application>().IsDebugging)
            WatchFirstSpin();
    }

    public void WatchFirstSpin()
    {
        StopWatching();
        CurrentWhirlix.Instance.PhaseChanged += OnPhaseChanged;
    }

    public void StopWatching()
    {
        CurrentWhirlix.Instance.PhaseChanged -= OnPhaseChanged;
        world.FrameBegan -= MeasureFrame;
        costs?.Dispose();
        costs = null;
        PerformanceMarker.End(Marker);
    }

    public void Dispose() => StopWatching();

    private void OnPhaseChanged(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        StopWatching();
        PerformanceMarker.Begin(Marker);
        costs = new FrameCosts();
        start = world.Clock.RealTime;
        world.FrameBegan += MeasureFrame;
    }

    /// <summary>A frame ends when the next one begins.</summary>
    private void MeasureFrame()
    {
        var (ms, seconds) = (Math.Round(world.Clock.UnscaledDelta * 1000, 1), world.Clock.RealTime - start);
        if (ms >= HitchMs)
            GameLog.Warning(string.Create(
                CultureInfo.InvariantCulture, $"[BootHitch] Frame hitch {ms:F1}ms, {seconds:F2}s after first Spinning ({costs})."));

        costs!.Clear();
        if (seconds >= WindowSeconds)
            StopWatching();
    }
}
