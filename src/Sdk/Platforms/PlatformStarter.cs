using System.Diagnostics;
using BrenvicV3;

namespace Sdk;

/// <summary>Whom a platform holds up until it is ready.</summary>
public record BootConfiguration
{
    /// <summary>The platforms that start after it.</summary>
    public bool BlocksOthers { get; init; }

    /// <summary>The boot of the game.</summary>
    public bool IsPrecondition { get; init; }
}

/// <summary>Starts platforms one after another. Whatever they do, the game goes on after some seconds.</summary>
internal sealed class PlatformStarter(FrameTasks tasks, CancellationToken end)
{
    private const double PatienceSeconds = 10;

    private readonly long begin = Stopwatch.GetTimestamp();
    private readonly Task patience = tasks.Delay(PatienceSeconds, ClockKind.Real, end);
    private readonly List<Task> preconditions = [];
    private readonly HashSet<IPlatform> ready = [];

    public bool IsReady(IPlatform platform) => ready.Contains(platform);

    /// <summary>Ends when the next platform may start.</summary>
    public async Task Start(IPlatform platform, BootConfiguration boot)
    {
        var start = Run(platform, boot);
        if (boot.IsPrecondition)
            preconditions.Add(start);

        if (boot.BlocksOthers)
            await Task.WhenAny(start, patience);
    }

    /// <summary>Ends when the game may go on.</summary>
    public async Task WaitForPreconditions()
    {
        BrenvicAPI.WriteLine("Waiting for all InitializeRunner flags.");
        var allReady = Task.WhenAll(preconditions);
        await Task.WhenAny(allReady, patience);
        end.ThrowIfCancellationRequested();
        if (!allReady.IsCompleted)
            Log.Error($"Some services haven't started within {PatienceSeconds} s. The game goes on without waiting for them.");

        TellSeconds("Brenvic", begin);
    }

    private static void TellSeconds(string name, long since) => BrenvicAPI.WriteLine(
        string.Create(CultureInfo.InvariantCulture, $"{name} init benchmark: {Stopwatch.GetElapsedTime(since).TotalSeconds:0.00} seconds."));

    private async Task Run(IPlatform platform, BootConfiguration boot)
    {
        var start = Stopwatch.GetTimestamp();
        try
        {
            await platform.Start();
            ready.Add(platform);
            BrenvicAPI.WriteLine(boot.BlocksOthers
                ? $"Running initializer with a hold on main thread: {platform.Name}"
                : $"Ran initializer method without blocking main thread: {platform.Name}");
            TellSeconds(platform.Name, start);
        }
        catch (Exception exception)
        {
            Log.Error($"{platform.Name} can't start. The game goes on without it.", exception);
        }
    }
}
