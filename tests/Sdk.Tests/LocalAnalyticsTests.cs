/*
 * Checks when LocalAnalytics writes its events to the file, and what an Installation remembers
 * between two starts. Each test gets a temporary folder and an installation from the constructor,
 * makes its own analytics on them and counts or reads the lines of the file. Where the file is
 * read as a whole, the analytics are disposed of first, so that waiting events are written and the
 * file is closed.
 */
using Engine;
using Engine.Platform;
using Engine.Web;
using KorvaneSDK;

namespace Sdk.Tests;

public sealed class LocalAnalyticsTests : IDisposable
{
    private readonly Application application;
    private readonly Installation installation;

    public LocalAnalyticsTests()
    {
        var folder = Directory.CreateTempSubdirectory("analytics").FullName;
        application = new Application { Name = "Test", Version = "1", DataFolder = folder, ContentFolder = folder };
        installation = new Installation(application, new SystemInfo());
    }

    public void Dispose()
    {
        // Goes before the folder, in which it keeps its data. One test has disposed of it already,
        // so a second call must be harmless.
        installation.Dispose();
        Directory.Delete(application.DataFolder, true);
    }

    [Fact]
    public async Task The_server_lets_events_wait_for_each_other()
    {
        using var server = new LoopbackServer
        {
            Answers = { ["/general/batchConfig"] = """{"initializationParameters": {"queueSize": 3, "windowTime": 600, "baseAPI": "LB"}}""" },
        };
        using var web = new WebRequests();
        using var analytics = new LocalAnalytics(application, installation);
        var korvane = new Korvane(analytics, new MakerServer(web, ""), new MakerServer(web, server.Address), installation);
        // The settings have to be in before the first event, or the queue would not yet hold
        // three.
        await korvane.FetchQueueSettings();

        // With a queue of 3, two events wait, the third brings all three to the file before Track
        // returns, and the fourth waits again: 0, 0, 3, 3. Disposing writes the fourth.
        int[] lines = [Track(), Track(), Track(), Track()];
        analytics.Dispose();

        Assert.Equal([0, 0, 3, 3], lines);
        Assert.Equal(4, CountLines());

        int Track()
        {
            korvane.Track("uiClick", new Dictionary<string, string>());
            return CountLines();
        }
    }

    [Fact]
    public void An_event_that_nothing_follows_is_written_in_time()
    {
        using var analytics = new LocalAnalytics(application, installation);
        // One event can't fill a queue of ten, so the waiting time of 0 has to bring it to the
        // file.
        analytics.Use(new QueueSettings(10, 0));

        analytics.Track("uiClick", new Dictionary<string, string>());

        Assert.True(SpinWait.SpinUntil(() => CountLines() == 1, TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public void An_absurdly_large_event_is_cut()
    {
        using (var analytics = new LocalAnalytics(application, installation))
            analytics.Track("fetched", new Dictionary<string, string> { ["body"] = new('x', 11_000_000), ["message"] = "200" });

        // ReadAllLines doesn't share the file with a writer, so the analytics must be closed by
        // now. It also takes off the line end, which the expected text therefore lacks.
        var line = Assert.Single(File.ReadAllLines(Path.Combine(application.DataFolder, "analytics.jsonl")));
        Assert.EndsWith("\"name\":\"fetched\",\"data\":{\"message\":\"200\"},\"isCut\":true}", line);
    }

    [Fact]
    public void A_full_disk_is_told_once_and_ends_well()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "Only Linux can pretend to have a full disk.");
        File.CreateSymbolicLink(Path.Combine(application.DataFolder, "analytics.jsonl"), "/dev/full");
        var warnings = new List<LogEntry>();
        // Removing it below works with a second warnings.Add, because delegates with the same
        // target and method are equal.
        Log.Written += warnings.Add;

        using (var analytics = new LocalAnalytics(application, installation))
        {
            for (var i = 0; i < 3; i++)
                analytics.Track("uiClick", new Dictionary<string, string>());
        }

        Log.Written -= warnings.Add;
        // Three events failed to be written, yet the log got one entry.
        Assert.Single(warnings);
    }

    [Fact]
    public void An_installation_knows_itself_again_and_testers_stay_among_themselves()
    {
        installation.UseSandbox(true);
        installation.Dispose();

        // A newer version on the same folder: Id and first version "1" stay, and the count of
        // sessions goes to 2.
        using var again = new Installation(new Application { Name = "Test", Version = "2", DataFolder = application.DataFolder, ContentFolder = "" }, new SystemInfo());
        using (new LocalAnalytics(application, again))
            Assert.Equal((installation.Id, "1", 2), (again.Id, again.FirstVersion, again.SessionCount));

        // Nobody called UseSandbox on the second installation, so the name of the file shows that
        // the choice was remembered.
        Assert.True(File.Exists(Path.Combine(application.DataFolder, "analytics-sandbox.jsonl")));
    }

    /// <summary>
    /// Shares the file for reading and writing, as the analytics may still have it open. The file
    /// has to exist, and a last line without its line end isn't counted.
    /// </summary>
    private int CountLines()
    {
        using var file = new StreamReader(new FileStream(Path.Combine(application.DataFolder, "analytics.jsonl"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return file.ReadToEnd().Count(static letter => letter == '\n');
    }
}
