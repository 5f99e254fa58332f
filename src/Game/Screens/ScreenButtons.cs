using Engine.UI;

namespace UI.Screens;

/// <summary>What buttons do with screens.</summary>
public static class ScreenButtons
{
    public static T Opens<T>(this T button, ScreenType screen) where T : Button
    {
        button.Clicked += () => GameEvents.OpenScreen.Raise(screen);
        return button;
    }

    /// <summary>Opens the full screen anew that stands behind the popups, which closes them.</summary>
    public static T OpensRecentMainScreen<T>(this T button) where T : Button
    {
        button.Clicked += static () => GameEvents.OpenScreen.Raise(GameEvents.CurrentScreen);
        return button;
    }

    /// <summary>Opens the shop at one of its sections.</summary>
    public static T OpensShop<T>(this T button, ShopSectionType section) where T : Button
    {
        button.Clicked += () => GameEvents.ShopSectionToShow = section;
        return button.Opens(ScreenType.Shop);
    }

    /// <summary>Opens the information screen with these terms, and a picture of what they are about.</summary>
    public static T OpensInfo<T>(this T button, string title, string text, string? icon = null) where T : Button =>
        button.OpensInfo(() => new InfoText(text, title, icon));

    /// <summary>The same for what looks different later on.</summary>
    public static T OpensInfo<T>(this T button, Func<InfoText> info) where T : Button
    {
        button.Clicked += () => GameEvents.InfoToShow = info();
        return button.Opens(ScreenType.Info);
    }

    /// <summary>Chooses a panel at the bottom of the idle screen.</summary>
    public static T Selects<T>(this T button, PanelType panel) where T : Button
    {
        button.Clicked += () => GameEvents.SelectPanel.Raise(panel);
        return button;
    }

    /// <summary>Closes a popup.</summary>
    public static T Closes<T>(this T button, ScreenType popup) where T : Button
    {
        button.Clicked += () => GameEvents.CloseScreen.Raise(popup);
        return button;
    }
}
