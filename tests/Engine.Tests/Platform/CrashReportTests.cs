/*
 * Checks what CrashReport writes to its folder and what its summary tells the player. Log entries
 * made while a report is open become part of it, so a test creates the report, logs and then
 * writes the exception. The last test needs no call to Write: it waits for the exception of a
 * forgotten task to turn up in the log.
 */
using System.Runtime.CompilerServices;
using Engine.Content;
using Engine.Platform;

namespace Engine.Tests.Platform;

public sealed class CrashReportTests
{
    [Fact]
    public void A_crash_leaves_version_stack_and_log_but_names_nobody()
    {
        using var folder = new TestFolder();
        using (var report = new CrashReport("Small game 1.2", folder))
        {
            Log.Info("The last thing that went well.");
            // The machine's name is put into a path on purpose; the report has to show "~" in its
            // place.
            Log.Warning($"'{Path.Combine(Path.GetTempPath(), Environment.MachineName, "file")}' is gone.");
            report.Write(new InvalidOperationException("Out of luck."));
        }

        var text = File.ReadAllText(Assert.Single(Directory.GetFiles(folder)));

        Assert.StartsWith("Small game 1.2", text);
        Assert.Contains("InvalidOperationException: Out of luck.", text);
        Assert.Contains("The last thing that went well.", text);
        Assert.Contains($"{Path.Combine(Path.GetTempPath(), "~", "file")}' is gone.", text);
    }

    [Fact]
    public void The_player_reads_which_file_is_damaged_and_where_the_report_is()
    {
        using var folder = new TestFolder();
        using var report = new CrashReport("Small game 1.2", folder);
        var damage = new ContentException("levels/Level_1.json(3): There is no 'lenght'.", new FormatException("Line 3."));
        // The damage lies two levels deep, and the summary has to dig out its message rather than
        // the outer ones.
        report.Write(new AggregateException(new InvalidOperationException("A level can't be built.", damage)));

        var file = Assert.Single(Directory.GetFiles(folder));
        Assert.Contains(damage.Message, report.Summary);
        Assert.Contains(file, report.Summary);
    }

    [Fact]
    public void A_task_that_fails_unseen_is_reported()
    {
        using var folder = new TestFolder();
        var reported = false;
        using var report = new CrashReport("Small game 1.2", folder);
        Log.Written += Listen;
        FailUnseen();

        // .NET reports a task's unobserved exception only when the task is finalized, so
        // collections are forced until that happens, for 60 seconds at most.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            return reported;
        }, TimeSpan.FromSeconds(60)));
        Log.Written -= Listen;

        void Listen(LogEntry entry)
        {
            // Other tests write to the log at the same time.
            if (entry.Exception?.ToString().Contains("Nobody looks.") == true)
                reported = true;
        }
    }

    /// <summary>
    /// Inlined, the task could stay referenced from the test's own frame and never be collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void FailUnseen() => Task.FromException(new InvalidOperationException("Nobody looks."));
}
