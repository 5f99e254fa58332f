using System.Text.RegularExpressions;

namespace Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>One line of the log, as its listeners get it.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, Exception? Exception);

/// <summary>
/// Where everything that people must see is written. Lines go to the standard error stream
/// and to whoever listens, for example the log window or a crash report.
/// </summary>
public static partial class Log
{
    private static readonly Lock Gate = new();

    /// <summary>Raised on the thread that wrote the line.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string message) => Write(LogLevel.Info, message, null);

    public static void Warning(string message, Exception? exception = null) => Write(LogLevel.Warning, message, exception);

    public static void Error(string message, Exception? exception = null) => Write(LogLevel.Error, message, exception);

    private static void Write(LogLevel level, string message, Exception? exception)
    {
        var line = TerminalCommands().Replace(exception is null ? $"[{level}] {message}" : $"[{level}] {message}\n{exception}", "?");
        try
        {
            lock (Gate)
                Console.Error.WriteLine(line);
        }
        catch (IOException)
        {
            // It may lead into a file on a full disk, or to a terminal that was closed. The game goes on, and listeners still hear it.
        }

        Written?.Invoke(new LogEntry(level, message, exception));
    }

    /// <summary>The log quotes what servers say, and a terminal would obey some letters of it.</summary>
    [GeneratedRegex(@"[\p{Cc}-[\t\r\n]]")]
    private static partial Regex TerminalCommands();
}
