using System.Buffers;
using System.Diagnostics;
using System.Threading.Channels;
using Engine.Platform;
using Sdk;

namespace KorvaneSDK;

/// <summary>
/// Keeps events in a file of the data folder, one JSON object per line. From there they go to the maker's servers; without any, nothing leaves
/// the machine. All of that happens in the background.
/// </summary>
public sealed class LocalAnalytics : IDisposable
{
    /// <summary>For a disk that doesn't answer; the game ends without it.</summary>
    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(5);

    private readonly Application application;
    private readonly int session;
    private readonly Stopwatch playtime = Stopwatch.StartNew();
    private readonly Channel<TakenEvent> taken = Channel.CreateUnbounded<TakenEvent>(
        new UnboundedChannelOptions { SingleReader = true, AllowSynchronousContinuations = true });

    private readonly ArrayBufferWriter<byte> line = new();
    private readonly EventFile file;
    private readonly EventDelivery delivery;
    private readonly Timer playtimeReports;
    private readonly Task keeping;
    private int number;

    public LocalAnalytics(Application application, Installation installation, EventServers servers)
    {
        this.application = application;
        application.PauseChanged += FollowPause;
        session = installation.SessionCount;
        file = new EventFile(Path.Combine(application.DataFolder, installation.IsSandbox ? "analytics-sandbox.jsonl" : "analytics.jsonl"));
        delivery = new EventDelivery(file, servers, installation);
        // Nobody waits for the answer, but most often the last events still get through.
        application.Quitting += delivery.SendSoon;
        playtimeReports = new Timer(_ => ReportPlaytime());
        // On a thread of its own: those of the pool may compute a level for seconds, and the game can end meanwhile.
        keeping = Task.Factory.StartNew(KeepEvents, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    /// <summary>Seconds in this session, without those in which the game was hidden.</summary>
    public int SessionPlaytime => (int)playtime.Elapsed.TotalSeconds;

    /// <summary>May change at any time.</summary>
    public QueueSettings Queue
    {
        get => delivery.Queue;
        set
        {
            // The server is asked often. A timer that began anew each time might never get there.
            if (value.PlaytimeSeconds != Queue.PlaytimeSeconds)
            {
                var interval = value.PlaytimeSeconds > 0 ? TimeSpan.FromSeconds(value.PlaytimeSeconds) : Timeout.InfiniteTimeSpan;
                playtimeReports.Change(interval, interval);
            }

            delivery.Queue = value;
        }
    }

    /// <summary>What is known of the installation; it belongs to all events that follow.</summary>
    public void SetMetadata(IReadOnlyDictionary<string, string> metadata) => Track(EventBatch.MetadataName, metadata);

    /// <param name="parameters">They are read later and may not change.</param>
    /// <param name="isUrgent">Whether the server shall hear of it, and of all that wait, at once.</param>
    public void Track(string name, IReadOnlyDictionary<string, string> parameters, bool isUrgent = false) =>
        taken.Writer.TryWrite(new TakenEvent(DateTime.UtcNow, SessionPlaytime, name, parameters, isUrgent));

    public void Dispose()
    {
        application.PauseChanged -= FollowPause;
        application.Quitting -= delivery.SendSoon;
        playtimeReports.Dispose();
        taken.Writer.TryComplete();
        keeping.Wait(LongestEnd);
        delivery.Dispose();
        file.Dispose();
    }

    private void FollowPause(bool isPaused)
    {
        if (isPaused)
        {
            playtime.Stop();
            // The game may never be shown again.
            delivery.SendSoon();
        }
        else
        {
            playtime.Start();
        }
    }

    private void ReportPlaytime()
    {
        if (playtime.IsRunning)
            Track("KorvanePlaytime", new Dictionary<string, string> { ["PlaytimeSeconds"] = SessionPlaytime.ToString(CultureInfo.InvariantCulture) });
    }

    private void KeepEvents()
    {
        try
        {
            delivery.Start();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning("Analytics can't be written. The game goes on without them.", exception);
            taken.Writer.TryComplete();
            return;
        }

        var isFailing = false;
        while (taken.Reader.WaitToReadAsync().AsTask().GetAwaiter().GetResult())
        {
            while (taken.Reader.TryRead(out var next))
                isFailing = !TryKeep(next, isToldOf: isFailing);
        }
    }

    private bool TryKeep(TakenEvent next, bool isToldOf)
    {
        try
        {
            line.ResetWrittenCount();
            var isEvent = next.Name != EventBatch.MetadataName;
            // Metadata take none, so that a number which the server never sees is an event that was lost.
            if (isEvent)
                number++;

            next.WriteTo(line, session, number);
            file.Add(line.WrittenSpan);
            if (isEvent)
                delivery.Expect(next.IsUrgent);

            return true;
        }
        catch (Exception exception)
        {
            if (!isToldOf)
                Log.Warning($"The event '{next.Name}' can't be written. More may be lost until that works again.", exception);

            return false;
        }
    }
}
