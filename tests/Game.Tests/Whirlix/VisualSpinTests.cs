using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class VisualSpinTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly WhirlixHandlingSO handling = new() { StoppedTipRampRate = 0 };
    private readonly SceneObject spin;
    private readonly SceneObject tip;
    private readonly WhirlixVisualSpinAnimator animator;

    public VisualSpinTests()
    {
        spin = new SceneObject("spin", world.Scenes.Create("Test"));
        tip = new SceneObject("tip", spin.Transform);
        animator = new WhirlixVisualSpinAnimator(spin.Transform, tip.Transform);
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, 75, 20)]
    [InlineData(2.5f, 37.5f, 20)]
    [InlineData(80, 0, 160)]
    [InlineData(200, 0, 300)]
    public void A_slow_top_tips_and_a_fast_one_spins(float speedKmh, float tipDeg, float rpm)
    {
        animator.Tick(speedKmh, WhirlixPhase.Spinning, handling, 0.01f, 0, null);

        Assert.Equal(tipDeg, tip.Transform.LocalRotation.ToEuler().X, 2);
        Assert.Equal(rpm * 6, animator.SpinRate, 2);
        Assert.Equal(rpm * 0.06f, spin.Transform.LocalRotation.ToEuler().Y, 2);
    }

    [Fact]
    public void The_pose_of_the_stop_stays_until_the_reset()
    {
        animator.Tick(1, WhirlixPhase.Spinning, handling, 0.1f, 0, null);
        animator.CaptureStoppedPose();
        var (stoppedSpin, stoppedTip) = (spin.Transform.LocalRotation, tip.Transform.LocalRotation);

        animator.Tick(50, WhirlixPhase.Stopped, handling, 0.1f, 0, null);

        Assert.Equal(stoppedSpin, spin.Transform.LocalRotation);
        Assert.Equal(stoppedTip, tip.Transform.LocalRotation);

        animator.ResetPose();

        Assert.True(spin.Transform.LocalRotation.IsIdentity);
        Assert.True(tip.Transform.LocalRotation.IsIdentity);
    }

    [Fact]
    public void A_tip_that_physics_took_over_stays_and_the_spin_goes_on()
    {
        animator.Tick(0, WhirlixPhase.Spinning, handling, 0.1f, 500, 20);

        Assert.Equal(20, animator.TipAngle);
        Assert.Equal(500, animator.SpinRate);
    }
}
