/*
 * Opens the energy popups and the idle display in a running game and checks what they sell, show
 * and close. The constructor leaves the player with counted energy at zero, and each test then
 * adds the diamonds, segments or adverts it needs. Changes to the game go through game.Do, and
 * frames are run afterwards so that the screens can follow. The energy manager holds the true
 * count; meter and pill may lag behind it on purpose, which several tests rely on.
 */
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Services;
using Game.UI;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using SpinnerEnergySystem;
using SpinnerEnergySystem.Configs;
using UI.Animation.Currency;
using UI.Screens;

namespace Game.Tests.Energy;

public sealed class EnergyScreensTests : IDisposable
{
    private readonly TestScreens game = new();
    private readonly SpinnerEnergyManager energy;
    /// <summary>
    /// Initializers run from top to bottom, so this must stay below the field that starts the game,
    /// which supplies the service.
    /// </summary>
    private readonly Currency diamonds = TestGame.Service<CurrencyWallet>().Diamonds;

    public EnergyScreensTests()
    {
        // Set before the energy is cleared, because at level 1 launches are free and the meter
        // shows no count.
        Reached.Value = 3;
        energy = TestGame.Service<SpinnerEnergyManager>();
        game.RunFrames(70);
        game.Do(energy.ResetToZero);
    }

    private static GenericParameter<int> Reached => ManagerInstaller.MainContainer!.Parameter<int>("ReachedMaxLevelID");

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_pack_costs_its_price_once_and_its_energy_is_counted_as_it_lands()
    {
        game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);
        var packs = game.World.FindAll<PackSeller>();
        var (price, each) = (packs[0].Reward.Price, (int)packs[0].Reward.GetQuantity());
        // Enough for the first pack with one diamond over, so the second pack stays out of reach.
        game.Do(() => diamonds.Add(price + 1));
        Assert.Equal([true, false], packs.Select(pack => pack.Row.Button.Interactable));

        Click(packs[0].Row.Button, packs[0].Row.Button, packs[1].Row.Button);
        // The segments belong to the player at once, while the meter still reads 0 until they land
        // on it. The later clicks bought nothing, as the last diamond is still there.
        Assert.Equal((each, 1, "0/60"), (energy.CurrentSegments, diamonds.Balance, MeterText()));
        Assert.DoesNotContain(packs, pack => pack.Row.Button.Interactable);

        game.RunFrames(120);
        Assert.Equal($"{each}/60", MeterText());
        // Bought energy may exceed the maximum. With 72 the meter stops its count at 60 and shows
        // the other 12 separately.
        game.Do(() => energy.GrantPurchasedSegments(72 - energy.CurrentSegments));
        game.RunFrames(1);
        Assert.Equal("60/60+12", MeterText());
    }

    [Fact]
    public void A_double_click_buys_one_pack_and_another_click_one_more()
    {
        game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);
        var pack = game.World.FindAll<PackSeller>()[0];
        var (button, price, each) = (pack.Row.Button, pack.Reward.Price, (int)pack.Reward.GetQuantity());
        // There is money for two packs, so it is the quick repetition that stops the second click
        // and not the balance. After 40 frames a click counts again.
        game.Do(() => diamonds.Add((2 * price) + 1));

        Click(button, button);
        Assert.Equal((each, price + 1), (energy.CurrentSegments, diamonds.Balance));

        game.RunFrames(40);
        Click(button);
        Assert.Equal((2 * each, 1), (energy.CurrentSegments, diamonds.Balance));
    }

    [Fact]
    public void A_tap_beside_the_panel_closes_the_popup_but_none_on_it()
    {
        var screen = game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);
        game.RunFrames(60);
        // Tap goes through a position on the screen, unlike Button.Click, so this checks what lies
        // under the finger.
        game.Tap(game.World.FindFirst<EnergyMeter>()!);
        Assert.Equal(ScreenType.EnergyScreen, GameEvents.CurrentPopup);

        game.RunFrames(60);
        // Keeps the panel's horizontal centre and moves only the height, to a point outside the
        // panel.
        game.Tap(game.World.Get<UserInterface>().Space.ToPixels(screen.Panel.WorldCenter with { Y = 60 }));
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);
    }

    [Fact]
    public void Nothing_is_sold_to_a_player_who_lacks_one_diamond()
    {
        game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);
        var pack = game.World.FindAll<PackSeller>()[0];

        game.Do(() => diamonds.Add(pack.Reward.Price - 1));

        // Asks the sale itself, past the button, so the refusal does not depend on the button
        // being disabled.
        Assert.False(TestGame.Service<RewardSales>().TryBuy(pack.Reward, "energyPopup"));
        Assert.Equal((0, pack.Reward.Price - 1), (energy.CurrentSegments, diamonds.Balance));
    }

    [Fact]
    public void Free_launches_show_the_endless_sign()
    {
        // Undoes the constructor's level: with only level 1 reached, a sign replaces both the
        // count and the extra.
        Reached.Value = 1;
        game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);

        Assert.Equal("", MeterText());
        Assert.Contains(game.World.FindAll<Image>(), image => image.Object.Name == "endless");
    }

    [Fact]
    public void The_daily_pack_waits_for_adverts_and_can_be_had_three_times_a_day()
    {
        var screen = game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);
        var row = screen.ForAdverts[0];
        // No advert source has been set up yet, so the row is hidden; it appears when the screen
        // is opened again with one.
        Assert.False(row.Object.IsActive);

        TestAdverts.CloseEarly();
        game.Open<SpinnerEnergyScreenController>(ScreenType.EnergyScreen);
        Assert.Equal("3 left today", row.Price!.Text);
        Click(row.Button);
        // An advert closed early gives nothing and does not use up one of the three turns.
        Assert.Equal((0, "3 left today"), (energy.CurrentSegments, row.Price.Text));

        TestAdverts.Pay();
        // Unlike the packs for diamonds, two clicks count twice here: 2 × 5 = 10 segments, and one
        // turn is left.
        Click(row.Button, row.Button);
        Assert.Equal((10, "1 left today"), (energy.CurrentSegments, row.Price.Text));
        TestAdverts.RunOut();
        game.RunFrames(1);
        Assert.Same(Price.NoAdvertYet, row.Price);

        TestAdverts.Pay();
        game.RunFrames(1);
        // Only the first click finds a turn, so 10 + 5 = 15, and a clock takes the place of the
        // count.
        Click(row.Button, row.Button);
        Assert.Equal((15, "clock"), (energy.CurrentSegments, row.Price.Icon));

        // A day later all three turns are back, without opening the screen again.
        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
        game.RunFrames(1);
        Assert.Equal("3 left today", row.Price.Text);
    }

    /// <summary>
    /// The advert is worth 1 segment in one popup and 2 in the other: 0 + 1 = 1 and 2 + 2 = 4.
    /// </summary>
    [Theory]
    [InlineData(ScreenType.OutOfEnergyScreen, 0, 1)]
    [InlineData(ScreenType.EnergyEmergencyBoostOffer, 2, 4)]
    public void An_offer_closes_when_it_has_helped(ScreenType popup, int left, int withAdvert)
    {
        game.Do(() => energy.GrantPurchasedSegments(left));
        var offer = game.Open<EnergyOfferController>(popup);
        Assert.Equal((false, false), (offer.Buttons.Advert.Button.Interactable, offer.Buttons.Refill.Interactable));

        // The advert stays open until the test sets its result, which makes the state in between
        // visible: the button is off while it runs.
        var advert = TestAdverts.Hold();
        game.RunFrames(1);
        Click(offer.Buttons.Advert.Button);
        Assert.False(offer.Buttons.Advert.Button.Interactable);
        game.Do(() => advert.SetResult(true));
        game.RunFrames(2);
        Assert.Equal((withAdvert, ScreenType.None), (energy.CurrentSegments, GameEvents.CurrentPopup));

        // Exactly one refill can be paid. It fills up to 60 and closes the popup, so the second
        // click finds nothing to buy.
        game.Do(() => diamonds.Add(TestGame.Service<SpinnerEnergySystemConfig>().RefillPrice));
        game.Open<EnergyOfferController>(popup);
        Click(offer.Buttons.Refill, offer.Buttons.Refill);
        Assert.Equal((60, 0, ScreenType.None), (energy.CurrentSegments, diamonds.Balance, GameEvents.CurrentPopup));
    }

    [Fact]
    public void Nobody_is_told_to_be_out_of_energy_who_lacks_none()
    {
        game.Do(energy.RefillToFull);
        // This popup closes by itself when energy is there, but the emergency offer below stays
        // open even at a full count.
        game.Open<EnergyOfferController>(ScreenType.OutOfEnergyScreen);
        game.RunFrames(2);
        Assert.Equal(ScreenType.None, GameEvents.CurrentPopup);

        game.Open<EnergyOfferController>(ScreenType.EnergyEmergencyBoostOffer);
        game.RunFrames(2);
        Assert.Equal(ScreenType.EnergyEmergencyBoostOffer, GameEvents.CurrentPopup);
    }

    [Fact]
    public void A_held_count_changes_when_it_is_free_again_or_as_energy_lands()
    {
        var pill = game.Open<IdleScreenEnergyHud>(ScreenType.Idle).Pill.Pill;
        game.RunFrames(1);
        game.Do(() => GameEvents.SetEnergyDisplayHeld(true));
        game.Do(() => energy.GrantPurchasedSegments(3));
        game.RunFrames(1);
        // The player already has 3, but the held display keeps the old 0 until it is released.
        Assert.Equal("0", pill.Amount.Text);

        game.Do(() => GameEvents.SetEnergyDisplayHeld(false));
        game.RunFrames(1);
        Assert.Equal("3", pill.Amount.Text);

        game.Do(() => GameEvents.SetEnergyDisplayHeld(true));
        game.Do(() => energy.GrantPurchasedSegments(4));
        var incoming = TestGame.Service<IncomingRewards>().Announce(RewardType.Energy, 4);
        // The manager has 3 + 4 = 7 and one segment is still on its way, so the pill shows 7 - 1 =
        // 6 although it is held.
        incoming.Land(left: 1);
        game.RunFrames(1);
        Assert.Equal("6", pill.Amount.Text);
    }

    [Fact]
    public void New_rules_show_at_once_and_leave_players_what_they_have()
    {
        game.Do(() => energy.GrantPurchasedSegments(8));
        game.Open<EnergyOfferController>(ScreenType.EnergyEmergencyBoostOffer);
        // Read while the offer is open, so its labels have to change as well. The 8 segments stay,
        // the maximum drops to 20, and a regeneration time of one minute keeps the wait within 60
        // seconds.
        game.ReadAnew("EnergySystem/SpinnerEnergySystemConfig", """
            { "maxSegments": 20, "perSegmentDurationInMinutes": 4, "regenDurationInMinutes": 1, "refillPrice": 7, "emergencyBoostSegments": 5 }
            """);
        game.RunFrames(70);

        Assert.Equal((8, 20), (energy.CurrentSegments, energy.MaxSegments));
        Assert.InRange(energy.TimeToNext!.Value.TotalSeconds, 1, 60);
        var offer = game.World.FindFirst<EnergyOfferController>()!;
        var texts = offer.Buttons.Object.GetAllInChildren<Label>().Select(static label => label.Text);
        // Labels without a digit are plain wording; what remains is the advert's gain and the
        // refill price.
        Assert.Equal(["+5", "7"], texts.Where(static text => text.Any(char.IsDigit)));
    }

    [Fact]
    public void Whoever_waits_in_front_of_an_offer_sees_it_close()
    {
        game.Open<EnergyOfferController>(ScreenType.OutOfEnergyScreen);
        // Stops 20 seconds short of the next segment, which leaves room for the time that the
        // frames take. The second shift covers the rest, and the regenerated segment closes the
        // popup.
        var almost = energy.TimeToNext!.Value - TimeSpan.FromSeconds(20);
        game.Do(() => DebugTimeShift.ShiftTime(almost));
        game.RunFrames(70);
        Assert.Equal(ScreenType.OutOfEnergyScreen, GameEvents.CurrentPopup);

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromSeconds(20)));
        game.RunFrames(70);
        Assert.Equal((1, ScreenType.None), (energy.CurrentSegments, GameEvents.CurrentPopup));
    }

    [Fact]
    public void The_idle_screen_shows_what_is_left_and_shakes_when_a_pull_finds_none()
    {
        var pill = game.Open<IdleScreenEnergyHud>(ScreenType.Idle).Pill.Pill;
        game.RunFrames(30);
        // Taken after 30 frames, when the pill has settled, because the end of the test expects
        // exactly this position again.
        var rest = pill.Transform.LocalPosition;
        Assert.Equal("0", pill.Amount.Text);

        game.Do(energy.ShowEnergyScreenIfEmpty);
        // Three frames are early enough to catch the pill in the middle of its shake.
        game.RunFrames(3);
        Assert.NotEqual(rest, pill.Transform.LocalPosition);

        game.Do(() => energy.GrantPurchasedSegments(3));
        game.RunFrames(30);
        Assert.Equal(("3", rest), (pill.Amount.Text, pill.Transform.LocalPosition));
    }

    [Fact]
    public void The_offer_after_a_pull_without_energy_waits_for_other_popups()
    {
        game.Open<UIScreen>(ScreenType.Idle);
        game.Open<UIScreen>(ScreenType.Settings);
        // The request is kept and not dropped: 60 frames later Settings is still in front, and
        // closing it lets the energy screen follow.
        game.Do(energy.ShowEnergyScreenIfEmpty);
        game.RunFrames(60);
        Assert.Equal(ScreenType.Settings, GameEvents.CurrentPopup);

        game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Settings));
        game.RunFrames(5);
        Assert.Equal(ScreenType.EnergyScreen, GameEvents.CurrentPopup);
    }

    /// <summary>
    /// Two frames run after each click, so passing the same button twice is a quick double click
    /// and not two clicks in one frame.
    /// </summary>
    private void Click(params Button[] buttons)
    {
        foreach (var button in buttons)
        {
            game.Do(button.Click);
            game.RunFrames(2);
        }
    }

    /// <summary>
    /// Joins the count and the extra, so 60/60 and +12 read as 60/60+12. Other labels on the meter
    /// are left out.
    /// </summary>
    private string MeterText() => string.Concat(game.World.FindFirst<EnergyMeter>()!.Object.GetAllInChildren<Label>()
        .Where(label => label.Object.Name is "Count" or "Extra").Select(label => label.Text));
}
