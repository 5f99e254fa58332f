using System.Text.RegularExpressions;

namespace BrenvicV3;

/// <summary>Keeps what the log says, so that a bug report can tell what came before it.</summary>
public sealed class LogStore : IDisposable
{
    private const int MostLines = 1000;

    /// <summary>In characters. An error may quote all that a server has answered.</summary>
    private const int LongestLine = 5000;

    /// <summary>Paths and addresses may contain the names of the player and the machine, not only those below the home folder.</summary>
    private static readonly Regex Names = new(
        $@"(?<=[\\/'(])({string.Join('|', FindNames().Select(Regex.Escape))})(?!\w)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);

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

    private static IEnumerable<string> FindNames()
    {
        string[] names = [Environment.UserName, Environment.MachineName, Path.GetFileName(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile))];
        return names.Where(static name => name.Length > 0);
    }

    private void Keep(LogEntry entry)
    {
        var kind = entry.Level == LogLevel.Info ? "Log" : entry.Level.ToString();
        var line = $"[LogType: {kind}] [StackTrace: {entry.Exception}] Log: {entry.Message}";
        line = Names.Replace(line[..Math.Min(line.Length, LongestLine)], "~");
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
