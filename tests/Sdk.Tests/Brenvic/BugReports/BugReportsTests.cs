/*
 * Checks that bug reports and crashes reach the maker's server, or stay in the folder as files
 * until they do. A loopback server records each request as its path followed by the body, which is
 * why the tests cut off the path before they parse the JSON. Send starts the services by itself
 * and reports what a player wrote; SendCrash needs an earlier Start and sends what Crash left in
 * the folder. Both make a new BugReports each time, so what was already told has to be known from
 * the installation or the folder.
 */
using System.Text.Json;
using BrenvicV3;
using Engine;
using Engine.Platform;
using Engine.Web;

namespace Sdk.Tests.Brenvic.BugReports;

public sealed class BugReportsTests : StartedServices
{
    private const string Place = "/general/error-log";

    [Fact]
    public async Task A_report_brings_what_the_player_wrote_and_the_log()
    {
        Server.Answers[Place] = "thanks";

        Assert.Equal(new BugReportResult(IsSent: true), await Send(Server.Address));

        var report = JsonDocument.Parse(Server.Requests.Single()[Place.Length..]).RootElement;
        Assert.Equal(["appId", "deviceInfo", "errorMessage", "stackTrace", "subject"], report.EnumerateObject().Select(static member => member.Name));
        // The message carries a line break, quotation marks and an umlaut, which have to survive
        // the way into JSON and back.
        Assert.Equal(("Test", "It hangs.\n\"Für immer\"", "Air"), (Text("appId"), Text("errorMessage"), Text("subject")));
        Assert.Equal("[LogType: Warning] [StackTrace: ] Log: The ramp is gone.", report.GetProperty("stackTrace")[0].GetString());

        string? Text(string member) => report.GetProperty(member).GetString();
    }

    /// <summary>
    /// A server that gives no answer and an empty address must end alike: not sent, but saved.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_report_that_cannot_be_sent_becomes_a_file(bool hasServer)
    {
        Server.Answers[Place] = null;

        var result = await Send(hasServer ? Server.Address : "");

        Assert.False(result.IsSent);
        Assert.Equal(Folder, Path.GetDirectoryName(result.File));
        Assert.Equal("Air", JsonDocument.Parse(File.ReadAllText(result.File!)).RootElement.GetProperty("subject").GetString());
    }

    [Fact]
    public async Task Who_leaves_while_a_report_is_on_its_way_finds_it_in_a_file()
    {
        // Holds back the server's answer until the test has looked into the folder.
        var answer = new TaskCompletionSource();
        using var slow = new LoopbackServer { Pause = answer.Task, Answers = { [Place] = "thanks" } };

        var sending = Send(slow.Address);
        // Looks without waiting, so the file has to be written before Send first waits for the
        // network. Written later, it would be lost if the player left.
        Assert.Single(FindFiles());

        answer.SetResult();
        Assert.True((await sending).IsSent);
        Assert.Empty(FindFiles());

        string[] FindFiles() => Directory.GetFiles(Folder, "bug report*");
    }

    [Fact]
    public async Task The_maker_hears_once_of_each_crash()
    {
        Server.Answers[Place] = "thanks";
        Start();
        var home = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "save.json");
        await Crash(day: 1, $"'{home}' is gone.");
        // Without an address nothing is sent, and the crash must not count as told: the next call
        // still has to deliver it.
        await SendCrash("");
        Assert.Empty(Server.Requests);

        await SendCrash(Server.Address);

        var report = JsonDocument.Parse(Server.Requests.Single()[Place.Length..]).RootElement;
        Assert.Equal("Crash", report.GetProperty("subject").GetString());
        // The home folder stands in the message of the exception, so it has to be hidden there too
        // and not only in the log.
        Assert.Equal($"System.InvalidOperationException: '{PersonalNames.Hide(home)}' is gone.", report.GetProperty("errorMessage").GetString());
        var details = report.GetProperty("stackTrace").EnumerateArray().Select(static line => line.GetString()!).ToList();
        Assert.Equal("Test 1.2", details[0]);
        Assert.Contains(details, static line => line.StartsWith("   at Sdk.Tests.Brenvic.BugReports", StringComparison.Ordinal));
        Assert.Contains("[Warning] The ramp is gone. ", details);

        await SendCrash(Server.Address);
        Assert.Single(Server.Requests);
    }

    [Fact]
    public async Task A_game_that_crashes_at_each_start_tells_it_once_and_any_other_crash_as_well()
    {
        Server.Answers[Place] = "thanks";
        Start();
        // The four messages differ only in their number, "Frame 1" to "Frame 4", and count as the
        // same crash: one request for all of them.
        for (var day = 1; day < 5; day++)
        {
            await Crash(day, $"Frame {day} has no picture.");
            await SendCrash(Server.Address);
        }

        Assert.Single(Server.Requests);

        await Crash(day: 5, "The wheel is square.");
        Server.Answers[Place] = null;
        await SendCrash(Server.Address);
        Server.Answers[Place] = "thanks";
        await SendCrash(Server.Address);
        await SendCrash(Server.Address);
        // One request for the frames, one for the wheel that got no answer, and one more that did.
        // The last call sends nothing.
        Assert.Equal(3, Server.Requests.Count);
    }

    [Fact]
    public async Task A_crash_that_quotes_a_whole_file_is_told_with_the_beginning()
    {
        Server.Answers[Place] = "thanks";
        Start();
        // 200,000 lines of 13 characters make about 2.6 million, of which at most 50,000 may be
        // sent. The message comes before them and must still arrive whole.
        File.WriteAllLines(Folder.PathOf("crash 2027.txt"), ["Test 1.2", "", "It is too much.", .. Enumerable.Repeat("   at the end", 200_000)]);

        await SendCrash(Server.Address);

        Assert.InRange(Assert.Single(Server.Requests).Length, 5000, 50_000);
        Assert.Contains("\"errorMessage\":\"It is too much.\"", Server.Requests.Single());
    }

    /// <summary>Leaves what a program does that ends this way.</summary>
    private async Task Crash(int day, string message)
    {
        // The report is open while the warning is logged, which is how the line gets into it, and
        // closed before its file is moved.
        using (var program = new CrashReport("Test 1.2", Folder))
        {
            Log.Warning("The ramp is gone.");
            // Really thrown and caught, because only then does the exception have the stack trace
            // that the report is checked for.
            program.Write(await Assert.ThrowsAsync<InvalidOperationException>(() => throw new InvalidOperationException(message)));
        }

        // The new name no longer fits "crash 2*", so the next call finds only its own file. The
        // day keeps the names apart and in order; it must have one digit.
        File.Move(Directory.GetFiles(Folder, "crash 2*").Max()!, Folder.PathOf($"crash 3000-01-0{day}.txt"));
    }

    private async Task SendCrash(string address)
    {
        using var web = new WebRequests();
        using var log = new LogStore();
        await new BrenvicV3.BugReports(new MakerServer(web, address), Installation!, log, Folder).SendCrash();
    }

    private async Task<BugReportResult> Send(string address)
    {
        Start();
        using var web = new WebRequests();
        // Must exist before the warning is logged, or the report would lack the line.
        using var log = new LogStore();
        Log.Warning("The ramp is gone.");
        return await new BrenvicV3.BugReports(new MakerServer(web, address), Installation!, log, Folder).Send("Air", "It hangs.\n\"Für immer\"");
    }
}
