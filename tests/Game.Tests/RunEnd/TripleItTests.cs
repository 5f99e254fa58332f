/*
 * Tests the offer to multiply the coins of a run by watching an advert, from the bare maths and
 * the choice of the offer up to whole games. Game starts lazily on a folder that outlives it, so a
 * test can write remote values before its first use and start again on the same save. ShowOffer
 * pays a run of 101 coins, lets adverts pay and waits until the result has been seen; tests then
 * hold, refuse or report the advert and compare wallet, total and buttons.
 */
using System.Numerics;
using BrenvicV3;
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Services;
using Game.Tests.Levels;
using Kestrun.Whirlix;
using QuestSystem;
using Sdk;
using Tickwell;
using UI.Screens.Rewards;
using UI.Screens.Rewards.TripleItAb;

namespace Game.Tests.RunEnd;

public sealed class TripleItTests : IDisposable
{
    private const double Coins = 101;

    private readonly TestFolder data = new();
    private TestScreens? started;

    /// <summary>
    /// Started at first use, so that remote values can be written to the folder before. After a
    /// restart the field must be set again, or the disposed game would come back.
    /// </summary>
    private TestScreens Game => started ??= Start();

    private static double Money => GameEvents.GetMoney!();

    public void Dispose()
    {
        started?.Dispose();
        data.Dispose();
    }

    /// <summary>
    /// The bonus is what comes on top, amount × (multiplier - 1). For whole coins 101 × 1.5 = 151.5
    /// becomes 152, while 12.4 × 2 stays 24.8; a multiplier of 1 adds nothing.
    /// </summary>
    [Theory]
    [InlineData(1000, 3, 2000)]
    [InlineData(1000, 2.5, 1500)]
    [InlineData(101, 2.5, 152)]
    [InlineData(12.4, 3, 24.8)]
    [InlineData(0, 3, 0)]
    [InlineData(50, 1, 0)]
    public void A_multiplier_adds_what_it_promises(double amount, double multiplier, double bonus) =>
        Assert.Equal(bonus, TripleItBonusMath.ComputeBonus(amount, multiplier), 1e-9);

    /// <summary>
    /// Five fields share the way from 0 to 1, so each is 0.2 wide: 0.19 lies in the first and 0.21
    /// in the second. A position of -1 counts for the first field, and 1 itself for the last.
    /// </summary>
    [Theory]
    [InlineData(-1, 2)]
    [InlineData(0.19f, 2)]
    [InlineData(0.21f, 2.5)]
    [InlineData(0.5f, 3)]
    [InlineData(0.61f, 2.5)]
    [InlineData(1, 2)]
    public void The_field_below_the_pointer_counts(float position, double multiplier) =>
        Assert.Equal(multiplier, TripleItMultiplierSegments.MultiplierAt(position, [2, 2.5, 3, 2.5, 2]));

    /// <summary>
    /// The value has to match in capitals. A used sixfold offer turns TRIPLEIT_B back into the
    /// classic one but leaves the bar of TRIPLEIT_A alone.
    /// </summary>
    [Theory]
    [InlineData("", false, TripleItOfferKind.Classic)]
    [InlineData("TRIPLEIT_A", true, TripleItOfferKind.MultiplierBar)]
    [InlineData("tripleit_a", false, TripleItOfferKind.Classic)]
    [InlineData("TRIPLEIT_B", false, TripleItOfferKind.X6)]
    [InlineData("TRIPLEIT_B", true, TripleItOfferKind.Classic)]
    public void A_remote_value_chooses_the_offer(string variant, bool wasX6Used, TripleItOfferKind kind)
    {
        var tracker = new TripleItX6SessionTracker();
        if (wasX6Used)
            tracker.MarkX6Used();

        var remote = new RemoteTexts { ["tripleItAb"] = variant };
        Assert.Equal(kind, new TripleItOfferKindSelector(new TripleItVariantResolver(remote), tracker).SelectOfferKind());
    }

    [Theory]
    [InlineData("TRIPLEIT_DEF", 3, 303, "classic 3 stop 202")]
    [InlineData("TRIPLEIT_A", 2.5, 253, "multi 2.5 stop 152")]
    [InlineData("TRIPLEIT_B", 6, 606, "x6 6 stop 505")]
    public void An_advert_multiplies_the_coins_of_a_run_once(string variant, double multiplier, double total, string report)
    {
        data.Write("remote-values.json", $$"""{ "tripleItAb": "{{variant}}" }""");
        List<string> reports = [];
        var screen = ShowOffer();
        BrenvicAPI.OnEventTrack += (name, values) =>
        {
            if (name == "tripleItRw")
                reports.Add(string.Join(' ', values.Values));
        };
        var button = Offer(screen);
        Game.RunUntil(() => Selected(screen).Multiplier == multiplier);

        Game.Tap(button);
        // Pressed again at once, and once more after the payment. Money and the list of reports
        // show that just one press counted.
        Game.Do(button.Click);
        Game.RunUntil(() => Money > Coins);
        Game.Do(button.Click);
        Game.RunUntil(() => screen.Result.Continue.IsInteractable);

        Assert.Equal((total, total), (Money, screen.Result.Total.Value));
        Assert.Equal([report], reports);
        Assert.False(button.Object.IsActive);
        // Sixfold coins are offered once.
        Assert.Equal(variant == "TRIPLEIT_A" ? TripleItOfferKind.MultiplierBar : TripleItOfferKind.Classic, Selected(ShowOffer()).Kind);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_advert_that_pays_nothing_leaves_the_player_all_choices(bool isMissing)
    {
        var screen = ShowOffer();
        var advert = TestAdverts.Hold();
        var button = Offer(screen);
        if (isMissing)
            TestAdverts.RunOut();

        Game.Do(button.Click);
        Game.RunFrames(20);
        // A held advert blocks Continue, while a missing one must give it back within 20 frames.
        Assert.Equal(isMissing, screen.Result.Continue.IsInteractable);
        advert.SetResult(false);
        Game.RunFrames(2);
        Assert.Equal((Coins, true), (Money, screen.Result.Continue.IsInteractable));
        // An advert that paid nothing can be tried again; without adverts the button stays off
        // until there are some.
        Assert.Equal(!isMissing, button.Interactable);

        TestAdverts.Pay();
        Game.RunFrames(2);
        Game.Do(button.Click);
        Assert.Equal(3 * Coins, Money);
    }

    [Fact]
    public void A_reward_that_comes_after_its_screen_pays_once_and_not_for_the_next_run()
    {
        var screen = ShowOffer();
        var advert = TestAdverts.Hold();
        Game.Do(Offer(screen).Click);
        // Pays a second run of 101 while the first advert is still held. Its reward then adds 202
        // for the first run, 404 in all, and the new screen keeps its total of 101.
        ShowOffer();
        advert.SetResult(true);
        Game.RunFrames(60);

        Assert.Equal((Coins + (3 * Coins), Coins), (Money, screen.Result.Total.Value));
        TestAdverts.Pay();
        Game.RunFrames(2);
        Game.Do(Offer(screen).Click);
        Assert.Equal(6 * Coins, Money);
    }

    [Fact]
    public void Whoever_closes_the_window_in_a_paid_advert_finds_the_coins_at_the_next_start()
    {
        var screen = ShowOffer();
        TestAdverts.Hold();
        Game.Do(Offer(screen).Click);
        Game.Do(() =>
        {
            // Rewarded is reported but Hidden isn't, as when the window is closed with the advert
            // still open. The reward has to survive in the folder until the next start.
            Game.Adverts.Report(AdvertMoment.Displayed);
            Game.Adverts.Report(AdvertMoment.Rewarded);
        });
        Game.Dispose();

        started = Start();

        Assert.Equal(3 * Coins, Money);
    }

    [Fact]
    public void While_coins_count_threefold_there_is_no_offer()
    {
        var screen = ShowOffer();
        var button = Offer(screen);
        var timer = screen.Result.TripleIt.Timer.Object;
        Game.Do(() => TestGame.Service<IAutoCoinX3Service>().Activate(TimeSpan.FromHours(1)));
        Game.RunFrames(1);
        Assert.Equal((false, true), (button.Object.IsActive, timer.IsActive));

        // Six minutes past the hour, so the boost has run out and button and timer change places.
        Game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromHours(1.1)));
        Game.RunFrames(1);
        Assert.Equal((true, false), (button.Object.IsActive, timer.IsActive));
    }

    [Theory]
    [InlineData("""{ "multipliesUselessCoins": false }""", false)]
    [InlineData("{}", true)]
    public void Coins_that_buy_nothing_any_more_are_worth_an_advert_to_a_quest_alone(string settings, bool isAlwaysOffered)
    {
        Game.ReadAnew("UISettings/RewardX3PresentationSettings", settings);
        var offer = Selected(ShowOffer()).Button.Object;
        var sales = TestGame.Service<UpgradeSales>();
        foreach (var upgrade in Enum.GetValues<ThreeButtonUpgradeType>())
        {
            // Holds before each upgrade type is sold out: one that can still be bought is enough
            // to keep the offer.
            Assert.True(offer.IsActive);
            while (!sales.IsComplete(upgrade))
                Game.Do(() => sales.Give(upgrade));

            Game.RunFrames(1);
        }

        Assert.Equal(isAlwaysOffered, offer.IsActive);
        var quest = TestGame.Service<SpinnerQuestManager>().Active[0];
        // A quest that counts these adverts brings the offer back even where useless coins aren't
        // multiplied. The with expression makes a changed copy, so it has to be assigned back.
        Game.Do(() => quest.Data = quest.Data with { ProgressType = ProgressType.x3Ads, TargetValue = 1 });
        Game.RunFrames(1);
        Assert.True(offer.IsActive);
    }

    [Fact]
    public void A_run_that_was_tripled_is_not_offered_again_when_the_time_is_up()
    {
        Game.Do(() => TestGame.Service<IAutoCoinX3Service>().Activate(TimeSpan.FromHours(1)));
        // Computed while the boost is active, so the granted coins are already tripled when the
        // time runs out before the screen opens.
        var run = TestGame.Service<IRunEndRewardCoordinator>().OnRunEnded(new RunResult { Distance = 900 });
        Game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromHours(1.1)));
        var screen = ShowResult(run);
        Game.RunUntil(() => screen.Result.Continue.IsInteractable);
        Game.RunFrames(200);

        Assert.True(screen.Result.Total.Value > run.RunRewardBase + run.AirBonusBase);
        Assert.All(screen.Result.TripleIt.Offers, static offer => Assert.False(offer.Button.Object.IsActive));
    }

    [Fact]
    public void A_reward_that_is_told_long_after_its_advert_is_seen_all_the_same()
    {
        var screen = ShowOffer();
        var button = Offer(screen);
        TestAdverts.Hold();
        Game.Do(button.Click);
        Game.Do(() =>
        {
            // Hidden comes without a reward, so the player is free to go on after a while. The
            // late reward must still pay and be counted up on the open screen.
            Game.Adverts.Report(AdvertMoment.Displayed);
            Game.Adverts.Report(AdvertMoment.Hidden);
        });
        Game.RunFrames(60);
        Assert.Equal((Coins, true), (Money, screen.Result.Continue.IsInteractable));

        Game.Do(() => Game.Adverts.Report(AdvertMoment.Rewarded));
        Game.RunUntil(() => Money > Coins);
        Game.RunUntil(() => screen.Result.Continue.IsInteractable);

        Assert.Equal((3 * Coins, 3 * Coins, false), (Money, screen.Result.Total.Value, button.Object.IsActive));
    }

    [Fact]
    public void A_run_without_coins_has_no_offer()
    {
        var screen = ShowResult(new RunResult());
        Game.RunUntil(() => screen.Result.Continue.IsInteractable);
        Game.RunFrames(5);

        Assert.All(screen.Result.TripleIt.Offers, static offer => Assert.False(offer.Button.Object.IsActive));
    }

    [Fact]
    public void Keys_lead_on_first_and_to_the_advert_by_choice()
    {
        var screen = ShowOffer();

        Game.Press(Key.Tab);
        // The first Tab lands on Continue and not on the offer, so Enter pressed in haste starts
        // no advert. Going up to it is a choice.
        Assert.Same(screen.Result.Continue.Button, Game.World.Get<UserInterface>().Focus.Current);
        Game.Press(Key.Up);
        Assert.Same(Offer(screen), Game.World.Get<UserInterface>().Focus.Current);
        Game.Press(Key.Enter);

        Assert.Equal(3 * Coins, Money);
    }

    [Fact]
    public void Enter_leads_on_at_once_also_after_the_mouse()
    {
        ShowOffer();
        Game.Press(Key.Enter);
        Game.RunUntil(static () => GameEvents.CurrentScreen == ScreenType.Idle);

        Assert.Equal(Coins, Money);
    }

    [Fact]
    public void Other_multipliers_show_at_the_next_result()
    {
        data.Write("remote-values.json", """{ "tripleItAb": "TRIPLEIT_A" }""");
        var screen = ShowOffer();
        Game.ReadAnew("UISettings/RewardX3PresentationSettings", """{ "bar": { "segments": [2, 3, 4, 5, 4, 3, 2], "sweepDuration": 2 } }""");
        Game.RunFrames(150);
        // The bar on show keeps its old fields, whose highest is 3, though the new ones reach 5.
        Assert.InRange(Selected(screen).Multiplier, 2, 3);

        screen = ShowOffer();
        Game.RunUntil(() => Selected(screen).Multiplier == 5);
        Game.Tap(Offer(screen));
        Game.RunUntil(() => screen.Result.Continue.IsInteractable);

        Assert.Equal(Coins + (5 * Coins), Money);
    }

    [Fact]
    public void The_pointer_stops_where_it_is_when_the_finger_comes_down()
    {
        data.Write("remote-values.json", """{ "tripleItAb": "TRIPLEIT_A" }""");
        var screen = ShowOffer();
        var bar = screen.Object.GetAllInChildren<TripleItMultiplierBarView>().Single();
        Game.RunUntil(() => bar.CurrentMultiplier == 3);
        var place = Game.World.Get<UserInterface>().Space.ToPixels(Offer(screen).Rect.WorldCenter);
        var input = Game.World.Get<PlayerInput>();

        // A finger that slides away presses nothing.
        Game.Drag(place, new Vector2(0, 400), frames: 90);
        // After 90 frames under the finger the pointer is still at 3, and letting go elsewhere
        // frees it without an advert.
        Assert.Equal((3, false, Coins), (bar.CurrentMultiplier, bar.IsFrozen, Money));
        // The same hold, but released on the button: the payment comes more than 20 and at most 40
        // frames after the release.
        input.Send(InputEvent.Press(place));
        Game.RunFrames(90);
        input.Send(InputEvent.Release());
        Game.RunFrames(20);
        Assert.Equal(Coins, Money);
        Game.RunFrames(20);

        Assert.Equal(3 * Coins, Money);
    }

    /// <summary>
    /// Throws unless exactly one offer is active, so tests that expect none ask Offers directly.
    /// </summary>
    private static ITripleItOffer Selected(StopedScreenController screen) =>
        screen.Result.TripleIt.Offers.Single(static offer => offer.Button.Object.IsActive);

    private static Button Offer(StopedScreenController screen) => Selected(screen).Button.Button;

    private TestScreens Start()
    {
        var game = new TestScreens(data);
        game.RunUntil(() => Stopwatch.IsInitialized && BrenvicAPI.IsInitialized);
        return game;
    }

    /// <summary>The result of a run that has earned some coins, once all of it has been seen.</summary>
    private StopedScreenController ShowOffer()
    {
        // 90 + 11 = 101, the value of Coins. Base and granted are equal, so no boost raises the
        // total by itself.
        var screen = ShowResult(new RunResult { Distance = 90, RunRewardBase = 90, RunRewardGranted = 90, AirBonusBase = 11, AirBonusGranted = 11 });
        // Adverts pay from here on, so a test that wants another outcome calls Hold or RunOut
        // afterwards.
        TestAdverts.Pay();
        Game.RunUntil(() => screen.Result.Continue.IsInteractable);
        Game.RunFrames(30);
        return screen;
    }

    private StopedScreenController ShowResult(RunResult run)
    {
        Game.Do(() => TestGame.Service<IRunEndRewardCoordinator>().CreditRewards(run));
        LastRunResult.Current = run;
        return Game.Open<StopedScreenController>(ScreenType.StopedScreen);
    }
}
