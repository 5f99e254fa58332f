/*
 * Feeds RunStatChannels with stretches in the air and on the ground and checks which seconds earn
 * a reward and what is shown meanwhile.
 */
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Tests.Whirlix;

public sealed class RunStatisticsTests
{
    /// <summary>
    /// Negative stretches are on the ground. A gap of 0.2 seconds joins two flights, 0.8 + 0.7 - 1
    /// = 0.5, while 0.3 separates them and neither reaches a second.
    /// </summary>
    [Theory]
    [InlineData("1.5", 0.5f)]
    [InlineData("0.8 -0.2 0.7", 0.5f)]
    [InlineData("0.8 -0.3 0.7", 0)]
    [InlineData("1.5 -1 1.25", 0.75f)]
    public void Time_in_the_air_counts_beyond_a_second_of_each_flight(string flights, float rewarded)
    {
        var channel = new RunStatChannels(new GameSetttingsSO());
        foreach (var stretch in flights.Split(' ').Select(float.Parse))
        {
            // Rounding keeps a quotient just below a whole number from losing a step.
            for (var i = 0; i < MathF.Round(MathF.Abs(stretch) / 0.02f); i++)
                channel.Step(isAirborne: stretch > 0, 0.02f);
        }

        Assert.Equal(rewarded, channel.RewardableSeconds, 0.03);
    }

    [Fact]
    public void A_flight_shows_what_it_earns_until_the_next_begins()
    {
        var channel = new RunStatChannels(new GameSetttingsSO { SpinnerAirBonusThresholdSeconds = 2 });
        channel.Step(isAirborne: true, 1.5f);
        Assert.Equal(new WhirlixRunStatChannelState(0, 0, IsEarning: false), channel.GetState());

        channel.Step(isAirborne: true, 1);
        channel.Step(isAirborne: false, 0.2f);
        Assert.Equal(new WhirlixRunStatChannelState(1, 0, IsEarning: true), channel.GetState());

        // After 0.4 seconds on the ground the flight is over, and its 1 moves to the second value
        // until the next take-off clears it.
        channel.Step(isAirborne: false, 0.2f);
        Assert.Equal(new WhirlixRunStatChannelState(0, 1, IsEarning: false), channel.GetState());

        channel.Step(isAirborne: true, 0.5f);
        Assert.Equal(new WhirlixRunStatChannelState(0, 0, IsEarning: false), channel.GetState());
    }
}
