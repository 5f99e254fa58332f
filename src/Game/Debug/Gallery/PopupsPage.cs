using Engine.UI;
using UI.Screens;

namespace Game.Debug.Gallery;

/// <summary>
/// Opens what explains numbers, with short and long texts and without a picture; the list of boosts; and popups that players rarely or never see.
/// </summary>
internal static class PopupsPage
{
    private const double Seconds = 6;

    public static void Build(UiRect page)
    {
        GalleryParts.StartScreens(page.World);
        page.AddTitle("POPUPS");
        page.AddButton("SHORT", 290, 330).OpensInfo("Generic/Income", "Info/Income", "income");
        page.AddButton("LONG", 790, 330).OpensInfo("Info/WrenchesTitle", "Info/Wrenches", "wrench");
        page.AddButton("PLAIN", 290, 500).OpensInfo("Generic/Info", "SavedGame/NotSaved");
        page.AddButton("BOOSTS", 790, 500).Opens(ScreenType.Booster);
        page.AddButton("RATING", 290, 670).Opens(ScreenType.Rating);
        page.AddButton("OFFLINE", 790, 670).Clicked += () => Show(ScreenType.Connection);
        page.AddButton("PURCHASE", 290, 840).Clicked += () => Show(ScreenType.ShopLoading);

        void Show(ScreenType popup) => ShowForAWhile(page, popup).Forget("A popup of the gallery");
    }

    /// <summary>For those that the player can't close.</summary>
    private static async Task ShowForAWhile(UiRect page, ScreenType popup)
    {
        GameEvents.OpenScreen.Raise(popup);
        await page.World.Tasks.Delay(Seconds, ClockKind.Unscaled, page.DestroyToken);
        GameEvents.CloseScreen.Raise(popup);
    }
}
