using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.UI;
using Game.Upgrades;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using Sdk;
using UI.Screens;

namespace Game.Tests.Upgrades;

/// <summary>A player with the whirlix at level 9, who lacks the coins for its next part.</summary>
public sealed class FreeUpgradeTests : IDisposable
{
    private const ThreeButtonUpgradeType Spinner = ThreeButtonUpgradeType.SPINNER;

    private readonly TestFolder data = new();
    private TestScreens game = null!;

    private static UpgradeSales Sales => TestGame.Service<UpgradeSales>();

    private SpinnerUpgradeButton Card => game.World.FindAll<SpinnerUpgradeButton>().Single(static card => card.Type == Spinner);

    private RewardedFreeUpgradeButtonView Corner => ViewOf<RewardedFreeUpgradeButtonView>();

    private RewardedUpgradeInstantButtonView Full => ViewOf<RewardedUpgradeInstantButtonView>();

    public void Dispose()
    {
        game?.Dispose();
        data.Dispose();
    }

    [Theory]
    [InlineData(4, 10, false, false)]
    [InlineData(8, 10, false, false)]
    [InlineData(9, 10, false, true)]
    [InlineData(9, 10, true, false)]
    [InlineData(9, 9, false, false)]
    [InlineData(10, 50, false, false)]
    [InlineData(14, 50, false, true)]
    [InlineData(39, 50, false, true)]
    [InlineData(44, 50, false, false)]
    public void Only_the_levels_before_a_new_part_are_offered_to_those_who_cannot_pay(int level, int maxLevel, bool canPay, bool isOffered) =>
        Assert.Equal(isOffered, RewardedFreeUpgradeRule.IsEligibleLevel(level, maxLevel, canPay));

    [Theory]
    [InlineData("", false, false)]
    [InlineData("RWUPGRADE_DEF", false, false)]
    [InlineData("rwupgrade_a", false, false)]
    [InlineData("RWUPGRADE_A", true, false)]
    [InlineData("RWUPGRADE_B", false, true)]
    public void Each_variant_shows_its_own_button_and_covers_at_most_the_coins_and_only_while_there_is_an_advert(
        string variant, bool isCorner, bool isFull)
    {
        Open(variant);
        Assert.Equal((isCorner, false, true), (Corner.IsVisible, Full.IsVisible, Card.Card.Price.Object.IsActive));
        Assert.False(Corner.Object.GetInChildren<QLButton>(includeInactive: true)!.IsUsable);

        TestAdverts.Pay();
        game.RunFrames(2);
        Assert.Equal((isCorner, isFull, !isFull), (Corner.IsVisible, Full.IsVisible, Card.Card.Price.Object.IsActive));
        Assert.True(Card.Card.DiamondButton.Object.IsActive);

        game.Do(() => GameEvents.AddMoney!(1e6));
        game.RunFrames(2);
        Assert.Equal((false, false, true), (Corner.IsVisible, Full.IsVisible, Card.Card.Price.Object.IsActive));
    }

    [Fact]
    public void The_offer_outlasts_the_loading_of_an_advert_but_not_a_lack_of_them()
    {
        Open("RWUPGRADE_B");
        TestAdverts.Pay();
        game.RunFrames(2);
        var button = Full.Object.Require<QLButton>();
        Assert.True(button.IsUsable);

        TestAdverts.RunOut();
        game.RunFrames(60);
        Assert.Equal((true, false), (Full.IsVisible, button.IsUsable));

        game.RunFrames(600);
        Assert.Equal((false, true), (Full.IsVisible, Card.Card.Price.Object.IsActive));
    }

    [Theory]
    [InlineData("RWUPGRADE_A")]
    [InlineData("RWUPGRADE_B")]
    public void Quick_taps_start_one_advert_and_only_its_end_gives_the_level(string variant)
    {
        Open(variant);
        var advert = TestAdverts.Hold();
        game.RunFrames(30);
        TapTwice();
        Assert.False(Corner.IsVisible || Full.IsVisible);
        game.Do(() => advert.SetResult(false));
        game.RunFrames(30);
        Assert.Equal(9, Sales.LevelOf(Spinner));

        TestAdverts.Pay();
        game.RunFrames(30);
        TapTwice();
        game.RunFrames(30);
        Assert.Equal((10, 5, 0, false), (Sales.LevelOf(Spinner), GameEvents.GetMoney!(), GameEvents.GetGold!(), Corner.IsVisible || Full.IsVisible));

        game.Dispose();
        Assert.Contains("\"CarUpgradeLevel11\": \"10\"", data.Read("preferences.json"));
        var reports = File.ReadAllLines(data.PathOf("analytics.jsonl")).Where(static line => line.Contains("\"btn3UpgRw\""));
        Assert.Contains("\"btn3Name\":\"spinner\",\"btn3NewLvl\":\"10\"", Assert.Single(reports));
    }

    [Fact]
    public void Whoever_earns_a_level_during_the_scene_of_another_has_it_at_once()
    {
        Open("RWUPGRADE_A");
        var advert = TestAdverts.Hold();
        game.RunFrames(30);
        TapTwice();
        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(true));
        game.Do(() => advert.SetResult(true));
        game.RunFrames(2);

        Assert.Equal(10, Sales.LevelOf(Spinner));
    }

    [Fact]
    public void Whoever_closes_the_window_before_the_end_of_an_advert_keeps_the_level_that_it_has_paid()
    {
        Open("RWUPGRADE_A");
        TestAdverts.Hold();
        game.RunFrames(30);
        TapTwice();
        game.Adverts.Report(AdvertMoment.Rewarded);
        game.Dispose();

        Assert.Contains("\"CarUpgradeLevel11\": \"10\"", data.Read("preferences.json"));
    }

    [Theory]
    [InlineData("RWUPGRADE_A")]
    [InlineData("RWUPGRADE_B")]
    public void Whoever_taps_on_after_the_last_coin_starts_no_advert(string variant)
    {
        Open(variant, level: 8);
        game.Do(() => GameEvents.AddMoney!(Sales.PriceOf(Spinner)));
        TestAdverts.Hold();
        Component offer = variant == "RWUPGRADE_A" ? Corner : Full;
        var place = game.World.Get<UserInterface>().Space.ToPixels(offer.Object.Require<UiRect>().WorldCenter);
        for (var i = 0; i < 6; i++)
        {
            game.Tap(place);
            game.RunFrames(5);
        }

        Assert.Equal((9, true), (Sales.LevelOf(Spinner), offer.Object.IsActive));
    }

    private void Open(string variant, int level = 9)
    {
        data.Write("remote-values.json", $$"""{ "rwUpgradeAb": "{{variant}}" }""");
        game = new TestScreens(data);
        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>("CarUpgradeLevel").Value = level);
        game.Do(() => GameEvents.AddMoney!(5));
        game.Open<SpinnerUpgradeButton>(ScreenType.Idle);
        // The cards come in.
        game.RunFrames(60);
    }

    private T ViewOf<T>() where T : Component =>
        game.World.FindAll<T>(includeInactive: true).Single(view => view.Transform.IsBelow(Card.Transform));

    private void TapTwice()
    {
        Component shown = Corner.IsVisible ? Corner : Full;
        Assert.True(shown.Object.IsActive);
        var place = game.World.Get<UserInterface>().Space.ToPixels(shown.Object.Require<UiRect>().WorldCenter);
        game.Tap(place);
        game.Tap(place);
    }
}
