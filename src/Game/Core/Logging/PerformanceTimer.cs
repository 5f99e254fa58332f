using System.Diagnostics;
using Engine.Platform;

namespace Game.Core;

/// <summary>Stopwatches by name. Scenes that load have one each, so that the development log tells how long that took.</summary>
public static class PerformanceTimer
{
    private static readonly Dictionary<string, Stopwatch> Timers = [];

    static PerformanceTimer() => StaticState.OnReset(Timers.Clear);

    /// <summary>To be called before the first scene loads.</summary>
    public static void InitSceneTiming(SceneManager scenes, string first)
    {
        GameLog.Info($"[PerformanceTimer] Game started. Initial scene: {first}");
        scenes.LoadBegan += StartSceneTiming;
        scenes.SceneLoaded += scene => OnSceneLoaded(scene.Name, scenes.Loaded.Count > 1 ? "Additive" : "Single");
    }

    public static void StartSceneTiming(string scene)
    {
        StartTimer(scene);
        GameLog.Info($"[PerformanceTimer] Scene timing started: {scene}");
    }

    /// <summary>From 0, also when it was running.</summary>
    public static void StartTimer(string key) => Timers[key] = Stopwatch.StartNew();

    /// <returns>Milliseconds; -1 when there is no such timer.</returns>
    public static long StopTimer(string key, bool log)
    {
        if (!Timers.TryGetValue(key, out var timer))
        {
            GameLog.Info($"[PerformanceTimer] No timer found for key: {key}");
            return -1;
        }

        timer.Stop();
        if (log)
            GameLog.Info($"[PerformanceTimer] Stopped: {key} | Duration: {timer.ElapsedMilliseconds} ms");

        return timer.ElapsedMilliseconds;
    }

    /// <inheritdoc cref="StopTimer"/>
    public static long GetElapsedMilliseconds(string key) => Timers.TryGetValue(key, out var timer) ? timer.ElapsedMilliseconds : -1;

    private static void OnSceneLoaded(string scene, string mode) => GameLog.Info(Timers.ContainsKey(scene)
        ? $"[PerformanceTimer] Scene loaded: {scene} | Mode: {mode} | Load time: {StopTimer(scene, log: false)} ms"
        : $"[PerformanceTimer] Scene loaded without timer: {scene}");
}
