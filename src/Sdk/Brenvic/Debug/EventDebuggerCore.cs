using System.Collections.Concurrent;

namespace BrenvicV3;

/// <summary>An event of this session, and whether its parameters are to be seen.</summary>
internal sealed class EventTrackData(string name, IReadOnlyDictionary<string, string> parameters)
{
    public DateTime Timestamp { get; } = DateTime.Now;

    public string Name => name;

    public IReadOnlyDictionary<string, string> Parameters => parameters;

    public bool IsOpen { get; set; }
}

/// <summary>A milestone that advertisers heard of.</summary>
internal sealed record MeasurementEventData(string MeasurementToken, DateTime Timestamp);

/// <summary>A line of the list: an event, or one of the parameters below it.</summary>
internal readonly record struct EventLine(EventTrackData Event, string? Parameter = null);

/// <summary>
/// Keeps all events of this session, which may come from any thread, and lists those that developers look for. All lines are equally high,
/// so whoever draws them skips what is out of sight.
/// </summary>
internal sealed class EventDebuggerCore
{
    private readonly ConcurrentQueue<EventTrackData> arrived = [];
    private readonly ConcurrentQueue<MeasurementEventData> measurements = [];
    private readonly List<EventTrackData> trackedEvents = [];
    private readonly List<EventLine> lines = [];
    private EventFilter filter = new();

    /// <summary>The newest last. Complete after <see cref="FilterEvents"/>.</summary>
    public IReadOnlyList<EventLine> Lines => lines;

    /// <summary>The newest last.</summary>
    public IEnumerable<MeasurementEventData> Measurements => measurements;

    public void HandleEventTrack(string name, IReadOnlyDictionary<string, string> parameters) =>
        arrived.Enqueue(new EventTrackData(name, parameters));

    public void HandleMeasurementEventTrack(string token) => measurements.Enqueue(new MeasurementEventData(token, DateTime.Now));

    /// <summary>Takes in what has arrived. Call it before looking at the lines; it tells whether others may stand there now.</summary>
    public bool FilterEvents(EventFilter wanted)
    {
        var hasChanged = filter != wanted;
        if (hasChanged)
        {
            filter = wanted;
            ListAll();
        }

        while (arrived.TryDequeue(out var next))
        {
            trackedEvents.Add(next);
            List(next);
            hasChanged = true;
        }

        return hasChanged;
    }

    /// <summary>What an event carries, in one line: only the parameters that are looked for.</summary>
    public string Describe(EventTrackData tracked) =>
        string.Join(", ", filter.FindParameters(tracked).Select(static found => $"{found.Key}: {found.Value}"));

    /// <summary>Shows the parameters of an event, or hides them.</summary>
    public void Toggle(EventTrackData shown)
    {
        shown.IsOpen = !shown.IsOpen;
        ListAll();
    }

    private void ListAll()
    {
        lines.Clear();
        trackedEvents.ForEach(List);
    }

    private void List(EventTrackData tracked)
    {
        if (!filter.Shows(tracked))
            return;

        lines.Add(new EventLine(tracked));
        if (tracked.IsOpen)
            lines.AddRange(filter.FindParameters(tracked).Select(found => new EventLine(tracked, found.Key)));
    }
}
