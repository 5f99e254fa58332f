using Engine.Preferences;
using Engine.Web;
using OstrandSDK;
using Tickwell;

namespace Sdk.Tests;

public sealed class ClockTests : IDisposable
{
    private static readonly DateTime ServerTime = new(2031, 5, 6, 7, 8, 9, DateTimeKind.Utc);

    private readonly LoopbackServer server = new();
    private readonly WebRequests web = new();
    private readonly PreferenceStore preferences = new();

    public void Dispose()
    {
        web.Dispose();
        server.Dispose();
    }

    [Theory]
    [InlineData("""{"timestamp": 1935817689000}""", true)]
    [InlineData("""{"timestamp": "1935817689000"}""", true)]
    [InlineData("""{"timestamp": 1935817689}""", false)]
    [InlineData("""{"timestamp": 99999999999999999}""", false)]
    [InlineData("""{"time": 1935817689000}""", false)]
    [InlineData("[]", false)]
    [InlineData("Welcome to Hotel Wi-Fi", false)]
    [InlineData(null, false)]
    public async Task Only_a_believable_answer_replaces_the_time_of_this_machine(string? answer, bool isBelieved)
    {
        server.Answers["/general/time"] = answer;

        var clock = await ServerClock.Fetch(new MakerServer(web, server.Address), preferences);

        Assert.Equal(isBelieved, clock.IsFromServer);
        Assert.Equal(isBelieved ? ServerTime : DateTime.UtcNow, clock.Now, TimeSpan.FromSeconds(20));
    }

    [Fact]
    public async Task Turning_the_clock_of_the_machine_between_two_starts_changes_nothing()
    {
        var nowhere = new MakerServer(web, "");
        var machine = new MachineTime();
        await ServerClock.Fetch(nowhere, preferences, machine);

        machine.Turned = TimeSpan.FromDays(3);
        var clock = await ServerClock.Fetch(nowhere, preferences, machine);

        Assert.Equal(DateTime.UtcNow, clock.Now, TimeSpan.FromSeconds(20));
    }

    [Fact]
    public async Task A_machine_whose_clock_was_not_yet_set_is_believed_once_it_is()
    {
        var nowhere = new MakerServer(web, "");
        var machine = new MachineTime { Turned = TimeSpan.FromDays(-15_000) };
        await ServerClock.Fetch(nowhere, preferences, machine);

        machine.Turned = TimeSpan.Zero;
        var clock = await ServerClock.Fetch(nowhere, preferences, machine);

        Assert.Equal(DateTime.UtcNow, clock.Now, TimeSpan.FromSeconds(20));
    }

    [Theory]
    [InlineData("https://maker.example", true)]
    [InlineData("http://maker.example", false)]
    [InlineData("maker.example", false)]
    [InlineData("", false)]
    public void A_server_elsewhere_is_only_asked_through_https(string address, bool isAsked) =>
        Assert.Equal(isAsked, new MakerServer(web, address).IsSet);

    [Fact]
    public void Countdowns_go_on_while_the_game_does_not_run()
    {
        StartClocks(ServerTime);
        Stopwatch.Create("Chest", TimeSpan.FromMinutes(15));
        Stopwatch.Create("Boost", TimeSpan.FromMinutes(5));

        StartClocks(ServerTime.AddMinutes(10));

        Assert.True(Stopwatch.Get("Boost").IsExpired());
        Assert.False(Stopwatch.Get("Chest").IsExpired());
        Assert.Equal(5, Stopwatch.Get("Chest").RemainingTime().TotalMinutes, 0.1);
    }

    [Fact]
    public void A_clock_that_was_set_back_makes_no_countdown_longer()
    {
        StartClocks(ServerTime);
        Stopwatch.Create("Boost", TimeSpan.FromMinutes(30));

        StartClocks(ServerTime.AddYears(-1));
        StartClocks(ServerTime.AddYears(-1).AddMinutes(10));

        Assert.Equal(20, Stopwatch.Get("Boost").RemainingTime().TotalMinutes, 0.1);
    }

    [Theory]
    [InlineData("""{"Chest": {"Ident""")]
    [InlineData("""{"Chest": null}""")]
    [InlineData("""{"Chest": {"Identifier": "Chest", "CreationDate": 0, "EndDate": 9223372036854775807}}""")]
    public void Damaged_data_of_the_clocks_count_as_none(string countdowns)
    {
        preferences.SetString("Quarlet-Stopwatch", countdowns);
        preferences.SetString("Ostrand_TestDifference", "1e300");

        StartClocks(ServerTime);

        Assert.False(Stopwatch.TryGet("Chest", out _));
        Assert.Equal(ServerTime, Ostrand.GetTime(), TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void Developers_and_their_countdowns_stay_in_tomorrow_after_a_restart()
    {
        StartClocks(ServerTime);
        Stopwatch.Create("Chest", TimeSpan.FromDays(2));
        Ostrand.Add(TimeSpan.FromDays(1));
        Ostrand.Add(TimeSpan.FromDays(0.5));

        StartClocks(ServerTime);

        Assert.Equal(ServerTime.AddDays(1.5), Ostrand.GetTime(), TimeSpan.FromSeconds(5));
        Assert.Equal(12, Stopwatch.Get("Chest").RemainingTime().TotalHours, 0.1);
    }

    private void StartClocks(DateTime time)
    {
        Ostrand.Start(new ServerClock(time), preferences);
        Stopwatch.Start(preferences);
    }

    private sealed class MachineTime : TimeProvider
    {
        public TimeSpan Turned { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Turned;
    }
}
