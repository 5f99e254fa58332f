using System.Diagnostics;

namespace Engine;

/// <summary>
/// What can hold up a frame, such as a shader that is compiled, tells here how long it took. So whoever looks into a stutter learns its cause.
/// Only what happens on the main thread counts.
/// </summary>
public static class HeavyWork
{
    [ThreadStatic]
    private static bool isAside;

    public static event Action<string, TimeSpan>? Done;

    /// <summary>For threads that do such work so that the main one needn't.</summary>
    public static void IgnoreThisThread() => isAside = true;

    /// <param name="name">Mostly nobody listens, so it should not be made for this alone.</param>
    /// <param name="began">A <see cref="Stopwatch.GetTimestamp"/>.</param>
    public static void Report(string name, long began)
    {
        if (!isAside)
            Done?.Invoke(name, Stopwatch.GetElapsedTime(began));
    }
}
