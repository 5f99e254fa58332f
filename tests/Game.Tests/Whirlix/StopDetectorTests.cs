/*
 * Checks how StopDetector ends a slow run, with one Update per step of 0.02 s and the same
 * handling settings throughout. The detector keeps its time between calls, so the expected times
 * are really counts of GoOn answers before Stop or Brake.
 */
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class StopDetectorTests
{
    private const float Step = 0.02f;

    private readonly StopDetector detector = new();
    private readonly WhirlixHandlingSO handling = new();

    [Theory]
    [InlineData(2.9f, StopDecision.Stop, 0.36f)] // the first step that reaches 0.35 s
    [InlineData(4, StopDecision.Brake, 1)]
    [InlineData(8, StopDecision.Brake, 5)]
    public void Slow_runs_end_after_the_time_of_their_band(float speedKmh, StopDecision expected, float seconds)
    {
        // Starts at 1 because the call that ends the loop is a step too: 4 km/h brakes at the 50th
        // call, 50 * 0.02 = 1 s.
        var steps = 1;
        while (detector.Update(speedKmh, 40, Step, handling) == StopDecision.GoOn)
            Assert.True(++steps < 1000);

        Assert.Equal(seconds, steps * Step, 3);
        // A further call gives the same answer, so the decision holds once made.
        Assert.Equal(expected, detector.Update(speedKmh, 40, Step, handling));
    }

    [Fact]
    public void A_run_that_never_got_fast_ends_by_the_failsafe_alone()
    {
        for (var i = 0; i < 249; i++)
            Assert.Equal(StopDecision.GoOn, detector.Update(2, 5.9f, Step, handling));

        Assert.Equal(StopDecision.Brake, detector.Update(2, 5.9f, Step, handling));
    }

    [Fact]
    public void Wavering_around_the_stop_speed_adds_up()
    {
        // Odd steps at 3.5 km/h neither add to the time nor clear it. Step 36 is the 18th slow
        // one, and 18 * 0.02 = 0.36 s.
        var steps = 0;
        while (detector.Update(++steps % 2 == 0 ? 2 : 3.5f, 40, Step, handling) == StopDecision.GoOn)
            Assert.True(steps < 1000);

        Assert.Equal(36, steps);
    }

    [Fact]
    public void Without_a_creep_limit_only_the_failsafe_brakes()
    {
        // A hold of 0 turns the creep limit off instead of braking at once, so 4 km/h lasts 250
        // steps, not 50.
        var patient = handling with { StopCreepHoldSeconds = 0 };
        for (var i = 0; i < 249; i++)
            Assert.Equal(StopDecision.GoOn, detector.Update(4, 40, Step, patient));

        Assert.Equal(StopDecision.Brake, detector.Update(4, 40, Step, patient));
    }
}
