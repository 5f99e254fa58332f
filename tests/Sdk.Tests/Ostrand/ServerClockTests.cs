/*
 * Checks which time ServerClock.Fetch settles on: that of the server if its answer makes sense,
 * otherwise that of the machine, corrected by what the preferences remember. A second Fetch with
 * the same preferences plays the next start of the game. MachineTime stands in for a machine whose
 * clock is turned in between.
 */
using Engine.Preferences;
using Engine.Web;
using OstrandSDK;

namespace Sdk.Tests;

public sealed class ServerClockTests : IDisposable
{
    /// <summary>
    /// The same moment as 1935817689000 milliseconds since 1970, the timestamp in the cases below.
    /// </summary>
    private static readonly DateTime ServerTime = new(2031, 5, 6, 7, 8, 9, DateTimeKind.Utc);

    private readonly LoopbackServer server = new();
    private readonly WebRequests web = new();
    private readonly PreferenceStore preferences = new();

    public void Dispose()
    {
        web.Dispose();
        server.Dispose();
    }

    /// <summary>
    /// Believed as a number or as text. Read as milliseconds, 1935817689 falls in January 1970 and
    /// 99999999999999999 lies beyond the year 9999, the last a DateTime can hold.
    /// </summary>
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
        // A blank address, so the time has to come from the machine and the preferences.
        var nowhere = new MakerServer(web, "");
        var machine = new MachineTime();
        await ServerClock.Fetch(nowhere, preferences, machine);

        machine.Turned = TimeSpan.FromDays(3);
        var clock = await ServerClock.Fetch(nowhere, preferences, machine);

        // The machine is now three days ahead, but the clock must still tell the real time.
        Assert.Equal(DateTime.UtcNow, clock.Now, TimeSpan.FromSeconds(20));
    }

    [Fact]
    public async Task A_machine_whose_clock_was_not_yet_set_is_believed_once_it_is()
    {
        var nowhere = new MakerServer(web, "");
        // About 41 years behind. Here the later jump forward has to be accepted, unlike the three
        // days above.
        var machine = new MachineTime { Turned = TimeSpan.FromDays(-15_000) };
        await ServerClock.Fetch(nowhere, preferences, machine);

        machine.Turned = TimeSpan.Zero;
        var clock = await ServerClock.Fetch(nowhere, preferences, machine);

        Assert.Equal(DateTime.UtcNow, clock.Now, TimeSpan.FromSeconds(20));
    }

    private sealed class MachineTime : TimeProvider
    {
        public TimeSpan Turned { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Turned;
    }
}
