using System.Text.Encodings.Web;
using System.Text.Json;
using Sdk;

namespace BrenvicV3;

/// <summary>What became of a report.</summary>
/// <param name="File">Where it is kept, if the maker can't be reached. Null if it was sent, or even that failed.</param>
public sealed record BugReportResult(bool IsSent, string? File = null);

/// <summary>Brings what players write to the maker, with the last lines of the log, and tells of crashes.</summary>
public sealed class BugReports(MakerServer generalServer, Installation installation, LogStore log, string folder)
{
    private const string Address = "general/error-log";
    private const double LimitSeconds = 20;
    private const string ToldCrashesKey = "ToldCrashes";
    private const int MostToldCrashes = 20;

    private static readonly JsonSerializerOptions Format = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Opens the screen on which players write.</summary>
    public Action ShowPanel { get; init; } = static () => { };

    public LogStore LogStore => log;

    /// <summary>A report that can't be sent stays as a file, so that it wasn't written for nothing.</summary>
    public async Task<BugReportResult> Send(string subject, string comment)
    {
        var report = Write(subject, comment, log.Read());
        BrenvicAPI.WriteLine($"Sending a bug report of {report.Length} letters.");
        // Kept at first, since players may leave the game while a server thinks.
        var file = Keep(report);
        if (!await TryPost(report))
            return new BugReportResult(IsSent: false, file);

        if (file is not null)
            Remove(file);

        return new BugReportResult(IsSent: true);
    }

    /// <summary>
    /// Tells of the last crash, if the server hasn't heard of one like it. Without a server it stays with the player, as a file that the
    /// program has left.
    /// </summary>
    public async Task SendCrash()
    {
        if (!generalServer.IsSet || await Task.Run(() => CrashFile.FindNewest(folder)) is not { } crash)
            return;

        var told = installation.Memory.GetString(ToldCrashesKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (told.Contains(crash.Mark))
            return;

        // Before it is: a game that crashes at each start might never hear the answer.
        installation.Memory.SetString(ToldCrashesKey, string.Join(' ', told.Append(crash.Mark).TakeLast(MostToldCrashes)));
        installation.Memory.WriteNow();
        if (!await TryPost(Write("Crash", crash.Reason, crash.Details)))
            installation.Memory.SetString(ToldCrashesKey, string.Join(' ', told));
    }

    private static void Remove(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A bug report stays here though it was sent: {exception.Message}");
        }
    }

    /// <summary>False without a server.</summary>
    private async Task<bool> TryPost(string report)
    {
        if (!generalServer.IsSet)
            return false;

        var answer = await generalServer.Post(Address, report, LimitSeconds);
        BrenvicAPI.WriteLine(answer.IsSuccess
            ? $"Bug report sent successfully. Response: {answer.Status}"
            : $"Bug report sending failed. Error: {answer.Error}");
        return answer.IsSuccess;
    }

    private string Write(string subject, string message, IReadOnlyList<string> lines) => JsonSerializer.Serialize(
        new { appId = installation.AppName, deviceInfo = installation.System.DeviceModel, errorMessage = message, stackTrace = lines, subject },
        Format);

    private string? Keep(string report)
    {
        var time = DateTime.Now.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
        var path = Path.Combine(folder, $"bug report {time}.json");
        try
        {
            File.WriteAllText(path, report);
            return path;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error("A bug report can't be kept.", exception);
            return null;
        }
    }
}
