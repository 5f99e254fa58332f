/*
 * Checks how the services learn which network brought a player, and what they keep, report and
 * answer when that news is late, missing or unreadable. A fake platform leaves its tasks open
 * until the test completes them, before StartServices for an answer that is there at once or
 * afterwards for a late one. The constructor collects the networks told by "attribution" events,
 * AskNetwork stores the answer to a direct question, and the installation's memory shows what
 * stays for later sessions. Frames run by RunSeconds move everything on.
 */
using BrenvicV3;
using Engine;
using Engine.Platform;

namespace Sdk.Tests.Brenvic.Attribution;

public sealed class AttributionTests : StartedServices
{
    private const string Key = "brenvic_attribution";

    private readonly Platform platform = new();
    private readonly List<string> reported = [];

    /// <summary>Null without an answer so far.</summary>
    private string? network;

    public AttributionTests()
    {
        World.Clock.IsFixedFrame = true;
        // Subscribed before the services start, since the event may already come during the start.
        BrenvicAPI.OnEventTrack += (name, values) =>
        {
            if (name == "attribution")
                reported.Add(values["Network"]);
        };
    }

    /// <summary>
    /// Only a kept text that is readable and names a network wins over today's answer. Empty,
    /// broken, null or incomplete texts count as nothing kept.
    /// </summary>
    [Theory]
    [InlineData("""{"Network": "First"}""", "First")]
    [InlineData("", "Today")]
    [InlineData("{", "Today")]
    [InlineData("null", "Today")]
    [InlineData("{}", "Today")]
    [InlineData("""{"Network": null}""", "Today")]
    public void The_first_answer_on_how_a_player_came_stays(string kept, string expected)
    {
        // Plays an earlier session in the same folder. It is disposed before the services start,
        // so that they open what it left behind.
        using (var earlier = new Installation(
            new Application { Name = "Test", Version = "1", DataFolder = Folder, ContentFolder = "" }, new SystemInfo()))
            earlier.Memory.SetString(Key, kept);

        platform.Answer("Today");
        StartServices();

        Assert.Equal([expected], reported);
        Assert.Contains(expected, Installation!.Memory.GetString(Key));
        // The direct question gives the platform's answer of today, even where the event and the
        // memory hold on to "First".
        AskNetwork();
        Assert.Equal("Today", network);
    }

    [Fact]
    public void A_late_answer_holds_nothing_up_and_still_counts()
    {
        StartServices();

        AskNetwork();
        Assert.Null(network);
        // Enough for the question to give up with an empty name, which is neither reported nor
        // kept. The late answer then still counts as the first one.
        RunSeconds(6);
        Assert.Equal("", network);
        Assert.Empty(reported);

        platform.Answer("Late");
        RunSeconds(1);
        Assert.Equal(["Late"], reported);
        Assert.Contains("Late", Installation!.Memory.GetString(Key));
    }

    [Fact]
    public async Task Whoever_asks_decides_how_long_to_wait()
    {
        StartServices();
        // One asks for 200 ms, the other without end. Ten seconds later only the first has ended,
        // with null and a single error in the log.
        var (soon, whenever) = (Ask(200), Ask(Timeout.Infinite));

        RunSeconds(10);
        Assert.Null(await soon);
        Assert.Single(Logged, static entry => entry.Message == "[Brenvic] ERROR: Get Attribution timed out");
        Assert.False(whenever.IsCompleted);

        platform.Answer("Late");
        RunSeconds(1);
        Assert.Equal("Late", (await whenever)!["Network"]);

        Task<IReadOnlyDictionary<string, string>?> Ask(int timeoutMs)
        {
            // Filled by the action that World.Run carries out, so the null is gone when the task
            // is returned.
            Task<IReadOnlyDictionary<string, string>?> answer = null!;
            World.Run(() => answer = BrenvicAPI.GetAttribution(timeoutMs));
            return answer;
        }
    }

    [Fact]
    public void Without_an_answer_the_network_is_unknown()
    {
        // Set before the start, so the platform's very first answer is already a failure. The
        // question must turn it into an empty name and not throw.
        platform.Attribution.SetException(new HttpRequestException("No connection."));
        StartServices();

        AskNetwork();

        Assert.Equal("", network);
        Assert.Empty(reported);
        // Nothing is written for a failure, so a later session can still keep a real answer.
        Assert.False(Installation!.Memory.Has(Key));
    }

    [Fact]
    public void The_maker_hears_only_what_is_known_of_a_device()
    {
        var record = "";
        // Leaves out the first value and joins the others as "[key, value]", the text of a
        // KeyValuePair. The comparison therefore also depends on their order.
        BrenvicAPI.OnEventTrack += (name, values) => record = name == "KorvaneMmpInformation" ? string.Join(' ', values.Skip(1)) : record;

        platform.Answer("Film");
        StartServices();

        Assert.Equal("[platform, desktop] [appId, Test] [adId, p41] [Network, Film] [mmpSdkVersion, 5.2]", record);
    }

    /// <summary>
    /// The token is heard only with logs enabled and after the platform has accepted it; a refusal
    /// is written to the log as an error.
    /// </summary>
    [Theory]
    [InlineData("EnableBrenvicLogs", null, "x7k2p9")]
    [InlineData("DisableBrenvicLogs", null, "")]
    [InlineData("EnableBrenvicLogs", "Unknown token", "")]
    public void Developers_hear_of_a_milestone_once_it_is_counted(string command, string? failure, string expected)
    {
        var heard = new List<string>();
        StartServices();
        BrenvicAPI.Debug!.Methods.Single(method => method.Name == command).Run();
        BrenvicAPI.OnMeasurementEventTrack += heard.Add;

        World.Run(static () => BrenvicAPI.TrackMeasurementEvent("x7k2p9"));
        // The call alone proves nothing: the platform's task is still open here.
        Assert.Empty(heard);
        if (failure is null)
            platform.Milestone.SetResult();
        else
            platform.Milestone.SetException(new InvalidOperationException(failure));

        RunSeconds(1);
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Equal(failure is not null, Logged.Any(static entry => entry.Level == LogLevel.Error && entry.Message.Contains("x7k2p9")));
    }

    private void StartServices()
    {
        Start(change: platforms => platforms with { Attribution = platform });
        RunSeconds(1);
    }

    /// <summary>
    /// Starts the question without waiting for it, then runs a second. If it has no answer by then,
    /// the field stays null and the question goes on in later frames.
    /// </summary>
    private void AskNetwork()
    {
        World.Run(() => Ask().Forget("The question"));
        RunSeconds(1);

        async Task Ask() => network = await BrenvicAPI.GetAttributionNetwork();
    }

    private void RunSeconds(int count)
    {
        for (var frame = 0; frame < count * 10; frame++)
            World.Frame(0.1);
    }

    /// <summary>Answers when the test says so.</summary>
    private sealed class Platform : IAttribution
    {
        public string Name => "Attribution";

        public AttributionIds Ids { get; } = new(MeasurementPartnerId: "p41", SdkVersion: "5.2");

        public TaskCompletionSource<IReadOnlyDictionary<string, string>> Attribution { get; } = new();

        public TaskCompletionSource Milestone { get; } = new();

        /// <summary>
        /// Works once for each platform, as a second SetResult on the same source throws.
        /// </summary>
        public void Answer(string network) => Attribution.SetResult(new Dictionary<string, string> { ["Network"] = network });

        public Task Start() => Task.CompletedTask;

        public Task<IReadOnlyDictionary<string, string>> GetAttribution() => Attribution.Task;

        public Task TrackMeasurementEvent(string token) => Milestone.Task;

        public void TrackAdRevenue(AdRevenue revenue)
        {
        }
    }
}
