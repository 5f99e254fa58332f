/*
 * Follows the free chest of the idle screen through a whole running game, with taps where a player
 * would tap. The clock is shifted instead of waiting out the cooldown of 15 minutes, which the
 * remote values set before the game starts. One test goes from the button through the reward back
 * to the launcher, the other asks when the chest area may be open.
 */
using Game.Core;
using Game.Services;
using Game.UI;
using Kestrun.Whirlix;
using SpinnerChest;
using SpinnerChest.Idle;
using Tickwell;
using UI.Screens.IdleScreen;

namespace Game.Tests.Chests;

/// <summary>From the button to the coins and back, in the whole game, with a mouse.</summary>
public sealed class ChestPlayTests : IDisposable
{
    private readonly TestFolder data = new TestFolder().Write("remote-values.json", """{ "idleChestCooldownMinutes": "15" }""");
    private readonly RunningGame game;

    public ChestPlayTests() => game = new RunningGame(data);

    public void Dispose()
    {
        game.Dispose();
        data.Dispose();
    }

    [Fact]
    public void A_chest_is_waited_for_and_opened_and_leads_back_to_the_launcher()
    {
        game.RunToIdle();
        game.RunUntil(() => Stopwatch.IsInitialized);
        game.RunFrames(20);
        var (button, area) = (game.World.FindFirst<IdleChestButtonPresenter>()!.Button, RunningGame.Service<IChestArea>());
        // Some seconds may have passed since the start, so both 15:00 and 14:59 are right.
        Assert.Matches("^1[45]:", button.TimeToWait);
        game.Tap(button.Rect);
        // The tap on the button did nothing, as the chest isn't ready yet.
        Assert.Equal(ScreenType.Idle, GameEvents.CurrentScreen);

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(15)));
        game.RunFrames(2);
        // The second click of a double click opens nothing.
        game.Tap(button.Rect);
        game.Tap(button.Rect);
        var hud = game.World.FindFirst<SpinnerIdleChestScreenController>()!.Hud;
        // Opening the screen pays nothing yet.
        Assert.Equal((ScreenType.Chest, 0, true), (GameEvents.CurrentScreen, GameEvents.GetMoney!(), area.IsOpen));

        game.RunFrames(60);
        game.Tap(hud.RewardIcon);
        // The coins are paid as the lid opens, not with the claim. The amount is kept to show
        // below that the claim adds nothing to it.
        var coins = GameEvents.GetMoney!();
        Assert.True(coins > 0);
        Assert.True(game.World.FindFirst<SpinnerIdleFreeChestVisualController>()!.IsOpen);
        game.RunUntil(() => hud.Claim.IsInteractable);
        Assert.True(area.IsOpen);
        // In haste, also when the idle screen is back.
        game.RunUntil(() =>
        {
            // Tapped at each check until the idle screen is there, and once more after that, which
            // must not open anything again.
            game.Tap(hud.Claim.Rect);
            return GameEvents.CurrentScreen == ScreenType.Idle;
        });
        game.Tap(hud.Claim.Rect);

        Assert.Equal((ScreenType.Idle, coins, false), (GameEvents.CurrentScreen, GameEvents.GetMoney!(), area.IsOpen));
        Assert.Equal(WhirlixPhase.Upgrade, CurrentWhirlix.Instance.Controller!.Phase);
        Assert.Null(game.World.FindFirst<SpinnerIdleFreeChestVisualController>());
        // The counter on the idle screen gets time to catch up with the balance.
        game.RunFrames(120);
        Assert.Equal(NumberFormatter.Format(coins), game.World.FindFirst<IdleScreenController>()!.Balances.Coins.Amount.Text);
        Assert.Matches("^1[45]:", button.TimeToWait);
    }

    [Fact]
    public void The_free_chest_can_be_looked_at_only_while_it_is_there()
    {
        game.RunToIdle();
        game.RunUntil(() => Stopwatch.IsInitialized);
        game.RunFrames(20);
        var (area, timer) = (RunningGame.Service<IChestArea>(), RunningGame.Service<IdleChestCooldownTimer>());
        // The countdown still runs, so there is no free chest to look at.
        Assert.False(IsOpenAfter(area.Toggle));

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromMinutes(15)));
        Assert.True(IsOpenAfter(area.Toggle));
        Assert.False(IsOpenAfter(area.Toggle));
        Assert.True(IsOpenAfter(area.Open));
        // With a new countdown the free chest is gone, and the area closes by itself.
        Assert.False(IsOpenAfter(timer.Restart));
        // Others have chests of their own.
        Assert.True(IsOpenAfter(area.OpenForced));
        // An area opened by force stays open, because it doesn't depend on the countdown.
        Assert.True(IsOpenAfter(timer.Restart));

        bool IsOpenAfter(Action change)
        {
            game.Do(change);
            return area.IsOpen;
        }
    }
}
