namespace Engine;

/// <summary>The points of a frame at which awaiting code goes on.</summary>
internal enum FramePoint
{
    Update,
    EndOfFrame,
}

/// <summary>
/// Awaitable waits on the main thread. What awaits them goes on at a fixed point of a frame, never inside the call
/// that ended the wait. A cancelled token is noticed at the next such point.
/// </summary>
public sealed class FrameTasks
{
    private readonly Clock clock;
    private readonly List<Waiter>[] waiting = [[], []];
    private readonly List<Waiter> due = [];

    internal FrameTasks(Clock clock) => this.clock = clock;

    /// <summary>Brings continuations of any task back to the main thread; the host installs it.</summary>
    public MainThreadContext Context { get; } = new();

    public Task NextFrame(CancellationToken cancellation = default) => Wait(FramePoint.Update, null, cancellation);

    public Task EndOfFrame(CancellationToken cancellation = default) => Wait(FramePoint.EndOfFrame, null, cancellation);

    /// <summary>Tested once a frame, beginning with the next.</summary>
    public Task Until(Func<bool> condition, CancellationToken cancellation = default) =>
        Wait(FramePoint.Update, condition, cancellation);

    public Task Delay(double seconds, ClockKind kind = ClockKind.Game, CancellationToken cancellation = default)
    {
        if (seconds <= 0)
            return NextFrame(cancellation);

        var end = clock.After(seconds, kind);
        return Wait(FramePoint.Update, () => clock.Now(kind) >= end, cancellation);
    }

    internal void Resume(FramePoint point)
    {
        Context.Pump();
        var waiters = waiting[(int)point];
        due.AddRange(waiters);
        waiters.Clear();
        foreach (var waiter in due)
        {
            if (waiter.IsOver(clock.FrameCount))
                Context.Post(static waiter => ((Waiter)waiter!).Tell(), waiter);
            else
                waiters.Add(waiter);
        }

        due.Clear();
        Context.Pump();
    }

    private Task Wait(FramePoint point, Func<bool>? condition, CancellationToken cancellation)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled(cancellation);

        // An update wait always means a later frame; the end of this frame may still come.
        var notBefore = point == FramePoint.Update ? clock.FrameCount + 1 : clock.FrameCount;
        var waiter = new Waiter(condition, notBefore, cancellation);
        waiting[(int)point].Add(waiter);
        return waiter.Task;
    }

    /// <remarks>
    /// Its continuations run where it tells of its end. Those of <see cref="Task.WhenAll(Task[])"/> would otherwise take the way through
    /// another thread and come in any later frame.
    /// </remarks>
    private sealed class Waiter(Func<bool>? condition, long notBefore, CancellationToken cancellation) : TaskCompletionSource
    {
        private Exception? failure;

        public bool IsOver(long frame)
        {
            if (cancellation.IsCancellationRequested)
                return true;

            try
            {
                return frame >= notBefore && condition?.Invoke() != false;
            }
            catch (Exception exception)
            {
                failure = exception;
                return true;
            }
        }

        public void Tell()
        {
            if (failure is not null)
                SetException(failure);
            else if (cancellation.IsCancellationRequested)
                SetCanceled(cancellation);
            else
                SetResult();
        }
    }
}
