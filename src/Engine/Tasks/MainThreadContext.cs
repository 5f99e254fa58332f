using System.Collections.Concurrent;

namespace Engine;

/// <summary>Queues what other threads and finished tasks want to run on the main thread until the frame comes to it.</summary>
public sealed class MainThreadContext : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> queue = new();
    private readonly int mainThread = Environment.CurrentManagedThreadId;

    public override void Post(SendOrPostCallback d, object? state) => queue.Enqueue((d, state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Environment.CurrentManagedThreadId == mainThread)
        {
            d(state);
            return;
        }

        var sent = new Task(() => d(state));
        Post(static task => ((Task)task!).RunSynchronously(), sent);
        sent.GetAwaiter().GetResult();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs everything queued, and what that queues in turn.</summary>
    public void Pump()
    {
        while (queue.TryDequeue(out var item))
        {
            try
            {
                item.Callback(item.State);
            }
            catch (Exception exception)
            {
                Log.Error("A continuation on the main thread failed.", exception);
            }
        }
    }
}
