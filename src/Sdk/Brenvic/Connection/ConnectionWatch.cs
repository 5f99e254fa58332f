using System.Net.NetworkInformation;

namespace BrenvicV3;

/// <summary>Tells those who ask whether this machine has a network. While nobody listens, it does nothing.</summary>
internal sealed class ConnectionWatch(FrameTasks tasks, CancellationToken end)
{
    private const double SecondsBetweenLooks = 1;

    private Action<bool>? listeners;
    private bool isWatching;

    /// <summary>Whether there is a network. Not on the main thread, since some systems take long to answer.</summary>
    public Func<Task<bool>> Look { get; init; } = static () => Task.Run(AskSystem);

    public void Add(Action<bool> listener)
    {
        listeners += listener;
        if (!isWatching)
            Watch().Forget("Watching the connection");
    }

    public void Remove(Action<bool> listener) => listeners -= listener;

    private static bool AskSystem()
    {
        try
        {
            return NetworkInterface.GetIsNetworkAvailable();
        }
        catch (NetworkInformationException)
        {
            // Who isn't told may have one.
            return true;
        }
    }

    private async Task Watch()
    {
        isWatching = true;
        var last = await Look();
        while (listeners is not null)
        {
            await tasks.Delay(SecondsBetweenLooks, ClockKind.Real, end);
            var now = await Look();
            if (now == last)
                continue;

            last = now;
            listeners.Raise(now, "the connection");
        }

        isWatching = false;
    }
}
