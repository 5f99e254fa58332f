/*
 * Plays the result screens after a lost or won run frame by frame and checks what the player sees:
 * counting totals, rows, labels, counters, adverts and taps. Show credits the run, makes it the
 * current result and opens the screen; tests then advance by time or until Continue can be
 * pressed. Wallet and display are checked apart, because the money is paid before the coins are
 * shown to arrive.
 */
using BrenvicV3;
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;
using UI.Screens;
using UI.Screens.Rewards;

namespace Game.Tests.RunEnd;

public sealed class ResultScreensTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_total_counts_with_the_rows_and_a_boost_raises_them_to_what_was_paid()
    {
        // As without a connection. Screens go on, and so does the sound of the count.
        game.World.Clock.TimeScale = 0;
        // Base amounts add up to 400 + 60 = 460 and granted ones to 1200 + 180 = 1380. The total
        // must stand at the first sum when Continue becomes pressable and reach the second within
        // 1.4 seconds.
        var screen = Show<StopedScreenController>(ScreenType.StopedScreen, new RunResult
        {
            Distance = 400, RunRewardBase = 400, RunRewardGranted = 1200, AirBonusBase = 60, AirBonusGranted = 180,
        });
        var total = screen.Result.Total;
        Assert.Equal((0, false), (total.Value, screen.Result.Continue.Object.IsActive));

        game.RunFrames(Seconds(0.35 + 0.6));
        Assert.InRange(total.Value, 399, 430);
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        Assert.Equal(460, total.Value);
        game.RunFrames(Seconds(1.4));
        Assert.Equal(1380, total.Value);
        Assert.Equal("+1.2K", screen.Result.DistanceRow.Amount.Text);
    }

    [Fact]
    public void A_tap_on_the_way_on_that_is_not_there_yet_ends_the_count()
    {
        var screen = Show<StopedScreenController>(
            ScreenType.StopedScreen, new RunResult { Distance = 400, RunRewardBase = 400, RunRewardGranted = 1200 });
        game.RunFrames(Seconds(0.5));
        // The tap falls on a button that can't be pressed yet. It must skip the count and the
        // boost together, so 1200 stands there 0.3 seconds later instead of 400.
        game.Tap(screen.Result.Continue);
        game.RunFrames(Seconds(0.3));

        Assert.Equal((1200, true), (screen.Result.Total.Value, screen.Result.Continue.IsInteractable));
    }

    [Fact]
    public void Rows_add_up_to_the_total_although_coins_come_in_fractions()
    {
        // Cutting each row by itself would give 12 + 5 = 17, but the total is 12.9 + 5.9 = 18.8,
        // shown as 18. The second row must therefore read 6.
        var screen = Show<StopedScreenController>(ScreenType.StopedScreen, new RunResult
        {
            Distance = 64, RunRewardBase = 12.9, RunRewardGranted = 12.9, AirBonusBase = 5.9, AirBonusGranted = 5.9,
        });
        game.RunUntil(() => screen.Result.Continue.IsInteractable);

        Assert.Equal(["+12", "+6"], screen.Object.GetAllInChildren<RewardRow>().Select(row => row.Amount.Text));
        Assert.Equal("18", screen.Object.GetAllInChildren<IconNumber>().Last().Number.Text);
    }

    [Fact]
    public void A_run_that_ends_before_the_finish_tells_how_near_it_came()
    {
        var screen = Show<StopedScreenController>(ScreenType.StopedScreen, new RunResult { Distance = 435, WinDistance = 580 });
        game.RunFrames(Seconds(1.5));

        Assert.Equal(0.75f, Assert.Single(screen.Object.GetAllInChildren<ProgressBar>()).Value);
    }

    [Fact]
    public void The_row_of_the_airtime_explains_itself_but_not_to_whoever_taps_the_count_away()
    {
        var screen = Show<StopedScreenController>(ScreenType.StopedScreen, new RunResult { Distance = 40, RunRewardBase = 40, AirBonusBase = 5 });
        game.RunFrames(Seconds(0.5));
        // This tap comes during the count, so it ends the count and opens no Info. The same tap
        // later does open it, and Escape returns to the result with Continue still pressable.
        game.Tap(screen.Result.AirtimeInfo);
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        Assert.Equal(ScreenType.StopedScreen, GameEvents.CurrentPopup);

        game.RunFrames(Seconds(1));
        game.Tap(screen.Result.AirtimeInfo);
        Assert.Equal(ScreenType.Info, GameEvents.CurrentPopup);
        game.RunFrames(Seconds(1));
        game.Press(Key.Escape);
        Assert.Equal((ScreenType.StopedScreen, true), (GameEvents.CurrentPopup, screen.Result.Continue.IsInteractable));
    }

    [Fact]
    public void After_the_last_level_the_game_is_won_and_the_button_leads_to_the_next_round()
    {
        var levels = TestGame.Service<ISpinnerFunnelService>();
        // Going back from the level a new game starts on leads round to the last one, which this
        // line makes sure of.
        levels.RetreatFunnelLevel();
        Assert.True(levels.IsAtLastFunnelLevel());
        var run = new RunResult { HasWon = true, HasWonGame = true, WinBonusHardCurrency = 3 };
        var screen = Show<LevelCompleteScreenController>(ScreenType.LevelCompleteScreen, run);
        game.RunUntil(() => screen.Result.Continue.IsInteractable);

        var texts = screen.Object.GetAllInChildren<Label>().Select(static label => label.Text).ToList();
        Assert.Contains("YOU WON THE GAME!", texts);
        Assert.Contains("8/8", texts);
        Assert.Contains("SUNSET TOUR", texts);
        Assert.DoesNotContain("NEW WHIRLIX", texts);
    }

    [Fact]
    public void A_new_part_is_named_only_where_the_words_have_room_for_its_name()
    {
        using var log = new LogLines("LevelComplete/New");
        var run = new RunResult { HasWon = true };
        var screen = Show<LevelCompleteScreenController>(ScreenType.LevelCompleteScreen, run);
        game.Do(() => screen.Result.Show(run, "whirlix-1", "launcher-1", newPart: "Fins"));
        Assert.Contains(screen.Object.GetAllInChildren<Label>(), static label => label.Text == "NEW: FINS");

        game.Do(() => screen.Result.Show(run, "whirlix-1", "launcher-1"));
        Assert.Empty(log.All);
    }

    [Fact]
    public void Counters_wait_for_the_coins_of_a_run()
    {
        GameEvents.AddMoney!(50);
        var screen = Show<StopedScreenController>(
            ScreenType.StopedScreen, new RunResult { Distance = 40, RunRewardBase = 40, RunRewardGranted = 40 });
        var counter = screen.Object.GetAllInChildren<CurrencyCounter>().First().Pill.Amount;
        // The wallet has 50 + 40 = 90 already, while the counter keeps 50 until the coins have
        // flown after the click.
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        Assert.Equal(("50", 90), (counter.Text, GameEvents.GetMoney!()));

        game.Do(() => screen.Result.Continue.Button.Click());
        game.RunFrames(Seconds(0.3));
        Assert.Equal("50", counter.Text);
        game.RunFrames(Seconds(1.6));
        Assert.Equal("90", counter.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_advert_after_a_run_comes_once_after_its_coins_or_before_them_and_leads_to_the_launcher(bool isBeforeCoins)
    {
        // With empty settings the advert comes before the coins; with the settings of the game it
        // comes after them.
        if (isBeforeCoins)
            game.ReadAnew("UISettings/RewardX3PresentationSettings", "{}");

        game.RunUntil(() => BrenvicAPI.IsInitialized);
        SaveStore.Save("StopScreenInterstitialUnlocked", 1);
        for (var second = 0; second < 121; second++)
            game.World.Frame(1);

        var screen = Show<StopedScreenController>(
            ScreenType.StopedScreen, new RunResult { Distance = 40, RunRewardBase = 40, RunRewardGranted = 40 });
        var counter = screen.Object.GetAllInChildren<CurrencyCounter>().First().Pill.Amount;
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        List<string> shown = [];
        // Notes what the counter shows whenever an advert starts, so the length of the list proves
        // at the end that there was just one.
        BrenvicAPI.OnEventTrack += (name, _) =>
        {
            if (name == "intAdStart")
                shown.Add(counter.Text);
        };
        var advert = TestAdverts.Hold();

        game.Do(() => screen.Result.Continue.Button.Click());
        game.RunUntil(() => shown.Count > 0);
        game.RunFrames(Seconds(1));
        // The held advert keeps the result open. A counter at 0 means the coins are still to come,
        // which must be so in just one of the two cases.
        Assert.Equal((ScreenType.StopedScreen, isBeforeCoins), (GameEvents.CurrentPopup, counter.Text == "0"));

        advert.SetResult(false);
        game.RunFrames(3);
        // With the coins already flown the idle screen is free soon after the advert; otherwise
        // they fly now and hold it up.
        Assert.Equal(!isBeforeCoins, GameEvents.IsIdleScreenFree);
        game.RunFrames(Seconds(1.6));
        Assert.Equal(("40", 40, 1, ScreenType.Idle), (counter.Text, GameEvents.GetMoney!(), shown.Count, GameEvents.CurrentScreen));
    }

    [Fact]
    public void Counters_are_free_again_when_a_result_is_left_another_way()
    {
        var screen = Show<LevelCompleteScreenController>(ScreenType.LevelCompleteScreen, new RunResult { HasWon = true, WinBonusHardCurrency = 3 });
        var counter = screen.Object.GetAllInChildren<CurrencyCounter>().Last().Pill.Amount;
        Assert.Equal(("0", 3), (counter.Text, GameEvents.GetGold!()));

        // The screen is closed by the event and not by Continue, so the hold on the gold counter,
        // which shows 0 while 3 are owned, has to be let go on this path too.
        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.LevelCompleteScreen));

        Assert.False(GameEvents.IsGoldDisplayHeld);
    }

    [Fact]
    public void Whoever_taps_on_after_a_result_buys_nothing_below_it()
    {
        GameEvents.AddMoney!(50);
        game.Open<SpinnerUpgradeButton>(ScreenType.Idle);
        var screen = Show<StopedScreenController>(ScreenType.StopedScreen, new RunResult());
        game.RunUntil(() => screen.Result.Continue.IsInteractable);
        // Taken once, in pixels, because the button is gone when the later taps hit the same
        // place.
        var place = game.World.Get<UserInterface>().Space.ToPixels(screen.Result.Continue.Rect.WorldCenter);
        game.RunUntil(() =>
        {
            game.Tap(place);
            return GameEvents.CurrentPopup == ScreenType.None;
        });
        // This tap and the one a second later must buy nothing, although an upgrade lies below.
        // The last tap, another half second on, does buy, which proves that there was something to
        // hit.
        game.Tap(place);
        game.RunFrames(Seconds(1));
        game.Tap(place);
        Assert.Equal(50, GameEvents.GetMoney!());
        game.RunFrames(Seconds(0.5));
        game.Tap(place);
        Assert.InRange(GameEvents.GetMoney!(), 0, 49);
    }

    /// <summary>
    /// Turns seconds into frames at 60 a second and cuts off the rest, so 1.5 becomes 90.
    /// </summary>
    private static int Seconds(double seconds) => (int)(seconds * 60);

    /// <summary>Pays a run and opens its result, as after its end.</summary>
    private T Show<T>(ScreenType type, RunResult run) where T : Component
    {
        // Paid first and with the amounts given. The screen then shows LastRunResult.Current,
        // which has to be set before it opens.
        game.Do(() => TestGame.Service<IRunEndRewardCoordinator>().CreditRewards(run));
        LastRunResult.Current = run;
        return game.Open<T>(type);
    }
}
