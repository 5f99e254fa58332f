namespace BrenvicV3;

/// <summary>Keeps what the log says, so that a bug report can tell what came before it.</summary>
public sealed class LogStore : IDisposable
{
    private const int MostLines = 1000;

    /// <summary>In characters. An error may quote all that a server has answered.</summary>
    private const int LongestLine = 5000;

    private readonly Lock gate = new();

    /// <summary>By <see cref="LogLevel"/>.</summary>
    private readonly List<string>[] lines = [[], [], []];

    public LogStore() => Start();

    /// <summary>Goes on after a <see cref="Stop"/>.</summary>
    public void Start()
    {
        Stop();
        Log.Written += Keep;
    }

    /// <summary>What is kept by now stays.</summary>
    public void Stop() => Log.Written -= Keep;

    public void Clear()
    {
        lock (gate)
        {
            foreach (var kind in lines)
                kind.Clear();
        }
    }

    /// <summary>Information, then warnings, then errors, the newest of each first.</summary>
    public IReadOnlyList<string> Read()
    {
        lock (gate)
        {
            return lines.SelectMany(static kind => kind.AsEnumerable().Reverse()).ToList();
        }
    }

    public void Dispose() => Stop();

    /// <summary>As it may be passed on.</summary>
    internal static string Clean(string line) => PersonalNames.Hide(line[..Math.Min(line.Length, LongestLine)]);

    private void Keep(LogEntry entry)
    {
        var kind = entry.Level == LogLevel.Info ? "Log" : entry.Level.ToString();
        var line = Clean($"[LogType: {kind}] [StackTrace: {entry.Exception}] Log: {entry.Message}");
        bool isFull;
        lock (gate)
        {
            var store = lines[(int)entry.Level];
            // What repeats itself for that long has been told often enough.
            isFull = store.Count > MostLines;
            if (isFull)
                store.Clear();

            store.Add(line);
        }

        if (isFull)
            BrenvicAPI.WriteLine($"{(entry.Level == LogLevel.Info ? "Information" : kind)} log stack full.");
    }
}
