using Engine;
using Engine.Preferences;
using Engine.Web;
using OstrandSDK;

namespace Sdk.Tests;

/// <summary>The services and the clock with servers that are broken, slow or lying.</summary>
public sealed class BrokenServersTests : StartedServices
{
    public static TheoryData<ServerMood> Moods => [.. Enum.GetValues<ServerMood>()];

    public static TheoryData<string> Lies => [.. MakerAnswers.Lies.Keys];

    private string[] Troubles =>
        [.. Logged.Where(static entry => entry.Level != LogLevel.Info).Select(static entry => $"{entry.Message}{entry.Exception?.Message}")];

    [Theory]
    [MemberData(nameof(Moods))]
    public async Task A_server_in_any_mood_lets_the_services_start_and_is_complained_about_once(ServerMood mood)
    {
        Server.Mood = mood;

        await GoOn(MakerAnswers.Sound());

        Assert.Equal(mood is ServerMood.Sound or ServerMood.Slow ? "90" : "120", Value("adInterval"));
        Assert.Equal(mood == ServerMood.Sound, Troubles is []);
    }

    [Fact]
    public async Task A_sound_server_hears_of_the_start()
    {
        await GoOn(MakerAnswers.Sound());

        Assert.True(SpinWait.SpinUntil(
            () => Server.Requests.Any(static request => request.StartsWith("/events/production", StringComparison.Ordinal)
                && request.Contains("KorvaneOpen", StringComparison.Ordinal)),
            TimeSpan.FromSeconds(60)));
    }

    [Theory]
    [MemberData(nameof(Lies))]
    public Task A_server_that_lies_neither_stops_the_services_nor_turns_the_clock(string lie) => GoOn(MakerAnswers.Lies[lie]);

    [Fact]
    public async Task Null_among_the_remote_values_leaves_the_default()
    {
        await GoOn(MakerAnswers.Lies["null everywhere"]);

        Assert.Equal("ECONOMY_DEF", Value("economyAb"));
    }

    private async Task GoOn(Dictionary<string, string?> answers)
    {
        foreach (var (path, answer) in answers)
            Server.Answers[path] = answer;

        // Like the game, it waits for both at once.
        using var web = new WebRequests();
        var clock = ServerClock.Fetch(new MakerServer(web, Server.Address), new PreferenceStore(), new TestDay());
        Start(Server.Address);
        Assert.InRange(World.Clock.RealTime, 0, 20);
        PlayForMinutes(3);
        Assert.Equal(TestDay.Noon, (await clock).Now, TimeSpan.FromSeconds(60));

        var troubles = Troubles;
        Assert.Equal(troubles.Distinct(), troubles);
        Assert.All(troubles, static line => Assert.InRange(line.Length, 1, 1000));
    }

    /// <summary>The services ask for some things each minute.</summary>
    private void PlayForMinutes(int minutes)
    {
        World.Clock.IsFixedFrame = true;
        for (var second = 0; second < minutes * 60; second += 10)
        {
            World.Frame(10);
            // Answers come by other threads.
            Thread.Sleep(5);
        }
    }
}
