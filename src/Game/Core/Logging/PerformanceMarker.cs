using System.Diagnostics;
using Engine.Platform;

namespace Game.Core;

/// <summary>Brackets a stretch of the boot or of a warm-up, so that the development log tells how long it took. They may nest.</summary>
public static class PerformanceMarker
{
    private static readonly List<(string Name, long Start)> Open = [];

    static PerformanceMarker() => StaticState.OnReset(Open.Clear);

    public static void Begin(string name) => Open.Add((name, Stopwatch.GetTimestamp()));

    /// <param name="name">Which stretch ends, where others that began later may go on. Otherwise it is the last one.</param>
    public static void End(string? name = null)
    {
        var index = Open.FindLastIndex(marker => name is null || marker.Name == name);
        if (index < 0)
            return;

        var (ended, start) = Open[index];
        Open.RemoveAt(index);
        HeavyWork.Report(ended, start);
        if (GameLog.IsEnabled)
            GameLog.Info($"[{ended}] {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
    }
}
