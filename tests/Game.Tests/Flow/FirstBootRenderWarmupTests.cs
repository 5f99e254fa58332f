/*
 * Checks when the rendering warm-up of a first start runs, runs again or is skipped. Run makes a
 * new FirstBootRenderWarmup for each call but hands over the same PreferenceStore, so only what is
 * stored there carries over within a test. Frames pass only when the launcher is stepped, which
 * lets a test cancel a warm-up halfway.
 */
using Engine.Preferences;
using Game.Flow;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using Managers.Loader;

namespace Game.Tests.Flow;

public sealed class FirstBootRenderWarmupTests : IDisposable
{
    private readonly TestLauncher launcher = new();
    private readonly PreferenceStore preferences = new();

    public void Dispose() => launcher.Dispose();

    [Fact]
    public void One_that_was_broken_off_runs_again_and_one_that_has_ended_never_does()
    {
        using var end = new CancellationTokenSource();
        var broken = Run(cancellation: end.Token);
        launcher.Frames(30);
        end.Cancel();
        launcher.Frames(2);
        Assert.True(broken.IsCanceled);

        var whole = Run();
        // Were the cancelled warm-up counted as done, this one would have ended at once. It takes
        // more than 50 frames and at most 65.
        launcher.Frames(50);
        Assert.False(whole.IsCompleted);
        launcher.Frames(15);
        Assert.True(whole.IsCompletedSuccessfully);
        // No frame passes between the call and the check, so the warm-up was skipped.
        Assert.True(Run().IsCompletedSuccessfully);
    }

    [Fact]
    public void One_that_fails_holds_up_neither_this_start_nor_the_next()
    {
        Assert.True(Run(fails: true).IsCompletedSuccessfully);
        Assert.True(Run().IsCompletedSuccessfully);
        Assert.Contains("[FirstBootRenderWarmup] Failed", Assert.Single(launcher.Errors));
    }

    private Task Run(bool fails = false, CancellationToken cancellation = default)
    {
        var warmup = new FirstBootRenderWarmup(preferences, new BootGraphicsStateWarmupSettingsSO());
        var cameras = launcher.Launcher.Object.Require<WhirlixIdleCameraController>();
        var run = Task.CompletedTask;
        // The null transform is what makes the warm-up fail.
        launcher.World.Run(() => run = warmup.RunIfNeededAsync(cameras, fails ? null! : launcher.Launcher.Transform, cancellation));
        return run;
    }
}
