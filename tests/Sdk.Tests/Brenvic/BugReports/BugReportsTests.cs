using System.Text.Json;
using BrenvicV3;
using Engine;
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
        Assert.Equal(("Test", "It hangs.\n\"Für immer\"", "Air"), (Text("appId"), Text("errorMessage"), Text("subject")));
        Assert.Equal("[LogType: Warning] [StackTrace: ] Log: The ramp is gone.", report.GetProperty("stackTrace")[0].GetString());

        string? Text(string member) => report.GetProperty(member).GetString();
    }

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
        var answer = new TaskCompletionSource();
        using var slow = new LoopbackServer { Pause = answer.Task, Answers = { [Place] = "thanks" } };

        var sending = Send(slow.Address);
        Assert.Single(FindFiles());

        answer.SetResult();
        Assert.True((await sending).IsSent);
        Assert.Empty(FindFiles());

        string[] FindFiles() => Directory.GetFiles(Folder, "bug report*");
    }

    private async Task<BugReportResult> Send(string address)
    {
        Start();
        using var web = new WebRequests();
        using var log = new LogStore();
        Log.Warning("The ramp is gone.");
        return await new BrenvicV3.BugReports(new MakerServer(web, address), Installation!, log, Folder).Send("Air", "It hangs.\n\"Für immer\"");
    }
}
