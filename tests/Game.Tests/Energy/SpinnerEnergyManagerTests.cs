/*
 * Runs the energy manager through TestEnergy, whose clock moves only as the tests say. Launches
 * use energy up, waiting or restarting gives it back, and Now reads the count with the seconds to
 * the next one. With the default rules a player has at most 30, regains one in 900 seconds and
 * pays for launches from level 2. Most helpers return the same TestEnergy, so a chain of calls
 * reads as a timeline.
 */
using Game.Core;
using SpinnerEnergySystem.Configs;

namespace Game.Tests.Energy;

public sealed class SpinnerEnergyManagerTests : IDisposable
{
    private const int Period = 900;

    private readonly TestEnergy energy = new();

    public void Dispose() => energy.Dispose();

    [Fact]
    public void Thirty_launches_use_up_a_new_players_energy()
    {
        Assert.Equal((30, 0), energy.Now);
        energy.Launch(30);

        Assert.False(energy.Manager.TryConsumeLaunch());
        Assert.Equal((0, Period), energy.Now);
    }

    /// <summary>The same is due whether the player waits, the machine sleeps, or the game is closed or killed.</summary>
    [Theory]
    [InlineData(10, 100, 20, 800)]
    [InlineData(10, 900, 21, 900)]
    [InlineData(10, 2000, 22, 700)]
    [InlineData(10, 86_400 * 30, 30, 0)]
    [InlineData(1, 899.5, 29, 1)]
    [InlineData(1, 901, 30, 0)]
    public void Energy_comes_back_one_by_one_up_to_the_maximum(int launches, double seconds, int count, int secondsToNext)
    {
        // Ten launches leave 20. After 2000 seconds two periods of 900 are over and 200 seconds of
        // the third, hence 22 and 700.
        energy.Launch(launches).Wait(seconds);
        Assert.Equal((count, secondsToNext), energy.Now);

        // Its constructor resets GameEvents and turns SaveStore and the clock to itself, so the
        // first player has to be judged before this line.
        using var closed = new TestEnergy();
        closed.Launch(launches).Restart(seconds);
        Assert.Equal((count, secondsToNext), closed.Now);
    }

    [Fact]
    public void Only_what_time_gives_back_is_announced()
    {
        var returned = 0;
        energy.Manager.EnergyReturned += () => returned++;
        energy.Launch(10).Wait(Period - 10);
        energy.Manager.AddSegments(2);
        energy.Manager.GrantPurchasedSegments(2);
        Assert.Equal(0, returned);

        // The clock goes from 890 to 910 seconds and passes one period. The four added before left
        // 24, below the maximum, so the countdown was still running.
        energy.Wait(20);
        Assert.Equal(1, returned);
    }

    [Fact]
    public void Who_measures_energy_hears_of_it_as_soon_as_it_is_known()
    {
        using var beginner = new TestEnergy(level: 1);
        var told = new List<double>();
        beginner.Manager.EnergyChanged += told.Add;
        // The listener came after the start, so the single report stems from the deletion. It is
        // in seconds: 30 launches of 60 each.
        SaveStore.DeleteAll();

        Assert.Equal([30 * 60], told);
    }

    [Fact]
    public void Progress_to_the_next_one_outlives_launches_and_starts()
    {
        // 400 and 300 seconds, then 100 after the restart, make 800 of 900. The launch in between
        // takes one of 20 but leaves the countdown alone.
        energy.Launch(10).Wait(400).Launch().Wait(300).Restart().Wait(100);
        Assert.Equal((19, 100), energy.Now);

        // 800 and 250 make 1050: one more energy, and 150 seconds of the next period are already
        // over.
        energy.Restart(250);
        Assert.Equal((20, 750), energy.Now);
    }

    [Fact]
    public void A_clock_that_goes_back_gives_and_takes_nothing_and_stops_nothing()
    {
        energy.Launch(10).Wait(300).Wait(-86_400);
        Assert.Equal((20, 600), energy.Now);

        // The new start takes the earlier time as its base, so the next 300 seconds count in full
        // and 600 becomes 300.
        energy.Restart(-86_400).Restart(300);
        Assert.Equal((20, 300), energy.Now);
    }

    [Fact]
    public void Bought_energy_goes_beyond_the_maximum_and_is_used_first()
    {
        energy.Manager.GrantPurchasedSegments(12);
        Assert.Equal((42, 0), energy.Restart(5000).Now);

        Assert.Equal((30, 0), energy.Launch(12).Now);
        Assert.Equal((29, Period), energy.Launch().Now);

        // AddSegments stops at the maximum, so 29 and 5 give 30, while GrantPurchasedSegments went
        // up to 42.
        energy.Manager.AddSegments(5);
        Assert.Equal((30, 0), energy.Now);
    }

    [Fact]
    public void What_is_due_at_a_purchase_comes_on_top_of_it()
    {
        energy.Launch(30);
        // Sleep runs no frame, so the manager first learns of the day at the purchase. It has to
        // fill 0 up to 30 before it adds 15; the other way round the result would be 30.
        TestEnergy.Sleep(86_400);
        energy.Manager.GrantPurchasedSegments(15);

        Assert.Equal(45, energy.Now.Count);
    }

    [Fact]
    public void Launches_are_free_below_the_level_that_gives_all_energy_once()
    {
        using var beginner = new TestEnergy(level: 1);
        beginner.Launch(50);
        Assert.False(beginner.Manager.IsActive);

        beginner.Level.Value = 2;
        Assert.Equal((true, 30), (beginner.Manager.IsActive, beginner.Now.Count));

        // The full grant comes once. After a restart and another level the count is still 20, so
        // the grant has to be remembered in the save.
        beginner.Launch(10).Restart();
        beginner.Level.Value = 3;
        Assert.Equal(20, beginner.Now.Count);
    }

    [Fact]
    public void The_maker_may_change_the_rules_at_any_time()
    {
        energy.Launch(10);
        (energy.Variant.MaxSegments, energy.Variant.RegenDuration) = (22, TimeSpan.FromMinutes(5));
        // The countdown stood near 900 seconds and is cut to the new period of 300.
        energy.Wait(1);
        Assert.Equal((20, 300), energy.Now);
        Assert.Equal((22, 0), energy.Wait(5000).Now);

        energy.Variant.MaxSegments = 40;
        Assert.Equal((23, 300), energy.Wait(300).Now);

        // The player's level 2 is now below the activation level, so 50 launches are free and the
        // 23 stay.
        energy.Variant.ActivationLevel = 9;
        energy.Launch(50);
        Assert.Equal(23, energy.Now.Count);
    }

    [Theory]
    [InlineData("{ no record")]
    [InlineData("""{"$type":"SpinnerEnergySystem.SpinnerEnergyData","remainingConsumptionSeconds":1e999,"LastOnlineTime":"2030-05-06T08:00:00Z"}""")]
    [InlineData("""{"$type":"SpinnerEnergySystem.SpinnerEnergyData","remainingConsumptionSeconds":-60,"LastOnlineTime":"2030-05-06T08:00:00Z"}""")]
    public void A_damaged_record_costs_the_player_nothing(string saved)
    {
        energy.Launch(10);
        energy.Write(saved);

        Assert.Equal((30, 0), energy.Restart().Now);
    }

    [Fact]
    public void Energy_of_older_games_and_of_another_unit_stays_what_it_was()
    {
        energy.Write("""
            {
              "$type": "SpinnerEnergySystem.SpinnerEnergyData", "remainingConsumptionSeconds": 720, "regenRemainingSeconds": 600,
              "LastOnlineTime": "2030-05-06T08:00:00Z", "activationFullGranted": true
            }
            """);
        Assert.Equal(12, energy.Restart().Now.Count);

        // A unit is now 18 seconds instead of 60. The ten saved energies must stay ten, and not
        // become the 33 that 600 seconds would make. The setting takes effect with the restart.
        energy.Launch(2).Settings = new SpinnerEnergySystemConfig { PerSegmentDurationInMinutes = 0.3f };
        Assert.Equal(10, energy.Restart().Now.Count);
        Assert.Equal(7, energy.Launch(3).Restart().Now.Count);
    }

    [Fact]
    public void Whoever_clears_all_progress_begins_with_all_energy()
    {
        energy.Launch(10);
        SaveStore.DeleteAll();

        Assert.Equal((30, 0), energy.Now);
        Assert.Equal((30, 0), energy.Restart().Now);
    }
}
