using System.Security.Cryptography;
using System.Text;

namespace BrenvicV3;

/// <summary>What the program wrote down when it crashed; see <see cref="Engine.Platform.CrashReport"/>.</summary>
/// <param name="Reason">What went wrong.</param>
/// <param name="Details">Version, system, stack, and the last lines of the log.</param>
/// <param name="Mark">The same for all crashes of a version that differ in numbers only.</param>
internal sealed record CrashFile(string Reason, IReadOnlyList<string> Details, string Mark)
{
    private const string StackBegin = "   at ";
    private const string LogBegin = "Log:";

    /// <summary>An error may quote a file of thousands, and no server takes all that.</summary>
    private const int MostLines = 1000;

    /// <summary>Null where there is none.</summary>
    public static CrashFile? FindNewest(string folder)
    {
        try
        {
            // Their names hold the time.
            return Directory.EnumerateFiles(folder, "crash *.txt").Max(StringComparer.Ordinal) is { } newest
                ? Read([.. File.ReadLines(newest).Take(MostLines)])
                : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Nobody hears of the last crash: {exception.Message}");
            return null;
        }
    }

    private static CrashFile Read(string[] lines)
    {
        var head = lines.TakeWhile(static line => line.Length > 0).ToArray();
        var reason = lines.Skip(head.Length)
            .TakeWhile(static line => line != LogBegin && !line.StartsWith(StackBegin, StringComparison.Ordinal)).ToArray();
        var rest = lines[(head.Length + reason.Length)..];
        var crash = string.Join('\n', reason.Concat(rest.TakeWhile(static line => line != LogBegin)));
        return new CrashFile(
            LogStore.Clean(string.Join('\n', reason).Trim()),
            [.. head.Concat(rest).Select(LogStore.Clean)],
            MarkOf(head.FirstOrDefault() + string.Concat(crash.Where(static letter => !char.IsAsciiDigit(letter)))));
    }

    private static string MarkOf(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..16];
}
