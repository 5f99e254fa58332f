namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <param name="subject">In a few words.</param>
    /// <param name="comment">What happened.</param>
    public static async Task<BugReportResult> SendBugReport(string subject, string comment) =>
        Mono?.BugReports is { } reports ? await reports.Send(subject, comment) : new BugReportResult(IsSent: false);
}
