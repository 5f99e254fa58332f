/*
 * Checks that damping depends on the time that passes, not on the number of frames.
 */
namespace Engine.Tests.Maths;

public sealed class SmoothingTests
{
    [Fact]
    public void A_step_of_zero_changes_nothing()
    {
        var velocity = 3f;

        Assert.Equal(5, Smoothing.Damp(5, 10, ref velocity, 0.3f, 0), 1e-5f);
        Assert.Equal(3, velocity, 1e-5f);
    }

    [Fact]
    public void Many_small_steps_and_one_long_step_arrive_at_the_same_place()
    {
        float slow = 0, fast = 0, slowVelocity = 0, fastVelocity = 0;
        for (var i = 0; i < 100; i++)
            slow = Smoothing.Damp(slow, 1, ref slowVelocity, 0.3f, 0.005f);

        // 100 steps of 0.005 s and one of 0.5 s cover the same time. The range also rules out
        // overshooting 1.
        fast = Smoothing.Damp(fast, 1, ref fastVelocity, 0.3f, 0.5f);

        Assert.Equal(fast, slow, 1e-3f);
        Assert.InRange(slow, 0.8f, 1f);
    }
}
