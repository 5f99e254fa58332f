namespace BrenvicV3;

/// <summary>Keeps what the log says, so that a bug report can tell what came before it.</summary>
public sealed class LogStore : IDisposable
{
    private const int MostLines = 1000;

    private static readonly string HomeFolder = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    private readonly Lock gate = new();

    /// <summary>By <see cref="LogLevel"/>.</summary>
    private readonly List<string>[] lines = [[], [], []];

    public LogStore() => Log.Written += Keep;

    /// <summary>Information, then warnings, then errors, the newest of each first.</summary>
    public IReadOnlyList<string> Read()
    {
        lock (gate)
        {
            return lines.SelectMany(static kind => kind.AsEnumerable().Reverse()).ToList();
        }
    }

    public void Dispose() => Log.Written -= Keep;

    /// <summary>Folders there often bear the player's name.</summary>
    private static string HideHome(string text) => HomeFolder.Length > 1 ? text.Replace(HomeFolder, "~", StringComparison.Ordinal) : text;

    private void Keep(LogEntry entry)
    {
        var kind = entry.Level == LogLevel.Info ? "Log" : entry.Level.ToString();
        var line = HideHome($"[LogType: {kind}] [StackTrace: {entry.Exception}] Log: {entry.Message}");
        lock (gate)
        {
            var store = lines[(int)entry.Level];
            // What repeats itself for that long has been told often enough, and the newest lines matter most.
            if (store.Count > MostLines)
                store.Clear();

            store.Add(line);
        }
    }
}
