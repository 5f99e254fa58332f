using System.Globalization;
using Engine.Content;

namespace Engine.Platform;

/// <summary>
/// Keeps the last lines of the log and, when the program crashes, writes them to a file with version and stack. Tasks that
/// fail unseen go to the log.
/// </summary>
public sealed class CrashReport : IDisposable
{
    private const int KeptLines = 200;

    private readonly string program;
    private readonly string folder;
    private readonly Queue<LogEntry> lines = new();

    /// <param name="program">Name and version.</param>
    /// <param name="folder">Where the file goes.</param>
    public CrashReport(string program, string folder)
    {
        this.program = program;
        this.folder = folder;
        Log.Written += Keep;
        AppDomain.CurrentDomain.UnhandledException += WriteUnhandled;
        TaskScheduler.UnobservedTaskException += LogUnobserved;
    }

    /// <summary>What the player should read when the program has ended; null while nothing went wrong.</summary>
    public string? Summary { get; private set; }

    /// <summary>Adds to the summary what is no crash.</summary>
    public void Add(string message) => Summary = Summary is null ? message : $"{Summary}\n\n{message}";

    /// <summary>Writes the file and tells where it is. Never throws: the crash itself must stay visible.</summary>
    public void Write(Exception exception)
    {
        Summary = $"Sorry, the game can't go on.\n\n{FindReason(exception)}";
        var time = DateTime.Now.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
        var path = Path.Combine(folder, $"crash {time}.txt");
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(path, PersonalNames.Hide(Describe(exception)));
            Summary += $"\n\nDetails are in {path}";
            Log.Error($"{program} crashed. Details are in {path}", exception);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{program} crashed, and no report could be written ({failure.Message}).", exception);
        }
    }

    public void Dispose()
    {
        Log.Written -= Keep;
        AppDomain.CurrentDomain.UnhandledException -= WriteUnhandled;
        TaskScheduler.UnobservedTaskException -= LogUnobserved;
    }

    /// <summary>What names a file says more than what went wrong within it; other exceptions mostly wrap the true one.</summary>
    private static string FindReason(Exception exception)
    {
        for (var cause = exception; cause is not null; cause = cause.InnerException)
        {
            if (cause is ContentException)
                return cause.Message;
        }

        return exception.GetBaseException().Message;
    }

    private string Describe(Exception exception)
    {
        lock (lines)
        {
            var log = lines.Select(line => $"[{line.Level}] {line.Message} {line.Exception}");
            return $"""
                {program}
                {Environment.OSVersion}, .NET {Environment.Version}

                {exception}

                Log:
                {string.Join('\n', log)}

                """;
        }
    }

    private void Keep(LogEntry entry)
    {
        lock (lines)
        {
            lines.Enqueue(entry);
            if (lines.Count > KeptLines)
                lines.Dequeue();
        }
    }

    private static void LogUnobserved(object? sender, UnobservedTaskExceptionEventArgs e) =>
        Log.Error("Work that nobody waited for has failed.", e.Exception);

    private void WriteUnhandled(object sender, UnhandledExceptionEventArgs e)
    {
        if (e.ExceptionObject is Exception exception)
            Write(exception);
    }
}
