using Engine.Preferences;
using Sdk;

namespace KorvaneSDK;

/// <summary>
/// Brings kept events to the maker's server, in their order. What the server doesn't confirm is sent again, ever more rarely, and also after
/// the next start. So some events may arrive twice; the server knows them by "session" and "number".
/// </summary>
internal sealed class EventDelivery(EventFile file, EventServers servers, Installation installation) : IDisposable
{
    private const double LimitSeconds = 30;
    private static readonly TimeSpan LongestPause = TimeSpan.FromMinutes(10);

    /// <summary>Events of testers go to a place of their own.</summary>
    private readonly string environment = installation.Environment.ToLowerInvariant();

    private readonly PreferenceStore memory = installation.Memory;
    private readonly CancellationTokenSource end = new();
    private readonly SemaphoreSlim signal = new(0);
    private readonly Lock gate = new();
    private Timer? patience;
    private int waiting;
    private long place;

    /// <summary>Events before this one of the file's places wait no longer.</summary>
    private long duePlace;

    private string metadata = "{}";
    private bool isDoubtful;
    private bool isUnreadable;

    public QueueSettings Queue { get; set; } = new();

    private string PlaceKey => $"EventsSent/{environment}";

    private string MetadataKey => $"EventsMetadata/{environment}";

    /// <summary>Opens the file too, and goes on where the last session ended.</summary>
    public void Start()
    {
        patience = new Timer(_ => SendSoon());
        metadata = memory.GetString(MetadataKey, metadata);
        MoveTo(file.Open(memory.GetInt(PlaceKey)));
        Run().Forget("Sending events");
    }

    /// <summary>Another event is in the file.</summary>
    public void Expect(bool isUrgent)
    {
        lock (gate)
        {
            waiting++;
            if (isUrgent || waiting >= Queue.Size)
                SendSoon();
            else if (waiting == 1)
                patience?.Change(TimeSpan.FromSeconds(Queue.Seconds), Timeout.InfiniteTimeSpan);
        }
    }

    /// <summary>Nothing waits any longer, except for a server that fails.</summary>
    public void SendSoon()
    {
        lock (gate)
        {
            (waiting, duePlace) = (0, file.End);
            signal.Release();
        }
    }

    /// <summary>Doesn't wait for an answer. The next session asks again.</summary>
    public void Dispose()
    {
        end.Cancel();
        patience?.Dispose();
    }

    private async Task Run()
    {
        while (true)
        {
            await signal.WaitAsync(end.Token);
            await SendAll();
        }
    }

    private async Task SendAll()
    {
        var pause = servers.FirstPause;
        while (!end.IsCancellationRequested && place < Volatile.Read(ref duePlace) && servers.At(Queue.Endpoint) is { IsSet: true } server)
        {
            if (TryTake() is { } batch && (batch.Events.Count == 0 || await Send(batch, server)))
            {
                metadata = batch.Metadata;
                MoveTo(place + batch.Length);
                pause = servers.FirstPause;
                continue;
            }

            await Task.Delay(pause, end.Token);
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
        }
    }

    /// <summary>Null while the file can't be read, as when another program looks through it.</summary>
    private EventBatch? TryTake()
    {
        try
        {
            var batch = EventBatch.Take(file.Read(place, duePlace), metadata);
            isUnreadable = false;
            return batch;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            if (!isUnreadable)
                Log.Warning("Events can't be read, so they are sent later.", exception);

            isUnreadable = true;
            return null;
        }
    }

    /// <returns>Whether the server has the events. Any page of a network in between could say "200", so it must confirm them.</returns>
    private async Task<bool> Send(EventBatch batch, MakerServer server)
    {
        var answer = await server.Post($"events/{environment}", batch.ToJson(), LimitSeconds);
        if (!answer.IsSuccess)
            return false;

        var isConfirmed = ServerAnswers.IsConfirmation(answer.Body);
        if (!isConfirmed && !isDoubtful)
            Log.Warning("The server doesn't say that it has the events which it was sent. They are sent again.");

        isDoubtful = !isConfirmed;
        return isConfirmed;
    }

    private void MoveTo(long next)
    {
        place = next;
        memory.ChangeTogether(() =>
        {
            memory.SetInt(PlaceKey, (int)place);
            memory.SetString(MetadataKey, metadata);
        });
    }
}
