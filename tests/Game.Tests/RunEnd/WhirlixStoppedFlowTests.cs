/*
 * Checks when the result screen opens after a whirlix has come to a stop. No screen loader is
 * involved: the constructor stands a plain list in for it, which the open, close and is-open
 * events of GameEvents add to, remove from and query. It then launches a whirlix and runs frames
 * until its phase is Stopped, so a test counts its frames from that moment. What the list holds,
 * and in which order, is the outcome.
 */
using System.Numerics;
using Game.Core;
using Game.RunEnd;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;

namespace Game.Tests.RunEnd;

public sealed class WhirlixStoppedFlowTests : IDisposable
{
    private readonly TestLauncher launcher = new();
    private readonly List<ScreenType> open = [];

    public WhirlixStoppedFlowTests()
    {
        GameEvents.OpenScreen += open.Add;
        GameEvents.CloseScreen += screen => open.Remove(screen);
        GameEvents.IsScreenOpen += open.Contains;
        launcher.Pull(new Vector2(0, -50)).FramesUntil(() => launcher.Whirlix.Phase == WhirlixPhase.Stopped);
    }

    public void Dispose() => launcher.Dispose();

    [Fact]
    public void The_result_shows_after_a_while_in_place_of_the_settings()
    {
        open.Add(ScreenType.Settings);

        // The wait is 2.5 seconds by default: after 149 frames the settings are still alone, and
        // after 154 the result has replaced them, which fits about 60 frames a second.
        launcher.Frames(149);
        Assert.Equal([ScreenType.Settings], open);
        launcher.Frames(5);
        Assert.Equal([ScreenType.StopedScreen], open);

        launcher.Launcher.ResetAfterRun();
        Assert.Equal([ScreenType.StopedScreen, ScreenType.Idle], open);
    }

    [Fact]
    public void After_a_fall_into_a_chasm_there_is_less_to_see()
    {
        var settings = new StoppedFlowSettings { PopupDelayAfterFallSeconds = 2 };
        var fall = new RunResult { Fail = new RunFail(null, CoastThrough: true, 0) { IsIntoChasm = true } };

        // The shorter wait needs both a fall into a chasm and a delay set for it. With either one
        // missing, GetWait gives the usual 2.5 seconds.
        Assert.Equal(2, settings.GetWait(fall));
        Assert.Equal(2.5f, settings.GetWait(new RunResult()));
        Assert.Equal(2.5f, new StoppedFlowSettings().GetWait(fall));
    }

    [Fact]
    public void A_press_brings_the_result_at_once_but_not_one_that_was_meant_for_the_run()
    {
        // The press begins after the stop and is held, yet it brings nothing within 60 frames.
        // Only a new press after a release does, at about frame 84, well before the wait would
        // have ended by itself.
        launcher.Frames(20).Press().Frames(60);
        Assert.Empty(open);

        launcher.Release().Frames(2).Press().Frames(2);
        Assert.Equal([ScreenType.StopedScreen], open);
    }

    [Theory]
    [InlineData(ScreenType.Connection)]
    [InlineData(ScreenType.BugReport)]
    public void The_result_waits_until_the_game_is_online_again_and_nobody_writes(ScreenType popup)
    {
        open.Add(popup);
        // 300 frames are about twice the wait, so only the popup can still hold the result back.
        // Once it has gone, three frames are enough.
        launcher.Frames(300);
        Assert.Equal([popup], open);

        open.Clear();
        launcher.Frames(3);
        Assert.Equal([ScreenType.StopedScreen], open);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_whirlix_that_is_taken_back_or_taken_away_before_shows_no_result_and_frees_the_counters(bool isTakenAway)
    {
        // Holding the earnings freezes the gold display. The whirlix goes after 60 frames, before
        // the result is due, so the hold has to end without a result screen.
        HeldEarnings.Hold(new RunResult { HasWon = true, RunRewardGranted = 40, WinBonusHardCurrency = 3 });
        launcher.Frames(60);
        if (isTakenAway)
            launcher.Launcher.Object.Destroy();
        else
            launcher.Launcher.ResetAfterRun();

        launcher.Frames(300);

        Assert.Empty(open);
        Assert.False(GameEvents.IsGoldDisplayHeld);
    }
}
