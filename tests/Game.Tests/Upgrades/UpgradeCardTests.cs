using System.Numerics;
using Engine.Content;
using Engine.Input;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Tests.Audio;
using Kestrun.Whirlix.UpgradeableParts;
using Managers.Installer;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using UI.Screens;

namespace Game.Tests.Upgrades;

public sealed class UpgradeCardTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0.1, 100, 1)]
    [InlineData(0.7, 100, 2)]
    [InlineData(1.2, 100, 3)]
    [InlineData(1.2, 0.6, 1)]
    [InlineData(3, 100, 10)]
    public void A_card_buys_at_a_tap_and_ever_faster_while_it_is_held(double seconds, double leavesAfter, int bought)
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 1, coins: 1e6);
        var (input, place) = (game.World.Get<PlayerInput>(), card.Card.Price.Rect.WorldCenter);
        var space = game.World.Get<UserInterface>().Space;

        input.Send(InputEvent.Press(space.ToPixels(place)));
        for (var frame = 1; frame <= seconds * 60; frame++)
        {
            if (frame == (int)(leavesAfter * 60))
                input.Send(InputEvent.Move(space.ToPixels(place + new Vector2(0, 600))));

            game.RunFrames(1);
        }

        input.Send(InputEvent.Release());
        game.RunFrames(60);

        Assert.Equal(Math.Min(1 + bought, card.Sales.MaxLevel), card.Sales.LevelOf(card.Type));
    }

    [Fact]
    public void Cards_follow_their_settings_while_they_show()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 1, coins: 1e6);
        string[] Look() => [.. card.Card.Object.GetAllInChildren<Label>().Select(static label => label.Text)];
        var before = Look();

        game.ReadAnew("GameSettings/GameSettings", """{ "displaySpeedVisualScale": 2 }""");
        Assert.NotEqual(before, Look());

        game.ReadAnew("UISettings/UpgradeCardSettings", """{ "hold": { "initialDelay": 5 } }""");
        game.World.Get<PlayerInput>().Send(InputEvent.Press(game.World.Get<UserInterface>().Space.ToPixels(card.Card.Price.Rect.WorldCenter)));
        game.RunFrames(240);
        Assert.Equal(1, card.Sales.LevelOf(card.Type));
    }

    [Fact]
    public void Designers_choose_what_every_fifth_upgrade_earns_on_each_card()
    {
        game.ReadAnew("UpgradeRewards", """
            { "upgradeRewardSettings": [{ "upgrade": "income", "rewardAnimatorType": "gold" }, { "upgrade": "income" }] }
            """);
        var card = Open(ThreeButtonUpgradeType.INCOME, level: 4, coins: 1e6);
        GameEvents.DebugUpgradeRequested.Raise(TestUpgradeTypes.Acceleration);
        Assert.Equal((5, 1, 1), (card.Sales.LevelOf(card.Type), GameEvents.GetGold!(), GameEvents.GetWrenches!()));

        game.Do(() => card.Sales.Give(ThreeButtonUpgradeType.INCOME));
        for (var i = 0; i < 4; i++)
            game.Do(() => card.Sales.Give(ThreeButtonUpgradeType.LAUNCHER));

        Assert.Equal((5, 1, 1), (card.Sales.LevelOf(ThreeButtonUpgradeType.LAUNCHER), GameEvents.GetGold!(), GameEvents.GetWrenches!()));
    }

    [Fact]
    public void A_tap_on_the_value_explains_it_but_buys_for_players_who_tap_on_in_haste()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 1, coins: 1e6);
        game.Tap(card.Card.Price);
        game.RunFrames(10);
        game.Tap(card.Card.ValueButton);
        game.RunFrames(10);
        Assert.Equal((3, ScreenType.None), (card.Sales.LevelOf(card.Type), GameEvents.CurrentPopup));

        game.RunFrames(60);
        game.Tap(card.Card.ValueButton);
        game.RunFrames(2);
        Assert.Equal((3, ScreenType.Info), (card.Sales.LevelOf(card.Type), GameEvents.CurrentPopup));
    }

    [Fact]
    public void A_finger_may_wander_on_the_price_in_diamonds()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 1, coins: 1000);
        game.Do(() => GameEvents.AddGold!(1));
        var (input, space, price) = (game.World.Get<PlayerInput>(), game.World.Get<UserInterface>().Space, card.Card.DiamondButton.Rect.WorldCenter);

        input.Send(InputEvent.Press(space.ToPixels(price - new Vector2(30, 0))));
        game.RunFrames(1);
        input.Send(InputEvent.Move(space.ToPixels(price + new Vector2(30, 0))));
        game.RunFrames(60);
        input.Send(InputEvent.Release());
        game.RunFrames(2);

        Assert.Equal((2, 0, 1000), (card.Sales.LevelOf(card.Type), GameEvents.GetGold!(), GameEvents.GetMoney!()));
    }

    [Fact]
    public void Whoever_holds_a_card_through_a_scene_buys_nothing_more_by_letting_go()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 4, coins: 1e6);
        var input = game.World.Get<PlayerInput>();
        card.Sales.Upgrading += _ => GameEvents.UpgradePresentationBusyChanged.Raise(true);

        input.Send(InputEvent.Press(game.World.Get<UserInterface>().Space.ToPixels(card.Card.Price.Rect.WorldCenter)));
        game.RunFrames(60);
        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(false));
        game.RunFrames(60);
        input.Send(InputEvent.Release());
        game.RunFrames(2);

        Assert.Equal(5, card.Sales.LevelOf(card.Type));
    }

    [Fact]
    public void What_a_scene_has_changed_is_seen_on_the_card_when_it_is_back()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 4, coins: 1e6);
        var wrenches = game.World.FindAll<CurrencyCounter>().Single(counter => counter.Currency == RewardType.Wrench).Pill.Amount;
        card.Sales.Upgrading += _ => GameEvents.UpgradePresentationBusyChanged.Raise(true);
        string[] Look() => [card.Card.Level.Text, card.Card.Value.Text, card.Card.Price.Text, wrenches.Text];
        var before = Look();

        game.Do(() => card.Upgrade(isFirstTap: true));
        game.RunFrames(60);
        Assert.Equal(5, card.Sales.LevelOf(card.Type));
        Assert.Equal(before, Look());

        game.Do(() => GameEvents.UpgradePresentationBusyChanged.Raise(false));
        game.RunFrames(120);
        Assert.All(Look().Zip(before), static pair => Assert.NotEqual(pair.Second, pair.First));
        Assert.Equal("1", wrenches.Text);
    }

    [Fact]
    public void A_wrench_does_not_fly_on_when_a_pull_hides_the_cards()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 4, coins: 1e6);
        bool Flies() => game.World.FindAll<Image>().Any(static image => image.Object.Name == "FlyingWrench");

        game.Do(() => card.Upgrade(isFirstTap: true));
        game.RunFrames(20);
        Assert.True(Flies());

        game.Do(() => card.Object.IsActiveSelf = false);
        game.RunFrames(2);
        Assert.False(Flies());
    }

    [Fact]
    public void A_full_row_of_lamps_stays_lit_until_the_next_upgrade()
    {
        var card = Open(ThreeButtonUpgradeType.INCOME, level: 4, coins: 1e6);
        int Lit() => card.Card.Lamps.Object.GetAllInChildren<Image>().Count(static image => image.Object.Name == "Light" && image.Alpha == 1);

        game.Do(() => card.Upgrade(isFirstTap: true));
        game.RunFrames(120);
        Assert.Equal(5, Lit());

        game.Do(() => card.Upgrade(isFirstTap: true));
        game.RunFrames(120);
        Assert.Equal(1, Lit());

        while (!card.Sales.IsComplete(card.Type))
            game.Do(() => card.Upgrade(isFirstTap: true));

        game.RunFrames(120);
        Assert.Equal(5, Lit());

        game.Do(() => card.Object.IsActiveSelf = false);
        game.Do(() => card.Object.IsActiveSelf = true);
        Assert.Equal(5, Lit());
    }

    [Fact]
    public void Cards_have_a_picture_of_each_device_with_any_of_its_parts()
    {
        var content = ContentIndex.FindFolder();
        var settings = new SettingsStore(new ContentIndex(content));
        var missing = from profile in settings.Keys<UpgradeablePartsProfileSO>().Select(key => settings.Get<UpgradeablePartsProfileSO>(key))
                      from level in (int[])[1, 5, 10]
                      let device = profile.DeviceKind == UpgradeableDeviceKind.Launcher ? "launcher" : "whirlix"
                      let picture = SpinnerUpgradeButton.PictureOf(device, profile.Id, level)
                      where !File.Exists(Path.Combine(content, "icons", picture + ".png"))
                      select picture;

        Assert.Empty(missing);
    }

    [Fact]
    public void What_cannot_be_paid_does_not_answer()
    {
        var card = Open(ThreeButtonUpgradeType.SPINNER, level: 1, coins: 14);
        Assert.False(card.Card.Button.IsUsable || card.Card.DiamondButton.IsUsable);

        game.Do(() => card.Sales.Give(card.Type));
        game.Do(() => GameEvents.AddMoney!(100));
        Assert.True(card.Card.Button.IsUsable);
    }

    [Theory]
    [InlineData(true, "x1.4")]
    [InlineData(false, "x1.5")]
    public void A_tap_on_the_fifth_income_shows_it_with_a_scene(bool isFirstTap, string atOnce)
    {
        var card = Open(ThreeButtonUpgradeType.INCOME, level: 4, coins: 1000);
        Assert.Equal("x1.4", card.Card.Value.Text);

        game.Do(() => card.Upgrade(isFirstTap));
        game.Do(() => GameEvents.AddMoney!(1));
        Assert.Equal(atOnce, card.Card.Value.Text);

        game.RunFrames(40);
        Assert.Equal(("x1.5", Vector3.One), (card.Card.Value.Text, card.Transform.LocalScale));
        Assert.Equal((1, 2), (TestGame.Service<CurrencyWallet>().Wrenches.Balance, GameEvents.GetUpgradeFactorProduct()));
    }

    [Fact]
    public void Quick_upgrades_sound_like_the_rungs_of_one_ladder()
    {
        var card = Open(ThreeButtonUpgradeType.INCOME, level: 1, coins: 1e6);
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        for (var i = 0; i < 8; i++)
        {
            game.Do(() => card.Upgrade(isFirstTap: false));
            game.RunFrames(4);
        }

        Assert.Equal([SoundPresetId.Upgrade, .. Enumerable.Repeat(SoundPresetId.UpgradeStep, 7)], sounds.Played.Select(sound => sound.Preset));
        Assert.Equal(sounds.Played.Select(sound => sound.Pitch).Order().Distinct(), sounds.Played.Select(sound => sound.Pitch));
    }

    [Fact]
    public void What_an_advert_gives_is_heard_when_the_game_goes_on()
    {
        var card = Open(ThreeButtonUpgradeType.LAUNCHER, level: 9, coins: 0);
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        game.World.Clock.IsHeld = true;
        game.Do(() => card.Sales.Give(card.Type));
        game.RunFrames(10);
        Assert.Empty(sounds.Played);

        game.World.Clock.IsHeld = false;
        game.RunFrames(2);
        Assert.Equal(SoundPresetId.VisualUpgradeMilestone, sounds.Played[0].Preset);
    }

    private SpinnerUpgradeButton Open(ThreeButtonUpgradeType type, int level, double coins)
    {
        string[] names = ["SlingUpgradeLevel", "CarUpgradeLevel", "IncomeUpgradeLevel"];
        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>(names[(int)type]).Value = level);
        game.Do(() => GameEvents.AddMoney!(coins));
        game.Open<SpinnerUpgradeButton>(ScreenType.Idle);
        // The cards come in.
        game.RunFrames(40);
        return game.World.FindAll<SpinnerUpgradeButton>().Single(card => card.Type == type);
    }
}
