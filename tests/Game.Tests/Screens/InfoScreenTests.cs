/*
 * Opens the info screen with each of five texts in every language and collects those that do not
 * fit, so that one failure names all of them. The text must get the height it asks for, and the
 * panel must stay within its limits.
 */
using Engine.Localization;
using Engine.UI;
using Game.Core;
using Localization;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class InfoScreenTests
{
    /// <summary>In canvas units. The title and the cross need the rest of the window.</summary>
    private const float MostHeight = 1700;

    [Fact]
    public void There_is_room_for_each_text_in_each_language()
    {
        using var game = new TestScreens();
        var texts = game.World.Get<Texts>();
        List<string> cut = [];
        foreach (var language in Enum.GetValues<LocalizationLanguage>().Select(static language => language.Code()))
        {
            texts.Choose(language);
            foreach (var term in (string[])["Info/Income", "Info/Wrenches", "Info/Launcher", "Info/Diamonds", "SavedGame/NotSaved"])
            {
                game.Do(() => GameEvents.InfoToShow = new(term, Icon: "wrench", HasDiamondPrice: true));
                var screen = game.Open<InfoScreen>(ScreenType.Info);
                var needed = screen.Text.Measure(Axis.Vertical).Preferred;
                // Half a unit is allowed for rounding: where 200 is needed, 199.6 passes and 199.4
                // does not. Panels of exactly 500 or 1700 pass.
                if (screen.Text.Rect.Size.Y < needed - 0.5f || screen.Panel.Size.Y is < 500 or > MostHeight)
                    cut.Add($"{language} {term}");

                game.Do(() => GameEvents.CloseScreen.Raise(ScreenType.Info));
            }
        }

        Assert.Empty(cut);
    }
}
