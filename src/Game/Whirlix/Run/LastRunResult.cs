using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>The run that ended last, for screens and others that come later than its end. Before the first run all is 0.</summary>
public static class LastRunResult
{
    static LastRunResult() => StaticState.OnReset(ClearAll);

    public static RunResult Current { get; internal set; } = new();

    public static void ClearAll() => Current = new RunResult();
}
