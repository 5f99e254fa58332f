/*
 * Drives the settings screen by taps, frames and changes made from outside, and checks what its
 * switches, stars, version, language and rows then show. A test makes a TestScreens game and gets
 * the screen from Open, which can first put a Motor in place of the game's haptics. Choices are
 * kept by way of the data folder, so a second game on the same folder shows what the first one
 * left there.
 */
using System.Numerics;
using Engine.Haptics;
using Engine.Localization;
using Engine.Platform;
using Engine.UI;
using Game.Core;
using Game.Tests.Audio;
using UI.Screens;
using Utilities;

namespace Game.Tests.Screens;

public sealed class SettingsScreenTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so a folder is shared only by the games within one
    /// test.
    /// </summary>
    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void Switches_and_stars_follow_what_changes_elsewhere_and_what_the_player_chose_is_kept()
    {
        // This game must be disposed before the second one opens the same folder, hence the two
        // separate blocks.
        using (var game = new TestScreens(data))
        {
            var settings = Open(game, new Motor());
            var (quality, stars) = (TestGame.Service<QualityController>(), settings.Object.GetInChildren<SettingsGraphicsQualityBinder>()!.Stars);
            settings.MusicVolume.Value = 0;
            // Index 2 is the third allowed tier, so three stars light up although no star was
            // tapped.
            quality.SetUserTierOverride(quality.AllowedTiers[2]);
            Assert.Equal((false, 3), (settings.Music.IsOn, stars.Lit));

            settings.SoundVolume.Value = 40;
            // The switch doesn't remember the volume: 40 goes to 0 at the first tap and to 100,
            // not 40, at the second.
            game.Tap(settings.Sound);
            Assert.Equal(0, settings.SoundVolume.Value);
            game.Tap(settings.Sound);
            Assert.Equal(100, settings.SoundVolume.Value);

            game.Tap(settings.Vibration);
            game.Tap(stars.Buttons.ElementAt(1));
            Assert.Equal(2, stars.Lit);
        }

        using (var game = new TestScreens(data))
        {
            var settings = Open(game, new Motor());
            Assert.Equal((true, false, false), (settings.Sound.IsOn, settings.Music.IsOn, settings.Vibration.IsOn));
            Assert.Equal(2, settings.Object.GetInChildren<SettingsGraphicsQualityBinder>()!.Stars.Lit);
        }
    }

    [Fact]
    public void The_version_names_the_variants_of_the_player_also_when_they_come_late()
    {
        var answer = new TaskCompletionSource();
        // The server holds its answer until the task completes, so the screen is open before the
        // variants are known and has to change its text later.
        using var server = new LoopbackServer
        {
            Answers = { ["/config/parameters"] = """{"config": {"experiment_name": "economyAb", "economyAb": "ECONOMY_B"}}""" },
            Pause = answer.Task,
        };
        data.Write("services.json", $$"""{"remoteConfigServer": "{{server.Address}}"}""");
        using var game = new TestScreens(data);
        var (settings, version) = (Open(game), game.World.Get<Application>().Version);
        Assert.Equal(version, settings.Version.Text);

        answer.SetResult();

        game.RunUntil(() => settings.Version.Text == version + "B_U");
    }

    [Fact]
    public void A_language_holds_at_once_and_a_tap_beside_the_choice_leads_back_to_the_settings()
    {
        using var game = new TestScreens(data);
        var (settings, texts) = (Open(game), game.World.Get<Texts>());
        game.Tap(settings.LanguageButton);
        game.RunFrames(30);
        game.Tap(settings.Languages.Object.GetAllInChildren<Button>().Single(static button => button.Object.Name == "German"));
        Assert.Equal(("de", "Deutsch"), (texts.Language, settings.LanguageName.Text));

        game.RunFrames(30);
        // A point 2% from the left edge at half height, which lies beside the list of languages.
        game.Tap(game.World.Get<Screen>().Size * new Vector2(0.02f, 0.5f));
        Assert.Equal((false, ScreenType.Settings), (settings.Languages.Object.IsActive, GameEvents.CurrentPopup));
    }

    [Fact]
    public void The_switch_for_vibration_comes_and_goes_with_what_vibrates_and_leaves_no_gap()
    {
        using var game = new TestScreens();
        var motor = new Motor { HasMotor = false };
        var settings = Open(game, motor);
        // The order is that of the screen, as AssertEven measures the step from each row to the
        // next.
        Component[] rows =
        [
            settings.Sound, settings.Music, settings.Object.GetInChildren<SettingsGraphicsQualityBinder>()!,
            settings.SpeedUnitButton, settings.LanguageButton,
        ];
        AssertEven(rows);

        motor.HasMotor = true;
        game.RunFrames(2);
        // Vibration belongs at index 2, between music and quality.
        AssertEven([.. rows[..2], settings.Vibration, .. rows[2..]]);

        motor.HasMotor = false;
        game.RunFrames(2);
        Assert.False(settings.Vibration.Object.IsActive);
        AssertEven(rows);

        static void AssertEven(Component[] rows)
        {
            Assert.All(rows, static row => Assert.True(row.Object.IsActive));
            var places = rows.Select(static row => row.Object.Require<UiRect>().WorldCenter.Y).ToList();
            // Each step must equal the first within 1 unit. With rows at 500, 400 and 200 the
            // steps are 100 and 200, so a hidden row that still holds its place fails.
            Assert.All(places.Zip(places.Skip(1)), pair => Assert.Equal(places[0] - places[1], pair.First - pair.Second, 1f));
        }
    }

    /// <param name="motor">By default nothing vibrates.</param>
    private static SettingsScreenController Open(TestScreens game, IHaptics? motor = null)
    {
        // The module is exchanged before the screen opens, so the screen meets the given motor
        // from its first frame.
        if (motor is not null)
        {
            game.World.EndModule<IHaptics>();
            game.World.AddModule(motor);
        }

        var settings = game.Open<SettingsScreenController>(ScreenType.Settings);
        game.RunFrames(60);
        return settings;
    }
}
