/*
 * Checks that a run is held, with the settings open and the time scale at 0, when the window loses
 * focus or the controller in use goes away. Each test brings its own game to idle, pulls, and
 * waits for the spin before it takes something away. Escape then closes the popup and time runs at
 * 1 again.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Game.Core;
using Kestrun.Whirlix;

namespace Game.Tests.Idle;

public sealed class AwayPauseTests
{
    [Fact]
    public void A_run_waits_for_a_player_who_has_turned_to_another_window()
    {
        using var game = new RunningGame();
        var application = game.World.Get<Application>();
        game.RunToIdle();
        // Before a launch there is no run to hold, so lost focus opens nothing.
        application.HasFocus = false;
        game.RunFrames(5);
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);

        application.HasFocus = true;
        game.Pull();
        game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
        application.HasFocus = false;
        game.RunFrames(5);
        Assert.Equal((ScreenType.Settings, 0), (GameEvents.CurrentPopup, game.World.Clock.TimeScale));

        application.HasFocus = true;
        game.Press(Key.Escape);
        game.RunUntil(() => GameEvents.CurrentPopup == ScreenType.None);
        Assert.True(CurrentWhirlix.Instance.Controller is { IsSpinning: true });
        Assert.Equal(1, game.World.Clock.TimeScale);
    }

    [Fact]
    public void A_run_waits_for_the_controller_that_it_is_played_with_and_for_no_other()
    {
        using var game = new RunningGame();
        var input = game.World.Get<PlayerInput>();
        game.RunToIdle();
        game.Pull();
        game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
        // This controller comes and goes without having sent any input, so its loss doesn't matter
        // to the run.
        input.Send(InputEvent.Controller(ControllerKind.Letters));
        input.Send(InputEvent.Controller(ControllerKind.None));
        game.RunFrames(5);
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);

        input.Send(InputEvent.Controller(ControllerKind.Letters));
        // The stick movement makes this the controller that is played with, and now its loss
        // pauses the run.
        input.Send(InputEvent.Stick(Vector2.UnitX));
        game.RunFrames(5);
        input.Send(InputEvent.Controller(ControllerKind.None));
        game.RunFrames(5);
        Assert.Equal((ScreenType.Settings, 0), (GameEvents.CurrentPopup, game.World.Clock.TimeScale));

        game.Press(Key.Escape);
        game.RunUntil(() => GameEvents.CurrentPopup == ScreenType.None);
        // The controller is still gone, and five more frames show that this doesn't pause the
        // resumed run again.
        game.RunFrames(5);
        Assert.Equal((ScreenType.None, 1), (GameEvents.CurrentPopup, game.World.Clock.TimeScale));
    }
}
