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
}
