/*
 * Checks that open screens and screens that come back follow a change of language, in their words
 * and in their font. ReadAll visits the screens in one language, changes to another while the
 * settings are open, and writes down each label with the moment, its parent's name and its text.
 * Numbers are evened out there, so that running countdowns do not count as differences.
 */
using System.Text.RegularExpressions;
using Engine.Localization;
using Engine.UI;
using Game.Core;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class LanguageTests
{
    private static readonly ScreenType[] Screens =
    [
        ScreenType.Idle, ScreenType.Chest, ScreenType.Shop, ScreenType.Settings, ScreenType.EnergyScreen, ScreenType.OutOfEnergyScreen,
        ScreenType.EnergyEmergencyBoostOffer, ScreenType.Booster, ScreenType.QuestList, ScreenType.BugReport, ScreenType.Rating,
    ];

    /// <summary>
    /// A game that was Russian from the start is the model. A label that kept its English text
    /// after the change is missing from the model, so Except leaves it over and the test fails with
    /// its place and text.
    /// </summary>
    [Fact]
    public void All_that_can_be_read_follows_the_language_on_open_screens_and_on_those_that_come_back() =>
        Assert.Empty(ReadAll("en", "ru").Except(ReadAll("ru", "ru")));

    [Fact]
    public void A_language_with_a_font_of_its_own_has_it_on_open_screens_too()
    {
        using var game = new TestScreens();
        game.Open<UIScreen>(ScreenType.Idle);
        // A label of digits reads the same in all three languages, so a different width can only
        // come from the font.
        var number = game.World.FindAll<Label>().First(static label => label.Text.Length > 0 && label.Text.All(char.IsDigit));
        var width = Measure();
        game.Do(() => game.World.Get<Texts>().Choose("ja"));
        // Japanese has no font of its own here yet, so the width stays. It changes when the table
        // names one, without the screen opening again, and goes back with German, for which the
        // new table has no entry.
        Assert.Equal(width, Measure());

        game.ReadAnew("UISettings/LocalizationFonts", """{ "outlineFonts": { "japanese": "Body-Latin.ttf" } }""");
        Assert.NotEqual(width, Measure());

        game.Do(() => game.World.Get<Texts>().Choose("de"));
        Assert.Equal(width, Measure());

        float Measure() => number.Measure(Axis.Horizontal).Preferred;
    }

    /// <summary>Every text behind the settings, and then on each screen, when the player has changed the language there.</summary>
    private static List<string> ReadAll(string before, string after)
    {
        using var game = new TestScreens();
        game.World.Get<Texts>().Choose(before);
        // The screens are opened once before the change, so that those kept for later already hold
        // texts in the old language.
        foreach (var screen in Screens)
            Open(screen);

        // The change happens with the settings open above the idle screen, as it does for a
        // player. The first reading takes what is there at that moment, the later ones what comes
        // back.
        Open(ScreenType.Idle);
        Open(ScreenType.Settings);
        game.Do(() => game.World.Get<Texts>().Choose(after));
        var read = Read("At once");
        foreach (var screen in Screens)
        {
            Open(screen);
            read.AddRange(Read(screen.ToString()));
        }

        return read;

        void Open(ScreenType screen)
        {
            game.Open<UIScreen>(screen);
            game.RunFrames(20);
        }

        // Countdowns go on between two readings, so any number is as good as another, and "29min 59s" as "30min".
        List<string> Read(string time) => game.World.FindAll<Label>().ConvertAll(
            label => $"{time}: {label.Transform.Parent!.Object.Name}/{Regex.Replace(label.Text, @"\d+(?:(\p{L}+)( \d+\p{L}+)?)?", "0$1")}");
    }
}
