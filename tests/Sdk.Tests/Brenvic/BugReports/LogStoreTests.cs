/*
 * Checks the store that listens to the log and hands its lines to bug reports: their order, their
 * limits and the hiding of personal names. Each test logs through the static Log and then looks at
 * Read, which gives information before warnings and errors, the newest first within a level. The
 * store is made before each test and disposed after it, so it hears only while its test runs.
 */
using BrenvicV3;
using Engine;

namespace Sdk.Tests.Brenvic.BugReports;

public sealed class LogStoreTests : IDisposable
{
    private readonly LogStore store = new();

    public void Dispose() => store.Dispose();

    [Fact]
    public void Information_comes_before_warnings_and_errors_and_the_newest_first()
    {
        Log.Error("down", new InvalidOperationException("why"));
        Log.Info("old");
        Log.Warning("careful");
        Log.Info("new");

        var lines = store.Read();

        Assert.Equal(
            ["[LogType: Log] [StackTrace: ] Log: new", "[LogType: Log] [StackTrace: ] Log: old", "[LogType: Warning] [StackTrace: ] Log: careful"],
            lines.Take(3));
        // The error was logged first and still comes last. Its exception fills the place of the
        // stack trace.
        Assert.StartsWith("[LogType: Error] [StackTrace: System.InvalidOperationException: why", lines[3]);
    }

    [Fact]
    public void All_threads_are_heard_and_a_full_store_begins_anew_with_the_newest_line()
    {
        Log.Error("kept");
        // One error and 1001 lines of information make 1002. Had threads overwritten each other,
        // fewer distinct lines would be left.
        Parallel.For(0, 1001, static i => Log.Info($"{i}"));
        Assert.Equal(1002, store.Read().Distinct().Count());

        // One line more than fits: the information is dropped and begins again with this line,
        // while the error stays, as it is not counted with them.
        Log.Info("newest");

        Assert.Equal(["newest", "kept"], store.Read().Select(static line => line.Split("Log: ")[1]));
    }

    [Fact]
    public void Nobody_is_named()
    {
        var (home, separator) = (Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), Path.DirectorySeparatorChar);
        // Containers may have neither a user nor a home.
        string[] names = [.. new[] { Environment.UserName, Path.GetFileName(home), Environment.MachineName }.Where(static name => name.Length > 0)];
        foreach (var name in names)
            Log.Warning($"'{separator}media{separator}{name}{separator}file.json' is gone.", new IOException($"{separator}{name}"));

        // Here the machine's name is a host before a port, with no separator in front, so hiding
        // parts of paths would not be enough.
        Log.Warning($"'{Environment.MachineName}:80/general' does not help: Connection refused ({Environment.MachineName}:80)");

        Assert.All(store.Read(), line =>
        {
            Assert.All(names, name => Assert.DoesNotContain($"{separator}{name}", line));
            Assert.DoesNotContain($"{Environment.MachineName}:", line);
        });
        // Index 0 is the line about the host, as the newest comes first; index 1 is the last one
        // from the loop, with "~" in place of the name.
        Assert.Contains($"{separator}~{separator}file.json' is gone.", store.Read()[1]);
    }

    [Fact]
    public void A_line_that_quotes_a_whole_answer_is_cut()
    {
        Log.Error(new string('x', 20_000));

        Assert.InRange(store.Read()[0].Length, 1000, 10_000);
    }
}
