using MirelleAPI.Scripts.Builders;
using Scriptables;
using UI.Screens;

namespace Managers.Loader;

/// <summary>
/// Opens and closes screens for everybody who asks the hub. One full screen is open at a time, with popups over it. What can't
/// be made is reported and changes nothing.
/// </summary>
public sealed class ScreenLoader : Component
{
    private const string Container = "UIAssets-UI-Assets";

    private readonly Dictionary<ScreenType, UIScreen> cache = [];
    private readonly List<OpenScreen> open = [];

    [Inject]
    public ScreenDataSO ScreenData { get; set; } = null!;

    public bool IsOpen(ScreenType type) => open.Exists(entry => entry.Type == type);

    public void Open(ScreenType type)
    {
        if (!ScreenData.ScreenKeys.TryGetValue(type, out var settings))
        {
            GameLog.Error($"[ScreenLoader] The screen table has no row for {type}.");
            return;
        }

        if (FindOrMake(type, settings) is not { } screen)
            return;

        if (!settings.IsPopup)
            HideAll(static _ => true);
        else if (settings.OverridePopups)
            HideAll(static entry => entry.Settings.IsPopup);

        open.RemoveAll(entry => entry.Screen == screen);
        open.Add(new OpenScreen(type, settings, screen));
        screen.Show();
        Publish(type, settings);
        GameEvents.ScreenChanged?.Invoke(type);
    }

    /// <summary>Closes the popups of a type; a full screen is left by opening another.</summary>
    public void Close(ScreenType type)
    {
        HideAll(entry => entry.Type == type && entry.Settings.IsPopup);
        GameEvents.CurrentPopup = ScreenType.None;
        GameEvents.ScreenChanged?.Invoke(GameEvents.CurrentScreen);
    }

    /// <summary>Takes over a screen that stood before there was a loader.</summary>
    public void Adopt(ScreenType type, UIScreen screen)
    {
        var settings = ScreenData.ScreenKeys[type];
        cache[type] = screen;
        open.Add(new OpenScreen(type, settings, screen));
        Publish(type, settings);
    }

    protected override void OnCreated()
    {
        if (World.FindFirst<LoadingScreenController>(includeInactive: true) is { } loading)
            Adopt(ScreenType.Loading, loading.Object.Require<UIScreen>());
    }

    protected override void OnEnabled()
    {
        GameEvents.OpenScreen += Open;
        GameEvents.CloseScreen += Close;
        GameEvents.IsScreenOpen += IsOpen;
    }

    protected override void OnDisabled()
    {
        GameEvents.OpenScreen -= Open;
        GameEvents.CloseScreen -= Close;
        GameEvents.IsScreenOpen -= IsOpen;
    }

    private static void Publish(ScreenType type, ScreenSettings settings)
    {
        if (!settings.IsPopup)
            GameEvents.CurrentScreen = type;

        GameEvents.CurrentPopup = settings.IsPopup ? type : ScreenType.None;
    }

    private UIScreen? FindOrMake(ScreenType type, ScreenSettings settings)
    {
        if (cache.TryGetValue(type, out var cached) && cached.Exists())
            return cached;

        try
        {
            var screen = ProjectBuilder.GetUIAsset(Container, settings.Key).Require<UIScreen>();
            if (!settings.DestroyOnDisable)
                cache[type] = screen;

            return screen;
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, $"[ScreenLoader] {type} can't be opened.");
            return null;
        }
    }

    /// <summary>The last opened first.</summary>
    private void HideAll(Predicate<OpenScreen> isMeant)
    {
        for (var i = open.Count - 1; i >= 0; i--)
        {
            var entry = open[i];
            if (!isMeant(entry))
                continue;

            open.RemoveAt(i);
            if (entry.Screen.Exists())
                entry.Screen.Hide(entry.Settings.DestroyOnDisable);
        }
    }

    private sealed record OpenScreen(ScreenType Type, ScreenSettings Settings, UIScreen Screen);
}
