using Engine.UI;

namespace UI.Screens;

/// <summary>What buttons do with screens.</summary>
public static class ScreenButtons
{
    public static T Opens<T>(this T button, ScreenType screen) where T : Button
    {
        button.Clicked += () => GameEvents.OpenScreen?.Invoke(screen);
        return button;
    }

    /// <summary>Opens the shop at one of its sections.</summary>
    public static T OpensShop<T>(this T button, ShopSectionType section) where T : Button
    {
        button.Clicked += () => GameEvents.ShopSectionToShow = section;
        return button.Opens(ScreenType.Shop);
    }

    /// <summary>Closes a popup.</summary>
    public static T Closes<T>(this T button, ScreenType popup) where T : Button
    {
        button.Clicked += () => GameEvents.CloseScreen?.Invoke(popup);
        return button;
    }
}
