using Engine.Preferences;
using Sdk;

namespace KorvaneSDK;

/// <summary>
/// Brings kept events to the maker's server, in their order. What the server doesn't confirm is sent again, ever more rarely, and also after
/// the next start. So some events may arrive twice; the server knows them by "session" and "number". Only events that it refuses while it takes
/// later ones are left out.
/// </summary>
internal sealed class EventDelivery(EventFile file, EventServers servers, Installation installation) : IDisposable
{
    private const double LimitSeconds = 30;
    private const int BadRequest = 400;
    private const int TooLarge = 413;
    private const int Unprocessable = 422;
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

    /// <summary>From here on the server has taken events, after it had refused those before.</summary>
    private long? takenPlace;

    private string metadata = "{}";
    private bool isDoubtful;
    private bool isUnreadable;

    private enum Reception
    {
        Taken,

        /// <summary>Sending the same events again won't help.</summary>
        Refused,

        /// <summary>The server is down or busy, or something stands in between.</summary>
        Failed,
    }

    public QueueSettings Queue
    {
        get;
        set
        {
            var isNew = value.Endpoint != field.Endpoint;
            if (isNew && value.Endpoint == KorvaneEndpointType.GATEWAY && servers is { Gateway.IsSet: false, LoadBalancer.IsSet: true })
                Log.Warning("Events shall go to the gateway, which has no address here. They go to the event server.");

            field = value;
        }
    } = new();

    private string PlaceKey => $"EventsSent/{environment}";

    private string MetadataKey => $"EventsMetadata/{environment}";

    /// <summary>Opens the file too, and goes on where the last session ended.</summary>
    public void Start()
    {
        patience = new Timer(_ => SendSoon());
        if (StoredJson.Load<Dictionary<string, string>>(memory, MetadataKey, "The notes on the events that wait") is not null)
            metadata = memory.GetString(MetadataKey);

        MoveTo(file.Open(memory.GetInt(PlaceKey)), metadata);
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
            if (await TrySendNext(server))
            {
                pause = servers.FirstPause;
                continue;
            }

            await Task.Delay(pause, end.Token);
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
        }
    }

    /// <summary>
    /// Refused events are sent in halves until the first bad one stands alone, and then what follows it. Whether the server takes that shows
    /// whether the event is bad or the server is, which gets all of them later.
    /// </summary>
    private async Task<bool> TrySendNext(MakerServer server)
    {
        var (next, known, most, refused) = (place, metadata, int.MaxValue, 0);
        while (next < Volatile.Read(ref duePlace) && TryTake(next, known, most) is { } batch)
        {
            var count = batch.Events.Count;
            // Lines without any event need no server. Behind refused events they prove nothing.
            var reception = count > 0 ? await Send(batch, server) : refused == 0 ? Reception.Taken : Reception.Refused;
            switch (reception)
            {
                case Reception.Failed:
                    return false;
                case Reception.Taken:
                    if (refused == 0 || IsCertain(next, refused))
                        MoveTo(next + batch.Length, batch.Metadata);

                    return true;
                case Reception.Refused when refused == 0 && count > 1:
                    most = count / 2;
                    break;
                default:
                    // Behind a long row of them more at once, or its end would be far.
                    refused += count;
                    (next, known, most) = (next + batch.Length, batch.Metadata, 1 + (refused / 4));
                    break;
            }
        }

        return false;
    }

    /// <summary>The first time, the server may just have come back to its senses. Then it takes the refused events now.</summary>
    private bool IsCertain(long taken, int refused)
    {
        if (takenPlace != taken)
        {
            takenPlace = taken;
            return false;
        }

        Log.Warning($"The server takes events, but refuses some of them for good. Left out: {refused}.");
        return true;
    }

    /// <summary>Null while the file can't be read, as when another program looks through it.</summary>
    private EventBatch? TryTake(long from, string known, int most)
    {
        try
        {
            var batch = EventBatch.Take(file.Read(from, duePlace), known, most);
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

    /// <summary>Any page of a network in between could say "200", so the server must confirm that it has the events.</summary>
    private async Task<Reception> Send(EventBatch batch, MakerServer server)
    {
        var answer = await server.Post($"events/{environment}", batch.ToJson(), LimitSeconds);
        if (!answer.IsSuccess)
            return answer.Status is BadRequest or TooLarge or Unprocessable ? Reception.Refused : Reception.Failed;

        var isConfirmed = ServerAnswers.IsConfirmation(answer.Body);
        if (!isConfirmed && !isDoubtful)
            Log.Warning("The server doesn't say that it has the events which it was sent. They are sent again.");

        isDoubtful = !isConfirmed;
        return isConfirmed ? Reception.Taken : Reception.Failed;
    }

    private void MoveTo(long next, string known)
    {
        (place, metadata) = (next, known);
        using (memory.ChangeTogether())
        {
            memory.SetInt(PlaceKey, (int)place);
            memory.SetString(MetadataKey, metadata);
        }
    }
}
