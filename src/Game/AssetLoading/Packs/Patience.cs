namespace Game.AssetLoading;

/// <summary>
/// Lets others be slow, but not silent. A call to a share that no longer answers never returns, and nothing can end it. So such work has a thread
/// of its own, which is left behind wherever it hangs: it is none of those that others need, and doesn't keep the program from ending.
/// </summary>
internal sealed class Patience : IDisposable
{
    private readonly TimeSpan limit;
    private readonly CancellationTokenSource end;

    private Patience(TimeSpan limit, CancellationToken cancellation)
    {
        this.limit = limit;
        end = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        Token = end.Token;
        end.CancelAfter(limit);
    }

    public CancellationToken Token { get; }

    /// <param name="limit">How long it may take from one answer to the next.</param>
    /// <param name="work">Should it go on after it was left behind, it stops at the next answer.</param>
    public static async Task<T> Run<T>(TimeSpan limit, Func<Patience, T> work, CancellationToken cancellation)
    {
        using var patience = new Patience(limit, cancellation);
        try
        {
            return await Task.Factory.StartNew(() => patience.Do(work), patience.Token, TaskCreationOptions.LongRunning, TaskScheduler.Default)
                .WaitAsync(patience.Token);
        }
        catch (OperationCanceledException) when (!cancellation.IsCancellationRequested)
        {
            throw new TimeoutException($"Their source hasn't answered for {limit.TotalSeconds} s.");
        }
    }

    /// <summary>Call this whenever a call to the others has returned.</summary>
    public void Renew()
    {
        Token.ThrowIfCancellationRequested();
        end.CancelAfter(limit);
    }

    /// <summary>What follows is up to this machine, however long it takes.</summary>
    public void Rest()
    {
        Token.ThrowIfCancellationRequested();
        end.CancelAfter(Timeout.InfiniteTimeSpan);
    }

    public void Dispose() => end.Dispose();

    private T Do<T>(Func<Patience, T> work)
    {
        try
        {
            return work(this);
        }
        catch (Exception exception) when (Token.IsCancellationRequested)
        {
            // Nobody waits for it any more.
            throw new OperationCanceledException(exception.Message, exception, Token);
        }
    }
}
