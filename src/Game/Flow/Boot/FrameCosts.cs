/*
 * Sums up by name the work that HeavyWork.Done reports after Clear, and ToString lists it. The
 * runtime gives only running totals for garbage collection and compilation, so Clear notes them
 * and ToString adds the difference. It listens until Dispose.
 */
using System.Runtime;

namespace Game.Flow;

/// <summary>Collects what took long in a frame. Some of it is part of another: a shader is compiled while the game draws.</summary>
internal sealed class FrameCosts : IDisposable
{
    private const double WorthTellingMs = 1;

    private readonly Dictionary<string, (int Count, TimeSpan Time)> work = [];
    private TimeSpan collected;
    private TimeSpan compiled;

    public FrameCosts()
    {
        Clear();
        HeavyWork.Done += Add;
    }

    /// <summary>Begins the next frame.</summary>
    public void Clear()
    {
        work.Clear();
        (collected, compiled) = (GC.GetTotalPauseDuration(), JitInfo.GetCompilationTime(currentThread: true));
    }

    public void Dispose() => HeavyWork.Done -= Add;

    /// <summary>The longest first.</summary>
    public override string ToString()
    {
        // This changes the sums, so a second call before Clear adds both entries again.
        Add($"garbage collection of generation {GC.GetGCMemoryInfo(GCKind.Any).Generation}", GC.GetTotalPauseDuration() - collected);
        // Only the calling thread counts, so Clear must run on the same one.
        Add("code compiled at its first use", JitInfo.GetCompilationTime(currentThread: true) - compiled);
        var told = work.Where(static each => each.Value.Time.TotalMilliseconds >= WorthTellingMs).OrderByDescending(static each => each.Value.Time)
            .Select(static each => string.Create(
                CultureInfo.InvariantCulture, $"{each.Key}{Times(each.Value.Count)} {each.Value.Time.TotalMilliseconds:F1}"));
        return string.Join(", ", told);
    }

    private static string Times(int count) => count > 1 ? $" x{count}" : "";

    private void Add(string name, TimeSpan time)
    {
        // A new name starts at zero; 2 ms and then 3 ms are told as "x2 5.0".
        var (count, sum) = work.GetValueOrDefault(name);
        work[name] = (count + 1, sum + time);
    }
}
