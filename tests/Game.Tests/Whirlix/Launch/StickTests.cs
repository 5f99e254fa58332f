/*
 * Plays the launcher with controller input and checks the speed, aim and phase that come out. A
 * test pulls with TestLauncher.Stick, lets go through LetGo, which replays a stick springing back,
 * and then runs frames until the whirlix spins. Stick positions are held by the game between
 * events, so a stick stays where the last event left it while frames go by. TurnOf launches by
 * pointer instead, so that the stick is used for nothing but steering.
 */
using System.Numerics;
using Engine.Input;
using Game.Core;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix.Launch;

/// <summary>The launcher and the run with the stick of a game controller. A full pull throws with 32 m/s.</summary>
public sealed class StickTests
{
    /// <summary>
    /// Stick y is negative towards the player, so a full pull is (0, -1).
    /// </summary>
    private static readonly Vector2 Back = -Vector2.UnitY;

    /// <summary>As a stick springs back when it is let go, from frame to frame, and swings on a little.</summary>
    private static readonly float[] Spring = [0.8f, 0.35f, -0.35f, 0.1f, 0];

    /// <summary>
    /// With 30 degrees and full reach, pulled is (0.5, -0.87): back and to the right. The launch
    /// then goes 13.9 degrees to the left, hence the negative aim. The row with 10 frames a second
    /// shows that the speed does not hang on the frame rate.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 60, 32, 0)]
    [InlineData(0, 0.5f, 60, 16, 0)]
    [InlineData(0, 1, 10, 32, 0)]
    [InlineData(30, 1, 60, 32, -13.9f)] // to the right it aims left, as far as a full drag into this direction does
    [InlineData(-80, 1, 60, 11.1f, 35)]
    public void Let_go_it_launches_with_what_was_pulled(float degrees, float reach, int frameRate, float speed, float aim)
    {
        using var launcher = new TestLauncher(frameRate: frameRate);
        var pulled = reach * new Vector2(MathF.Sin(float.DegreesToRadians(degrees)), -MathF.Cos(float.DegreesToRadians(degrees)));

        // Half a second passes with the stick held, whatever the frame rate: 30 frames at 60, 5
        // frames at 10.
        launcher.Stick(reach * Back).Stick(pulled).Frames(frameRate / 2);
        // The spring takes a frame for each entry. At 10 frames a second its five entries would
        // last half a second, so a shorter one of two frames stands for the same quick movement.
        LetGo(launcher, pulled, frameRate < 30 ? [0.35f, 0] : Spring).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(2);

        Assert.InRange(launcher.Body.Velocity.Length(), speed * 0.95f, speed * 1.01f);
        Assert.Equal(aim, Vectors.SignedAngle(Vector3.UnitZ, launcher.Body.Velocity.Planar(), Vector3.UnitY), 0.5);
    }

    [Fact]
    public void A_hand_that_trembles_holds_the_pull_still_and_can_think_better_of_it()
    {
        using var launcher = new TestLauncher();
        var pulls = new HashSet<float>();
        for (var i = 0; i < 60; i++)
        {
            // The remainders of 3 and 2 give six different places, from (0, -0.62) to (0.1,
            // -0.64), while at most five values of the charge are allowed, those of the first
            // frames included.
            launcher.Stick(new Vector2(0.05f * (i % 3), -0.62f - (0.02f * (i % 2))));
            pulls.Add(launcher.Launcher.ChargePercent);
        }

        // Or the bands would creak on and on.
        Assert.InRange(pulls.Count, 1, 5);
        // The loop ends at i = 59 with (0.1, -0.64), which is 0.648 long and so lies within these
        // percents.
        Assert.InRange(launcher.Launcher.ChargePercent, 62, 66);

        // The stick goes back by 0.02 a frame, far slower than Spring, and that is what tells a
        // change of mind from a launch.
        for (var reach = 0.64f; reach > 0; reach -= 0.02f)
            launcher.Stick(reach * Back);

        // The type has to be named: a bare default would be taken as a null array for the params
        // parameter, and the loop in Stick would fail on it.
        launcher.Stick(default(Vector2)).Frames(60);
        Assert.Equal((true, false, 0), (launcher.Whirlix.IsAttached, launcher.Launcher.IsThrowing, launcher.Launcher.ChargePercent));
    }

    [Fact]
    public void What_takes_the_stick_out_of_the_players_hand_launches_nothing()
    {
        using var launcher = new TestLauncher();
        launcher.Send(InputEvent.Controller(ControllerKind.Letters)).Stick(Back).Frames(30);
        launcher.Send(InputEvent.Controller(ControllerKind.None)).Frames(30);
        Assert.Equal((WhirlixPhase.Attached, false, 0), (launcher.Whirlix.Phase, launcher.Launcher.IsThrowing, launcher.Launcher.ChargePercent));

        // The second case pulls anew and lets go while a popup is open. The popup is closed again
        // before the check, so a launch that was merely put off would show as well.
        launcher.Stick(Back).Frames(30);
        GameEvents.CurrentPopup = ScreenType.Settings;
        LetGo(launcher, Back, Spring).Frames(30);
        GameEvents.CurrentPopup = ScreenType.None;
        Assert.Equal((WhirlixPhase.Attached, false), (launcher.Whirlix.Phase, launcher.Launcher.IsThrowing));
    }

    [Fact]
    public void A_pull_may_begin_before_the_launcher_is_ready_but_not_in_the_run_before()
    {
        using var launcher = new TestLauncher();
        launcher.Launcher.RequestUpgradePhase();
        // The argument is worked out first, so the pull is held for ten frames in the upgrade
        // phase before the spring begins. No attached phase is requested in between.
        LetGo(launcher.Frames(30).Stick(Back).Frames(10), Back, Spring).FramesUntil(() => launcher.Whirlix.IsSpinning);
        Assert.Equal(100, launcher.Launcher.ChargePercent);

        // This pull begins during the run and is held across the reset. It counts neither in the
        // upgrade phase nor, when let go, in the attached phase.
        launcher.Frames(30).Stick(Back).Frames(10);
        launcher.Launcher.ResetAfterRun();
        launcher.Frames(10);
        Assert.Equal((WhirlixPhase.Upgrade, false), (launcher.Whirlix.Phase, launcher.Launcher.IsPulling));

        launcher.Launcher.RequestAttachedPhase();
        LetGo(launcher.Frames(30), Back, Spring).Frames(30);
        Assert.Equal((WhirlixPhase.Attached, false), (launcher.Whirlix.Phase, launcher.Launcher.IsThrowing));
    }

    [Fact]
    public void A_mouse_that_pulls_as_well_decides()
    {
        using var launcher = new TestLauncher();
        // The stick is pulled first and fully, then the mouse by half. The final 50 percent shows
        // that the charge came from the mouse, and letting the stick go must not end the pull.
        launcher.Stick(Back).Frames(10).Press().Drag(new Vector2(0, -100));
        LetGo(launcher, Back, Spring).Frames(10);
        Assert.True(launcher.Launcher.IsPulling);

        launcher.Release().FramesUntil(() => launcher.Whirlix.IsSpinning);
        Assert.Equal(50, launcher.Launcher.ChargePercent, 1f);
    }

    [Fact]
    public void It_steers_with_its_strength_and_only_for_players_who_use_it()
    {
        // Half the stick must turn by at least one degree, yet by no more than half of what the
        // full stick does.
        Assert.InRange(TurnOf(new Vector2(0.5f, 0)), 1, TurnOf(Vector2.UnitX) / 2);
        // Pressing and releasing a key first marks a player who uses the keyboard. A stick that is
        // slightly off its centre, at 0.29, must not turn the whirlix after that.
        Assert.Equal(0, TurnOf(new Vector2(0.29f, 0), static launcher => launcher.Key(Key.W, true).Key(Key.W, false)), 0.01f);
    }

    [Fact]
    public void Springing_back_from_the_launch_it_steers_nowhere()
    {
        using var launcher = new TestLauncher();
        launcher.Stick(Back).Frames(30);
        // The stick jumps to the centre in one frame here, so the swinging that follows falls into
        // the run and could be mistaken for steering.
        launcher.Stick(default(Vector2)).FramesUntil(() => launcher.Whirlix.IsSpinning);

        launcher.Stick(new(0.4f, 0.3f), new(0.3f, 0.2f), new(-0.2f, 0), new(0.1f, 0), default).Frames(30);

        Assert.Equal(0, launcher.Body.Velocity.X, 1e-3);
    }

    /// <summary>In degrees, within half a second.</summary>
    private static float TurnOf(Vector2 stick, Action<TestLauncher>? before = null)
    {
        using var launcher = new TestLauncher();
        // The pull is straight back, so the run starts along +Z and the angle measured at the end
        // is the turn itself.
        launcher.Pull(new Vector2(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(20);
        before?.Invoke(launcher);
        launcher.Stick(stick).Frames(30);
        return Vectors.SignedAngle(Vector3.UnitZ, launcher.Body.Velocity.Planar(), Vector3.UnitY);
    }

    /// <summary>
    /// Scales each entry of the spring by the pull, so the stick moves along the line it was pulled
    /// on. With a full pull of (0, -1), the entry -0.35 becomes (0, 0.35), a little beyond the
    /// centre.
    /// </summary>
    private static TestLauncher LetGo(TestLauncher launcher, Vector2 pulled, float[] spring) =>
        launcher.Stick([.. spring.Select(part => part * pulled)]);
}
