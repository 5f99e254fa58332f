namespace Tests;

/// <summary>Measures what code allocates on the thread that runs it.</summary>
internal static class Garbage
{
    /// <summary>
    /// The least of a few runs: when another test causes a collection, the rest of this thread's buffer counts as used,
    /// so a single run may show some kilobytes that nobody allocated.
    /// </summary>
    /// <param name="check">Looks after the first run whether the work was as it should be. The others go on from there, perhaps past its end.</param>
    public static long Of(Action steadyWork, Action? check = null)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 5 && least > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            steadyWork();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
            if (i == 0)
                check?.Invoke();
        }

        return least;
    }
}
