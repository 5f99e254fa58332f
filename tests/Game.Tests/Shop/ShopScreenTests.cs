/*
 * Plays through the shop on a TestScreens game: free gifts, adverts, boosts, purchases with
 * diamonds, and scrolling. The constructor brings each test to the idle screen at level 3 with no
 * energy; Open then shows the shop, Cards finds cards by their first reward, and Click presses one
 * and lets frames pass. TestAdverts decides how adverts end and has to be told before the click
 * that asks for one. Note that RewardType.Gold is what fills the diamonds balance, while
 * RewardType.Money stands for coins.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Levels;
using Game.Services;
using IAP.Shop;
using Kestrun.Whirlix;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Sdk;
using SpinnerEnergySystem;
using UI.Animation.Currency;
using UI.Screens;

namespace Game.Tests.Shop;

public sealed class ShopScreenTests : IDisposable
{
    private readonly TestScreens game = new();
    private readonly Currency diamonds = TestGame.Service<CurrencyWallet>().Diamonds;
    private readonly SpinnerEnergyManager energy = TestGame.Service<SpinnerEnergyManager>();

    public ShopScreenTests()
    {
        // Level 3 is high enough for the energy section to show. Energy is emptied afterwards, so
        // that a test can read what a reward added straight from the total.
        Reach(level: 3);
        game.RunFrames(70);
        game.Do(energy.ResetToZero);
        game.Open<UIScreen>(ScreenType.Idle);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Diamonds_are_free_once_a_day_then_for_three_adverts_and_back_on_the_next_day()
    {
        TestAdverts.Pay();
        Open();
        var gift = Card(RewardType.Gold);
        var each = gift.Reward.GetQuantity();
        Assert.Equal("FREE", gift.Price!.Text);

        // A double click wants no advert.
        Click(gift, times: 2);
        // Adverts would pay here, yet the balance holds one gift only: the second click of the
        // pair came too soon to count.
        Assert.Equal((each, "3 left today"), (diamonds.Balance, gift.Price.Text));

        TestAdverts.CloseEarly();
        game.RunFrames(60);
        Click(gift);
        // An advert closed early gives nothing and uses up none of the three.
        Assert.Equal((each, "3 left today"), (diamonds.Balance, gift.Price.Text));

        TestAdverts.Pay();
        Click(gift, times: 5);
        // One free gift and three adverts make 4 times the quantity; the last two of the five
        // clicks find the button off.
        Assert.Equal((4 * each, "clock", false), (diamonds.Balance, gift.Price.Icon, gift.Button.Interactable));

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
        game.RunFrames(1);
        Assert.Equal("FREE", gift.Price.Text);
    }

    [Fact]
    public void Any_boost_that_players_can_have_may_be_sold()
    {
        // The error has to be announced before the settings are read. Of the three x2Timer items
        // two get a card, and the x5Timer item gets none.
        game.Errors.Expect("The shop leaves out");
        game.ReadAnew("TimedBoosts", """
            { "activeBoosts": [{ "type": "generatorBoost" }, { "type": "clubBoost" }, { "type": "foreverX2", "infinite": true }] }
            """);
        game.ReadAnew("Shop", """
            { "sections": [{ "items": [
              { "reward": { "price": 4, "rewards": [{ "rewardType": "x2Timer", "boostType": "generatorBoost", "quantity": 9 }] } },
              { "reward": { "price": 4, "rewards": [{ "rewardType": "x2Timer", "boostType": "foreverX2", "quantity": 9 }] } },
              { "reward": { "price": 0.1, "rewards": [{ "rewardType": "x2Timer", "boostType": "clubBoost", "quantity": 9 }] } },
              { "reward": { "price": 4, "rewards": [{ "rewardType": "x5Timer", "quantity": 9 }] } }] }] }
            """);
        game.Do(static () => ManagerInstaller.MainContainer!.Parameter<int>("SlingUpgradeLevel").Value = 10);
        diamonds.Add(4);
        Open();
        var card = Cards(RewardType.X2Timer)[0];
        // One boost never ends, and the other multiplies by 1 for ever.
        Assert.Equal([true, false], Cards(RewardType.X2Timer).Select(static each => each.Button.Interactable));
        Assert.Empty(Cards(RewardType.X5Timer));
        Assert.Contains("x4", TextsOf(card));

        Click(card);
        var popup = game.World.FindFirst<PurchaseConfirmScreen>()!;
        // The quantity of 9 in the settings counts minutes for a boost.
        Assert.Equal("x4 coins from every run, for 9min\nBoosts multiply each other!", popup.Effect.Text);
        game.Do(popup.Purchase.Click);
        game.RunFrames(30);
        // With the one that never ends.
        Assert.Equal(4 * 2, TestGame.Service<BoostManager>().TotalMutiplier);
        Assert.Contains("x4", TextsOf(game.World.FindFirst<ArrivingReward>()!));
        Assert.Contains("9min", TextsOf(card));

        static IEnumerable<string> TextsOf(Component part) => part.Object.GetAllInChildren<Label>().Select(static label => label.Text);
    }

    [Fact]
    public void A_shop_where_something_was_taken_stands_without_making_garbage()
    {
        Open();
        Click(Card(RewardType.Gold));
        // Waits until the movement that the gift set off is over, because the one frame measured
        // below must be a quiet one.
        game.RunFrames(200);

        Assert.Equal(0, Garbage.Of(() => game.RunFrames(1)));
    }

    /// <summary>
    /// With false the reward is reported while the advert is still up; with true the advert is
    /// hidden first and the reward comes only with its result.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Diamonds_of_an_advert_are_seen_to_come_when_it_is_gone(bool isLate)
    {
        Open();
        var gift = Card(RewardType.Gold);
        var each = gift.Reward.GetQuantity();
        // Takes the free gift, so that the next click has to ask for an advert.
        Click(gift);
        game.RunFrames(120);
        var counter = game.World.FindAll<CurrencyCounter>()
            .Single(static counter => counter is { Currency: RewardType.Gold, ScreenType: ScreenType.Shop });
        var advert = TestAdverts.Hold();
        game.RunFrames(1);
        Click(gift);
        // Report looks at the advert at the head of the queue and throws if there is none, so the
        // click must come first.
        var network = (TestAdverts)game.World.Get<IMediation>();
        network.Report(AdvertMoment.Displayed);
        network.Report(isLate ? AdvertMoment.Hidden : AdvertMoment.Rewarded);
        game.RunFrames(60);
        // A reward reported in time is in the balance at once, but the counter keeps the old
        // amount as long as the advert is held.
        Assert.Equal((isLate ? each : 2 * each, $"{each}"), (diamonds.Balance, counter.Pill.Amount.Text));

        // This completes the held story with all the moments of a paid advert, Rewarded included.
        // In the case that is not late the reward is thus reported a second time, and the balance
        // must still be 2 * each.
        game.Do(() => advert.SetResult(true));
        Assert.Equal((2 * each, $"{each}"), (diamonds.Balance, counter.Pill.Amount.Text));
        game.RunFrames(120);
        Assert.Equal($"{2 * each}", counter.Pill.Amount.Text);
    }

    [Fact]
    public void Energy_for_an_advert_is_counted_together_with_that_of_the_energy_popup()
    {
        TestAdverts.Pay();
        Open();
        Click(Card(RewardType.Energy));

        var row = game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen).ForAdverts[0];
        // Energy began at 0, so the 5 segments come from this one advert, and the popup's own row
        // has one advert fewer to offer.
        Assert.Equal((5, "2 left today"), (energy.CurrentSegments, row.Price!.Text));
    }

    [Fact]
    public void Energy_is_for_sale_as_soon_as_launches_cost_some()
    {
        // Undoes the constructor's level 3 before the shop opens.
        Reach(level: 1);
        var energySection = Open().Sections.Single(section => section.SellsOnlyEnergy);
        Assert.False(energySection.Object.IsActive);

        Reach(level: 3);
        // The open shop must follow the new level by itself, without being opened again.
        game.RunFrames(1);
        Assert.True(energySection.Object.IsActive);
    }

    [Fact]
    public void What_costs_diamonds_is_bought_in_a_popup_and_the_list_stays_where_it_was()
    {
        var shop = Open(ShopSectionType.Soft);
        game.RunFrames(60);
        var place = shop.List.NormalizedPosition.Y;
        // A position of 1 is the top of the list, so anything less shows that the shop opened
        // further down.
        Assert.True(place < 1);
        var coins = Card(RewardType.Money);
        Assert.False(coins.Button.Interactable);

        var price = coins.Reward.Price;
        // Adds exactly the price, so that the purchase leaves 0 and the button goes off again.
        game.Do(() => diamonds.Add(price));
        game.RunFrames(1);
        Click(coins);
        var popup = game.World.FindFirst<PurchaseConfirmScreen>()!;
        // The click on the card only opens the popup; nothing is paid before Purchase is clicked.
        Assert.Equal((price, ScreenType.PurchaseConfirm), (diamonds.Balance, GameEvents.CurrentPopup));

        game.Do(popup.Purchase.Click);
        game.RunFrames(1);
        Assert.Equal((0, ScreenType.None, ScreenType.Shop), (diamonds.Balance, GameEvents.CurrentPopup, GameEvents.CurrentScreen));
        Assert.Equal((place, false), (shop.List.NormalizedPosition.Y, coins.Button.Interactable));
    }

    [Fact]
    public void A_boost_is_sold_unless_it_would_cut_a_longer_one_short_or_add_hardly_any_time()
    {
        game.Do(() => diamonds.Add(1000));
        Open();
        // With the shipped settings even 24 hours left stop neither of the two boosts from being
        // sold.
        Assert.Equal([true, true], CanBuy(hoursLeft: 24));

        game.ReadAnew("GameSettings/GameSettings", """{ "boostTimesAddUp": false }""");
        Assert.Equal([true, true], CanBuy(hoursLeft: 1));
        // The two cards have different limits: with 3 hours left the first is refused and the
        // second still sold, and with 24 both are refused.
        Assert.Equal([false, true], CanBuy(hoursLeft: 3));
        Assert.Equal([false, false], CanBuy(hoursLeft: 24));

        IEnumerable<bool> CanBuy(double hoursLeft)
        {
            // Sets the time left anew on each call; the single frame lets the open cards take it
            // in.
            game.Do(() => TestGame.Service<IAutoCoinX3Service>().Activate(TimeSpan.FromHours(hoursLeft)));
            game.RunFrames(1);
            return Cards(RewardType.AutoCoinX3).Select(static card => card.Button.Interactable);
        }
    }

    [Fact]
    public void Coins_are_for_sale_until_there_is_nothing_left_to_buy_for_them()
    {
        game.Do(() => diamonds.Add(1000));
        Open();
        Assert.True(Card(RewardType.Money).Button.Interactable);

        game.Press(Key.Escape);
        var levels = TestGame.Service<UpgradeLevels>();
        game.Do(() =>
        {
            // Every channel has to be at its highest level, as one open upgrade would still give
            // coins a use.
            foreach (var channel in Enum.GetValues<WhirlixUpgradeChannel>())
                levels[channel] = TestGame.Service<UpgradeSales>().MaxLevel;
        });
        Open();
        // There are diamonds enough, so it is the lack of upgrades that turns the button off.
        Assert.Equal(("MAX", false), (Card(RewardType.Money).Price!.Text, Card(RewardType.Money).Button.Interactable));
    }

    [Fact]
    public void Escape_leads_back_and_the_next_visit_begins_at_the_top()
    {
        Open(ShopSectionType.Soft);
        game.RunFrames(30);
        game.Press(Key.Escape);
        Assert.Equal(ScreenType.Idle, GameEvents.CurrentScreen);

        // The first visit began at the Soft section; this one names no section and must not
        // inherit the old place.
        Assert.Equal(1, Open().List.NormalizedPosition.Y, 3);
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.97f)]
    public void The_wheel_turns_the_list_also_above_its_head(float height)
    {
        var list = Open().List;
        game.RunFrames(60);
        var input = game.World.Get<PlayerInput>();
        // The pointer is moved first, because the wheel acts on what lies under it. The height is
        // a share of the screen: 0.5 is its middle, 0.97 close to the edge.
        input.Send(InputEvent.Move(new Vector2(0.25f, height) * game.World.Get<Screen>().Size));
        input.Send(InputEvent.Wheel(-Vector2.UnitY));
        game.RunFrames(30);

        // The list starts at 1, so it must have moved by at least a tenth of its range.
        Assert.InRange(list.NormalizedPosition.Y, 0, 0.9f);
    }

    private static void Reach(int level) => ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID").Value = level;

    private ShopScreen Open(ShopSectionType section = ShopSectionType.None)
    {
        // Must be set before the screen opens, which is when the shop picks its place; None leaves
        // it at the top.
        GameEvents.ShopSectionToShow = section;
        return game.Open<ShopScreen>(ScreenType.Shop);
    }

    /// <summary>
    /// Throws if the shop has no such card, so a missing card fails the test here.
    /// </summary>
    private ShopCard Card(RewardType reward) => Cards(reward)[0];

    /// <summary>
    /// Looks at the first reward only; a card that gives this reward in second place is not found.
    /// </summary>
    private List<ShopCard> Cards(RewardType reward) => game.World.FindAll<ShopCard>().FindAll(card => card.Reward.FirstRewardType == reward);

    private void Click(ShopCard card, int times = 1)
    {
        for (var i = 0; i < times; i++)
        {
            game.Do(card.Button.Click);
            // Lets the shop deal with one click before the next one comes.
            game.RunFrames(2);
        }
    }
}
