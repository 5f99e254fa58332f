using System.Diagnostics;

namespace Engine;

/// <summary>
/// What can hold up a frame, such as a shader that is compiled, tells here how long it took. So whoever looks into a stutter learns its cause.
/// All of it happens on the main thread.
/// </summary>
public static class HeavyWork
{
    public static event Action<string, TimeSpan>? Done;

    /// <param name="name">Mostly nobody listens, so it should not be made for this alone.</param>
    /// <param name="began">A <see cref="Stopwatch.GetTimestamp"/>.</param>
    public static void Report(string name, long began) => Done?.Invoke(name, Stopwatch.GetElapsedTime(began));
}
