/*
 * Opens the listed screens in one game, switches all their labels on and measures them in each
 * language. HasRoom decides by width alone, so labels that wrap are left out. Misfits are gathered
 * with language, parent and text, and a single run names them all.
 */
using Engine.Localization;
using Engine.UI;
using Game.Core;
using Localization;
using UI.Screens;

namespace Game.Tests.Screens;

public sealed class TextRoomTests
{
    /// <summary>In canvas units. Anything smaller can't be read in a small window.</summary>
    private const float LeastSize = 22;

    private static readonly ScreenType[] Screens =
    [
        ScreenType.Idle, ScreenType.Chest, ScreenType.Settings, ScreenType.EnergyScreen, ScreenType.OutOfEnergyScreen,
        ScreenType.EnergyEmergencyBoostOffer, ScreenType.Booster, ScreenType.QuestList, ScreenType.StopedScreen, ScreenType.LevelCompleteScreen,
        ScreenType.BugReport, ScreenType.Rating, ScreenType.Shop,
    ];

    [Fact]
    public void No_text_is_cut_or_tiny_in_any_language()
    {
        using var game = new TestScreens();
        foreach (var screen in Screens)
            game.Open<UIScreen>(screen);

        var labels = game.World.FindAll<Label>(includeInactive: true);
        foreach (var label in labels)
            SwitchOn(label.Transform);

        var texts = game.World.Get<Texts>();
        List<string> cut = [];
        foreach (var language in Enum.GetValues<LocalizationLanguage>().Select(static language => language.Code()))
        {
            texts.Choose(language);
            cut.AddRange(labels.Where(static label => !label.Wraps && !HasRoom(label))
                .Select(label => $"{language} {label.Transform.Parent!.Object.Name}: {label.Text}"));
        }

        Assert.Empty(cut);
    }

    /// <summary>
    /// Scales the preferred width from the font size to the smallest size allowed, never below
    /// LeastSize. A width of 300 at size 40 that may shrink to 10 counts as 300 * 22 / 40 = 165. A
    /// SmallestSize of 0 means no shrinking.
    /// </summary>
    private static bool HasRoom(Label label)
    {
        var smallest = label.SmallestSize > 0 ? label.SmallestSize : label.FontSize;
        return label.Measure(Axis.Horizontal).Preferred * MathF.Max(smallest, LeastSize) / label.FontSize <= label.Rect.Size.X;
    }

    /// <summary>
    /// An object is active only if its parents are too, so the whole chain is switched on.
    /// </summary>
    private static void SwitchOn(Transform transform)
    {
        for (var place = transform; place is not null; place = place.Parent)
            place.Object.IsActiveSelf = true;
    }
}
