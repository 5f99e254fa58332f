using System.Diagnostics;

namespace Game.Core;

/// <summary>Brackets a stretch of the boot or of a warm-up, so that the development log tells how long it took. They may nest.</summary>
public static class PerformanceMarker
{
    private static readonly Stack<(string Name, long Start)> Open = new();

    public static void Begin(string name) => Open.Push((name, Stopwatch.GetTimestamp()));

    public static void End()
    {
        if (!Open.TryPop(out var marker))
            return;

        HeavyWork.Report(marker.Name, marker.Start);
        if (GameLog.IsEnabled)
            GameLog.Info($"[{marker.Name}] {Stopwatch.GetElapsedTime(marker.Start).TotalMilliseconds:0} ms");
    }
}
