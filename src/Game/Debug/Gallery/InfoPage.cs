using Engine.UI;
using UI.Screens;

namespace Game.Debug.Gallery;

/// <summary>Opens what explains numbers: with short and long texts, without a picture, and the list of boosts.</summary>
internal static class InfoPage
{
    public static void Build(UiRect page)
    {
        GalleryParts.StartScreens(page.World);
        page.AddTitle("INFO");
        page.AddButton("SHORT", 290, 330).OpensInfo("Generic/Income", "Info/Income", "income");
        page.AddButton("LONG", 790, 330).OpensInfo("Info/WrenchesTitle", "Info/Wrenches", "wrench");
        page.AddButton("PLAIN", 290, 500).OpensInfo("Generic/Info", "SavedGame/NotSaved");
        page.AddButton("BOOSTS", 790, 500).Opens(ScreenType.Booster);
    }
}
