namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Asks the player what went wrong.</summary>
    public static void ShowBugReportPanel() => Mono?.BugReports?.ShowPanel();

    /// <param name="subject">In a few words.</param>
    /// <param name="comment">What happened.</param>
    public static async Task<BugReportResult> SendBugReport(string subject, string comment) =>
        Mono?.BugReports is { } reports ? await reports.Send(subject, comment) : new BugReportResult(IsSent: false);

    /// <summary>Reports bring the last lines of the log along. They are kept from the start of the game on.</summary>
    public static void StartLogStoring() => Mono?.BugReports?.LogStore.Start();

    /// <summary>From now on no more lines are kept. Those that are stay, until <see cref="ClearStorage"/>.</summary>
    public static void StopLogStoring() => Mono?.BugReports?.LogStore.Stop();

    public static void ClearStorage() => Mono?.BugReports?.LogStore.Clear();

    /// <summary>The machine and this copy of the game, for whoever writes to the maker. Nothing sends it by itself.</summary>
    public static string GetAdditionalInformation() =>
        Mono is { } mono ? mono.Installation.Describe(mono.Platforms.Attribution.Ids.Idfa ?? "") : "";
}
