/*
 * Checks the loading bar in its two halves and then as a whole. BootProgressReporter turns stages
 * and downloads into one number that only rises, and CreepingProgress turns that number into a
 * smooth movement over time. Most tests use these classes alone, with Run supplying the frames;
 * the last one builds the loading screen in a running game.
 */
using UI.Screens;

namespace Game.Tests.Flow;

public sealed class LoadingBarTests
{
    [Theory]
    [InlineData(BootProgressPhase.Preload, 0.5f, 0.525f)]
    [InlineData(BootProgressPhase.MainScene, 2f, 0.9f)]
    [InlineData((BootProgressPhase)7, 1f, 0f)]
    public void Each_stage_fills_its_stretch(BootProgressPhase phase, float fraction, float expected)
    {
        var progress = new BootProgressReporter();
        // A fraction of 2 gives MainScene the same 0.9 as a fraction of 1 does in the next test,
        // so it is capped. The phase cast from 7 leaves the progress at 0.
        progress.ReportPhase(phase, fraction);
        Assert.Equal(expected, progress.Progress, 1e-5f);
    }

    [Fact]
    public void Progress_never_goes_back_and_every_rise_is_told_once()
    {
        var progress = new BootProgressReporter();
        var heard = new List<float>();
        progress.AddProgressListener(heard.Add);
        progress.ReportPhase(BootProgressPhase.MainScene, 1);
        // Half of Preload would be 0.525, which is below the 0.9 reached by MainScene, so it is
        // dropped. The 0.9 that follows is no rise either, and only the first Complete adds a 1.
        progress.ReportPhase(BootProgressPhase.Preload, 0.5f);
        progress.Report(0.9f);
        progress.Complete();
        progress.Complete();
        Assert.Equal([0.9f, 1], heard);
    }

    /// <param name="seconds">How long the bar has run when it is looked at.</param>
    [Theory]
    [InlineData(1, 0.5f, 0.3f)]
    [InlineData(3, 0.5f, 0.5f)]
    [InlineData(6, 0.5f, 0.632f)]
    [InlineData(30, 0.99f, 0.92f)]
    public void The_bar_moves_evenly_creeps_on_and_holds_before_the_end(int seconds, float reported, float expected) =>
        Assert.Equal(expected, Run(new CreepingProgress(), seconds, reported, isComplete: false), 0.01f);

    [Fact]
    public void A_bar_that_was_held_up_catches_up()
    {
        var bar = new CreepingProgress();
        Assert.Equal(0.15f, Run(bar, 1, 0, isComplete: false), 0.01f);
        // In the theory above a bar covers 0.3 in its first second. At that pace this one would
        // come from 0.15 to 0.45, so 0.6 shows that it hurries.
        Assert.Equal(0.6f, Run(bar, 1, 0.9f, isComplete: false), 0.01f);
    }

    [Fact]
    public void The_bar_runs_out_quickly_once_the_game_stands()
    {
        var bar = new CreepingProgress();
        Run(bar, 30, 0.99f, isComplete: false);
        // The bar stood at about 0.92 and gets only some 12 frames to reach exactly 1.
        Assert.Equal(1, Run(bar, 0.2f, 1, isComplete: true));
    }

    [Fact]
    public void A_download_fills_most_of_the_bar_which_then_waits_for_it()
    {
        var progress = new BootProgressReporter();
        progress.ReportDownload(0.5f);
        // Without creeping the bar rests at what was reported, even after 60 seconds. With it, the
        // theory above goes from 0.5 after three seconds to 0.632 after six.
        Assert.Equal(0.4f, Run(new CreepingProgress(), 60, progress.Progress, isComplete: false, creeps: false));
    }

    [Fact]
    public void The_bar_can_show_the_way_to_the_next_level_and_runs_out_when_that_is_done()
    {
        using var game = new TestScreens();
        game.Do(() => new LoadingScreenTemplate().Build(new SceneObject("Loading", game.World.Scenes.Persistent)));
        BootProgressReporter.GetOrCreate().Complete();
        game.RunFrames(300);
        var bar = LoadingScreenController.ActiveInstance!;
        Assert.Equal(1, bar.DisplayProgress);

        // The bar is full from the start of the game, and a new session has to take it back below
        // its end.
        game.Do(bar.BeginWinAdvanceSession);
        game.RunFrames(1200);
        Assert.Equal(0.92f, bar.DisplayProgress, 0.01f);

        var filled = Task.CompletedTask;
        // The wait begins before the session is completed, so it must still be pending two frames
        // later and end only after the call below.
        game.Do(() => filled = bar.WaitUntilWinAdvanceFilledAsync(timeoutSeconds: 4));
        game.RunFrames(2);
        Assert.False(filled.IsCompleted);
        game.Do(bar.CompleteWinAdvanceSession);
        game.RunFrames(30);
        Assert.True(filled.IsCompleted);
        Assert.Equal(1, bar.DisplayProgress);
    }

    private static float Run(CreepingProgress bar, float seconds, float reported, bool isComplete, bool creeps = true)
    {
        // Time is counted in steps of 1/60 second, so 3 seconds are 180 calls. With null as its
        // third argument the bar stops short of the end; with a number it runs out.
        for (var frame = 0; frame < seconds * 60; frame++)
            bar.Advance(1 / 60f, reported, isComplete ? 2 : null, creeps);

        return bar.Value;
    }
}
