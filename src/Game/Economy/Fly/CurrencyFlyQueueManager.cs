/*
 * Works off fly requests one at a time. Enqueue stores an entry and starts the ProcessQueue loop
 * unless it already runs, and WaitForMoment tells the loop whether the entry is due. Due entries
 * go to PlayAsync, the others to Skip, which still grants a reward that is to be added.
 */
namespace UI.Animation.Currency;

/// <summary>Lets flies set out in the order in which they were asked for. Each may wait for its moment, and holds up those behind it.</summary>
public sealed class CurrencyFlyQueueManager(GameWorld world, CurrencyTransfer transfer)
{
    private readonly Queue<Entry> waiting = [];
    private bool isProcessing;

    /// <param name="cancellation">Skips the fly, not the reward.</param>
    public void Enqueue(CurrencyFlyRequest request, Func<bool>? waitUntil, TimeSpan delay, CancellationToken cancellation)
    {
        waiting.Enqueue(new Entry(request, waitUntil, delay, cancellation));
        if (!isProcessing)
            ProcessQueue().Forget("The queue of currency flies");
    }

    private async Task ProcessQueue()
    {
        // Set before the first await, so an Enqueue during a wait only adds its entry, which this
        // loop then takes.
        isProcessing = true;
        while (waiting.TryDequeue(out var entry))
        {
            var isDue = await WaitForMoment(entry);
            try
            {
                // The next one needn't wait until the icons have landed.
                if (isDue)
                    transfer.PlayAsync(entry.Request, entry.Cancellation).Forget("A queued currency fly");
                else
                    transfer.Skip(entry.Request);
            }
            catch (Exception exception)
            {
                // A failed grant throws before PlayAsync returns its task, so it ends here and the
                // next entry still gets its turn.
                GameLog.Exception(exception, "[CurrencyFlyQueueManager] Request failed:");
            }
        }

        isProcessing = false;
    }

    private async Task<bool> WaitForMoment(Entry entry)
    {
        var isReady = entry.WaitUntil is null;
        try
        {
            if (entry.WaitUntil is { } condition)
                await world.Tasks.Until(condition, entry.Cancellation);

            // The delay starts only now: a condition met after 2 s and a delay of 0.5 s make 2.5 s
            // from the entry's turn.
            isReady = true;
            if (entry.Delay > TimeSpan.Zero)
                await world.Tasks.Delay(entry.Delay.TotalSeconds, ClockKind.Unscaled, entry.Cancellation);
        }
        catch (Exception exception)
        {
            if (exception is not OperationCanceledException)
                GameLog.Exception(exception, "[CurrencyFlyQueueManager] A fly can't tell when it is due.");
            else if (!isReady)
                GameLog.Warning("[CurrencyFlyQueueManager] WaitUntil cancelled.");

            return false;
        }

        // Without condition or delay nothing above has looked at the token.
        return !entry.Cancellation.IsCancellationRequested;
    }

    private readonly record struct Entry(CurrencyFlyRequest Request, Func<bool>? WaitUntil, TimeSpan Delay, CancellationToken Cancellation);
}
