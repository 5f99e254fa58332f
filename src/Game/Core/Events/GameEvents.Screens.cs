namespace Game.Core;

public static partial class GameEvents
{
    public static Action<ScreenType>? OpenScreen;

    /// <summary>Closes the open popups of a type. A full screen is left by opening another one.</summary>
    public static Action<ScreenType>? CloseScreen;

    /// <summary>After every open, with the opened type, and every close, with <see cref="CurrentScreen"/>.</summary>
    public static Action<ScreenType>? ScreenChanged;

    public static Func<ScreenType, bool>? IsScreenOpen;

    public static ScreenType CurrentScreen;

    /// <summary><see cref="ScreenType.None"/> while the full screen is alone.</summary>
    public static ScreenType CurrentPopup;

    public static Action<PanelType>? SelectPanel;
    public static PanelType CurrentPanel;
    public static ShopSectionType ShopSectionToShow = ShopSectionType.None;

    public static InfoText? InfoToShow;

    /// <summary>A purchase is over; the flag tells whether it succeeded.</summary>
    public static Action<bool>? ShopTransactionFinished;

    public static Action? ShopLoadingClosed;

    /// <summary>A press began on an interface element.</summary>
    public static Action? UiPointerDown;

    public static Action? UiPointerUp;

    /// <summary>Press and release of a mouse button on the interface within a quarter of a second.</summary>
    public static Action? UiClick;

    public static Action? UiScroll;

    /// <summary>The idle screen shows and no popup covers it.</summary>
    public static bool IsIdleScreenFree => CurrentScreen == ScreenType.Idle && CurrentPopup == ScreenType.None;
}
