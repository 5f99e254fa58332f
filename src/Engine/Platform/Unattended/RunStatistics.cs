using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Engine.Platform.Unattended;

/// <summary>Measures the frames from the idle screen on and writes what <c>--stats</c> promises.</summary>
internal sealed class RunStatistics(GameHost host)
{
    private const int LongRun = 20_000;

    /// <summary>Players feel a frame that takes so many times as long as most.</summary>
    private const int Stutter = 3;

    private readonly List<double> frameMs = new(LongRun);
    private readonly List<double> frameSeconds = new(LongRun);
    private readonly List<double> cpuMs = new(LongRun);
    private readonly List<double> stepMs = new(LongRun);
    private readonly List<double> allocated = new(LongRun);
    private double? secondsToIdle;
    private DrawFigures busiest;
    private long began;
    private long bytesBefore;
    private long stepsBefore;
    private TimeSpan physicsBefore;

    public void BeginFrame()
    {
        bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        stepsBefore = host.World.Clock.StepCount;
        physicsBefore = host.World.PhysicsTime;
        began = Stopwatch.GetTimestamp();
    }

    /// <summary>Everything but drawing is done.</summary>
    public void EndUpdate()
    {
        if (!host.HasBeenIdle)
            return;

        cpuMs.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
        var steps = host.World.Clock.StepCount - stepsBefore;
        if (steps > 0)
            stepMs.Add((host.World.PhysicsTime - physicsBefore).TotalMilliseconds / steps);
    }

    /// <summary>The frame is on the screen.</summary>
    /// <param name="isOrdinary">False when it also did what no player would wait for, such as a screenshot.</param>
    public void EndFrame(DrawFigures drawn, bool isOrdinary)
    {
        if (!host.HasBeenIdle)
            return;

        secondsToIdle ??= Math.Round(Stopwatch.GetElapsedTime(host.Options.StartedAt).TotalSeconds, 3);
        if (!isOrdinary)
            return;

        frameMs.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
        frameSeconds.Add(host.SecondsSinceIdle);
        allocated.Add(GC.GetAllocatedBytesForCurrentThread() - bytesBefore);
        busiest = new DrawFigures(Math.Max(busiest.DrawCalls, drawn.DrawCalls), Math.Max(busiest.Triangles, drawn.Triangles));
    }

    /// <param name="controller">What the one of an input file has felt, if any.</param>
    public void Write(string path, JsonObject? controller)
    {
        using var process = Process.GetCurrentProcess();
        var report = new JsonObject
        {
            ["frameMs"] = Spread(frameMs),
            ["cpuMs"] = Spread(cpuMs),
            ["stutters"] = FindStutters(),
            ["drawCalls"] = busiest.DrawCalls,
            ["triangles"] = busiest.Triangles,
            ["allocatedBytesPerFrame"] = Percentile(allocated, 0.5),
            ["physicsStepMs"] = Percentile(stepMs, 0.5),
            ["secondsToIdle"] = secondsToIdle,
            ["peakMemoryMb"] = process.PeakWorkingSet64 >> 20,
            ["controller"] = controller,
            ["game"] = host.Game.Describe(host.World),
        };
        using var file = new StreamWriter(Folders.CreateFile(path));
        file.WriteLine(report.ToJsonString(new() { WriteIndented = true }));
    }

    /// <summary>When they were, by the clock of <c>--input</c>, and how long they took.</summary>
    private JsonArray FindStutters()
    {
        var limit = Stutter * Percentile(frameMs, 0.5);
        return [.. frameMs.Zip(frameSeconds).Where(frame => frame.First > limit)
            .Select(static frame => new JsonObject { ["atSeconds"] = Math.Round(frame.Second, 2), ["ms"] = Math.Round(frame.First, 1) })];
    }

    private static JsonObject Spread(List<double> values) => new()
    {
        ["median"] = Percentile(values, 0.5),
        ["p95"] = Percentile(values, 0.95),
        ["p99"] = Percentile(values, 0.99),
        ["longest"] = Percentile(values, 1),
    };

    /// <summary>Null when nothing was measured: a 0 would look like a good result.</summary>
    private static double? Percentile(List<double> values, double share)
    {
        if (values.Count == 0)
            return null;

        var sorted = values.Order().ToArray();
        return Math.Round(sorted[(int)Math.Ceiling(share * sorted.Length) - 1], 3);
    }
}
