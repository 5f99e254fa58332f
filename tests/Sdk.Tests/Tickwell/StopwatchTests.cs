/*
 * Checks that countdowns and the shifted time of developers survive a restart of the game, and
 * that damaged data or a clock set back does them no harm. Ostrand and Stopwatch are static, so
 * StartClocks starts both again on the same preferences to play a restart at a chosen time.
 */
using Engine.Preferences;
using OstrandSDK;
using Tickwell;

namespace Sdk.Tests;

public sealed class StopwatchTests
{
    private static readonly DateTime ServerTime = new(2031, 5, 6, 7, 8, 9, DateTimeKind.Utc);

    private readonly PreferenceStore preferences = new();

    [Fact]
    public void Countdowns_go_on_while_the_game_does_not_run()
    {
        StartClocks(ServerTime);
        Stopwatch.Create("Chest", TimeSpan.FromMinutes(15));
        Stopwatch.Create("Boost", TimeSpan.FromMinutes(5));

        StartClocks(ServerTime.AddMinutes(10));

        Assert.True(Stopwatch.Get("Boost").IsExpired());
        Assert.False(Stopwatch.Get("Chest").IsExpired());
        // 15 minutes less the 10 that passed between the starts; the 5 of the Boost are over.
        Assert.Equal(5, Stopwatch.Get("Chest").RemainingTime().TotalMinutes, 0.1);
    }

    [Fact]
    public void A_clock_that_was_set_back_makes_no_countdown_longer()
    {
        StartClocks(ServerTime);
        Stopwatch.Create("Boost", TimeSpan.FromMinutes(30));

        StartClocks(ServerTime.AddYears(-1));
        // The step back by a year counts as no time passed, and the 10 minutes after it count in
        // full: 30 - 10 = 20.
        StartClocks(ServerTime.AddYears(-1).AddMinutes(10));

        Assert.Equal(20, Stopwatch.Get("Boost").RemainingTime().TotalMinutes, 0.1);
    }

    /// <summary>
    /// JSON that breaks off, an entry of null, and an end date at the largest long.
    /// </summary>
    [Theory]
    [InlineData("""{"Chest": {"Ident""")]
    [InlineData("""{"Chest": null}""")]
    [InlineData("""{"Chest": {"Identifier": "Chest", "CreationDate": 0, "EndDate": 9223372036854775807}}""")]
    public void Damaged_data_of_the_clocks_count_as_none(string countdowns)
    {
        preferences.SetString("Quarlet-Stopwatch", countdowns);
        // A number too large for any TimeSpan, so the time has to stay that of the server.
        preferences.SetString("Ostrand_TestDifference", "1e300");

        StartClocks(ServerTime);

        Assert.False(Stopwatch.TryGet("Chest", out _));
        Assert.Equal(ServerTime, Ostrand.GetTime(), TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void A_deleted_countdown_stays_away()
    {
        StartClocks(ServerTime);
        Stopwatch.Create("Chest", TimeSpan.FromMinutes(15));

        Stopwatch.Delete("Chest");
        // The restart reads the preferences again, which shows that the deletion was stored too.
        StartClocks(ServerTime);

        Assert.False(Stopwatch.Has("Chest"));
        Assert.False(Stopwatch.TryDelete("Chest"));
        Assert.Equal("Watch Chest not found.", Assert.Throws<KeyNotFoundException>(static () => Stopwatch.Delete("Chest")).Message);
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
        // Both shifts add up to 36 hours, which leaves 12 of the 48.
        Assert.Equal(12, Stopwatch.Get("Chest").RemainingTime().TotalHours, 0.1);
    }

    /// <summary>
    /// Keeps the preferences of the test, so a second call finds what the first run stored.
    /// </summary>
    private void StartClocks(DateTime time)
    {
        Ostrand.Start(new ServerClock(time), preferences);
        Stopwatch.Start(preferences);
    }
}
