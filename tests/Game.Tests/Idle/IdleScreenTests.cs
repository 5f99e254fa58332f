/*
 * Checks how the idle and settings screens follow changes of language, speed unit, flight, prices
 * and chosen panel, and what they sound and count. Most tests open a screen through TestScreens
 * and read its labels and groups directly. One test instead runs two games in turn over one data
 * folder, to see what a new start still knows. Services and the static GameEvents and SoundService
 * are the other way in, by which tests change state behind the screens.
 */
using System.Globalization;
using Engine.Content;
using Engine.Haptics;
using Engine.Input;
using Engine.Localization;
using Engine.UI;
using Game.Core;
using Game.Economy;
using Game.Idle;
using Game.Tests.Audio;
using Game.UI;
using Kestrun.Whirlix;
using Managers.Loader;
using QL.Sound;
using Scriptables;
using UI.Screens;
using UI.Screens.IdleScreen;

namespace Game.Tests.Idle;

public sealed class IdleScreenTests
{
    [Fact]
    public void No_caption_stays_behind_when_the_language_changes()
    {
        using var game = new TestScreens();
        var screen = game.Open<IdleScreenController>(ScreenType.Idle).Object;
        var labels = screen.GetAllInChildren<Label>(includeInactive: true);
        // Labels in hidden parts are switched on too, so captions that the present state wouldn't
        // show are also checked.
        foreach (var label in labels)
            SwitchOn(label.Transform);

        game.World.Get<Texts>().Choose("ru");

        // Factors read alike everywhere, and so do the letters on keys and the whirlix.
        var left = labels.Select(static label => label.Text.Replace("Whirlix", "", StringComparison.Ordinal))
            .Where(static text => text.Length > 1 && text.Any(char.IsAsciiLetter) && !text.StartsWith('x'));
        // The replacement above minds upper and lower case, so the title in capitals is the one
        // text that may remain. Any further entry is a caption that kept its Latin letters.
        Assert.Equal(["WHIRLIX"], left);
    }

    [Fact]
    public void Speeds_are_shown_in_the_unit_that_the_player_chose()
    {
        using var game = new TestScreens();
        game.World.Get<Texts>().Choose("en");
        game.Open<IdleScreenController>(ScreenType.Idle).Run.Show();
        var (gauge, unit) = (game.World.FindFirst<SpeedUnitIndicator>()!.Object.Require<Label>(), TestGame.Service<SpeedUnit>());
        var card = game.World.FindAll<SpinnerUpgradeButton>().Single(card => card.Type == ThreeButtonUpgradeType.SPINNER).Card.Value;
        // FromKmh halves what comes in: 100 gives 50 in km/h, and 50 / 1.609 = 31.07 in miles. The
        // shown speeds differ by the unit alone: 62 / 1.609 = 38.5 is written as 39 mph, and 40 /
        // 1.609 = 24.9 as 25 mph.
        Assert.Equal(("km/h", 50, "62 km/h", "69.5\n40 km/h"), (gauge.Text, unit.FromKmh(100), card.Text, Launch()));

        unit.InMiles = true;

        // No frame runs after the switch, so gauge and card must have followed the unit at once.
        Assert.Equal(("mph", "39 mph", "69.5\n25 mph"), (gauge.Text, card.Text, Launch()));
        Assert.Equal(31.07, unit.FromKmh(100), 0.01);

        static string Launch()
        {
            var display = TestGame.Service<IWhirlixLaunchDisplayProvider>();
            return display.FormatLaunchPowerWithSpeed(display.GetLaunchDisplayData(1));
        }
    }

    [Fact]
    public void The_coins_of_a_flight_grow_and_leave_after_the_landing()
    {
        using var game = new TestScreens();
        game.Open<IdleScreenController>(ScreenType.Idle).Run.Show();
        var (row, flight) = (game.World.FindFirst<AirtimeRow>()!, (RunStatChannels)TestGame.Service<IRunStatChannels>());
        // A flight of 8.3 seconds is worth 8.3 times the coins per second. Compute turns that into
        // the base amount of a grant at the end of a run, and the row must show the same number in
        // the same format.
        var earned = 8.3 * TestGame.Service<GameSetttingsSO>().GetAirBonusSoftCurrencyPerSecond();
        var coins = NumberFormatter.Format(TestGame.Service<ISoftCurrencyGrantService>().Compute(earned, SoftCurrencyGrantContext.RunEnd).BaseAmount);

        flight.Step(isAirborne: true, 8.3f);
        game.RunFrames(20);
        Assert.Equal((1, coins), (row.Object.Require<CanvasGroup>().Alpha, row.Coins.Text));

        // After the landing the row fades out within 20 frames but keeps its text, so the amount
        // doesn't change while it leaves.
        flight.Step(isAirborne: false, 0.3f);
        game.RunFrames(20);
        Assert.Equal((0, coins), (row.Object.Require<CanvasGroup>().Alpha, row.Coins.Text));
    }

    [Fact]
    public void A_new_player_is_asked_for_the_first_price_of_each_table_as_its_file_says_now()
    {
        using var game = new TestScreens();
        game.Open<IdleScreenController>(ScreenType.Idle);

        var cards = game.World.FindAll<SpinnerUpgradeButton>();

        var tables = LevelSettingsSO.Load(game.World.Get<SettingsStore>());
        // The prices are compared one by one, so launcher, spinner and income must stand in the
        // order in which FindAll returns the cards.
        double[] prices = [tables.LauncherSettings[0].BaseCost, tables.SpinnerSettings[0].BaseCost, tables.IncomeSettings[0].BaseCost];
        Assert.Equal(prices, cards.Select(button => double.Parse(button.Card.Price.Text, CultureInfo.InvariantCulture)));

        // This file names the launcher table alone. The card already on the screen must take the
        // new price, and the current stats must still be found.
        game.ReadAnew("LevelSettings", """
            { "launcherSettings": [{ "levelID": 1, "baseCost": 77, "powerIncrement": 6, "costMultiplier": 1 }] }
            """);
        Assert.Equal("77", cards.First().Card.Price.Text);
        Assert.NotNull(TestGame.Service<IWhirlixStatsProvider>().GetCurrentStats());
    }

    [Theory]
    [InlineData(1, "x1.1")]
    [InlineData(2, "")]
    public void A_new_start_knows_what_was_bought_since_the_last_launch_and_what_the_player_used(int level, string told)
    {
        // Both games use this folder. The first buys an income upgrade and closes without a
        // launch, so the second can know of it only from what was saved. A start at level 1 then
        // tells x1.1, one at level 2 nothing.
        using var data = new TestFolder();
        using (var closed = new RunningGame(data))
        {
            closed.RunToIdle();
            // This press makes keys the device in use, which the next game must remember before it
            // gets any input.
            closed.Press(Key.Left);
            closed.Do(static () => TestGame.Service<UpgradeSales>().Give(ThreeButtonUpgradeType.INCOME));
        }

        using var game = new RunningGame(data, level);
        game.RunToIdle();
        Assert.Equal(InputDevice.Keys, game.World.Get<PlayerInput>().Device);

        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        var gains = game.World.FindFirst<UpgradeGains>()!.Object.GetAllInChildren<Label>().Where(static label => label.Object.Name == "Gain");
        Assert.Equal(told, string.Concat(gains.Select(static gain => gain.Text)));
    }

    [Fact]
    public void The_wind_waits_until_the_screen_is_seen()
    {
        using var game = new TestScreens();
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        // The preparation is spread over nine frames. After three the sound bridge exists but the
        // screen isn't open yet, so no loop may play.
        game.Do(() => game.World.FindFirst<ScreenLoader>()!.PrepareAsync(ScreenType.Idle, frames: 9).Forget("The idle screen"));
        game.RunFrames(3);
        Assert.NotNull(game.World.FindFirst<IdleWindSoundBridge>());
        Assert.Empty(sounds.Loops);

        game.Open<IdleWindSoundBridge>(ScreenType.Idle);
        Assert.Contains(SoundPresetId.IdleWind, sounds.Loops);
    }

    [Fact]
    public void Clicks_on_the_settings_are_counted_by_what_they_chose()
    {
        using var game = new TestScreens();
        // Motor replaces the haptics before the settings open, so it is in place when Vibration is
        // switched off below.
        game.World.EndModule<IHaptics>();
        game.World.AddModule<IHaptics>(new Motor());
        var settings = game.Open<SettingsScreenController>(ScreenType.Settings);

        // The same button is clicked twice. The first click chooses mph and the second goes back,
        // so the counted name tells the choice and not the button.
        Assert.Equal("settingsSpeedUnitMphButton", Counted(settings.SpeedUnitButton.Click));
        Assert.Equal("settingsSpeedUnitKmhButton", Counted(settings.SpeedUnitButton.Click));
        Assert.Equal("settingsVibrationOffButton", Counted(() => settings.Vibration!.IsOn = false));
        Assert.Equal(
            "settingsGraphicsLowButton", Counted(settings.Object.GetInChildren<SettingsGraphicsQualityBinder>()!.Stars.Buttons.First().Click));

        string Counted(Action click)
        {
            game.Do(click);
            return settings.ClickedButton.Value;
        }
    }

    [Fact]
    public void The_upgrades_make_room_for_another_panel_until_the_screen_opens_again()
    {
        using var game = new TestScreens();
        var panel = game.Open<MiniPanel>(ScreenType.Idle).Object;
        // The object starts inactive so that PanelSwitch has its panel and both children before it
        // is switched on.
        var button = new SceneObject("Quests", panel.Transform.Parent!, active: false);
        var (open, leave) = (new SceneObject("Open", button.Transform), new SceneObject("Leave", button.Transform));
        button.Add(new PanelSwitch { Panel = PanelType.Quest, WhileChosen = leave, Otherwise = open });
        button.IsActiveSelf = true;
        Assert.Equal((true, true, false), (CanvasGroup.AllowsInteraction(panel), open.IsActive, leave.IsActive));

        // Choosing the quests takes interaction from the upgrades and swaps Open for Leave.
        // Opening the idle screen once more, with no closing before it, undoes both.
        GameEvents.SelectPanel!(PanelType.Quest);
        Assert.Equal((false, false, true), (CanvasGroup.AllowsInteraction(panel), open.IsActive, leave.IsActive));

        GameEvents.OpenScreen!(ScreenType.Idle);
        Assert.Equal((true, true, false), (CanvasGroup.AllowsInteraction(panel), open.IsActive, leave.IsActive));
    }

    private static void SwitchOn(Transform? place)
    {
        // Parents are switched on up to the root, because an object under an inactive parent stays
        // inactive whatever its own flag says.
        for (; place is not null; place = place.Parent)
            place.Object.IsActiveSelf = true;
    }
}
