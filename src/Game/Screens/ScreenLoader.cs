using Engine.Content;
using Engine.UI;
using Game.UI;
using MirelleAPI.Scripts.Builders;
using QuarletSDK.ParameterSystem;
using Scriptables;
using UI.Screens;

namespace Managers.Loader;

/// <summary>
/// Opens and closes screens for everybody who asks the hub. One full screen is open at a time, with popups over it. What can't
/// be made is reported and changes nothing.
/// </summary>
public sealed class ScreenLoader : Component
{
    internal const string Container = "UIAssets-UI-Assets";

    /// <summary>Loading, transition and connection screens lie above all popups.</summary>
    private const int FirstOverlayOrder = 100;

    /// <summary>By the names of their templates.</summary>
    private readonly Dictionary<string, UIScreen> kept = [];

    private readonly List<OpenScreen> open = [];
    private SettingsStore? files;

    [Inject]
    public ScreenDataSO ScreenData { get; set; } = null!;

    /// <summary>The screen that somebody asked for last.</summary>
    [Inject("ScreenType")]
    public GenericParameter<ScreenType> Asked { get; set; } = null!;

    public bool IsOpen(ScreenType type) => open.Exists(entry => entry.Type == type);

    public void Open(ScreenType type)
    {
        Asked.Value = type;
        if (!ScreenData.ScreenKeys.TryGetValue(type, out var settings))
        {
            GameLog.Error($"[ScreenLoader] The screen table has no row for {type}.");
            return;
        }

        if (TryFindOrMake(type, settings) is not { } screen)
            return;

        MakeRoom(type, settings);
        open.RemoveAll(entry => entry.Screen == screen);
        if (settings.IsPopup)
            Lift(screen);

        open.Add(new OpenScreen(type, settings, screen));
        Show(type, screen, settings);
        CoverScreens();
        Publish(type, settings);
        GameEvents.ScreenChanged.Raise(type);
    }

    /// <summary>
    /// Makes a screen that will open soon, and shows it for some frames below whatever covers the window, so that it is
    /// painted when it opens. Fails when the screen can't be made.
    /// </summary>
    public async Task PrepareAsync(ScreenType type, int frames)
    {
        var screen = ScreenData.ScreenKeys.TryGetValue(type, out var settings)
            ? FindOrMake(settings)
            : throw new ContentException($"settings/ScreenData.json has no row for {type}.");
        // What still waits for its entry would not be painted.
        foreach (var animator in screen.Object.GetAllInChildren<ScreenAnimator>())
            animator.Finish();

        for (var i = 0; i < frames; i++)
            await World.Tasks.NextFrame(DestroyToken);

        // Nobody was to see it, so it doesn't fade.
        if (screen.Exists() && !IsOpen(type))
            screen.Object.IsActiveSelf = false;
    }

    /// <summary>Closes the popups of a type. A full screen is left by opening another.</summary>
    public void Close(ScreenType type)
    {
        Hide(entry => entry.Type == type && entry.Settings.IsPopup);
        CoverScreens();
        GameEvents.CurrentPopup = FindPopup();
        GameEvents.ScreenChanged.Raise(GameEvents.CurrentScreen);
    }

    protected override void OnCreated()
    {
        files = World.Find<SettingsStore>();
        // It stood before there was a loader.
        if (World.FindFirst<LoadingScreenController>(includeInactive: true) is not { } loading)
            return;

        var screen = loading.Object.Require<UIScreen>();
        var settings = ScreenData.ScreenKeys[ScreenType.Loading];
        screen.Show(settings);
        kept[settings.Key] = screen;
        open.Add(new OpenScreen(ScreenType.Loading, settings, screen));
        Publish(ScreenType.Loading, settings);
    }

    protected override void OnEnabled()
    {
        GameEvents.OpenScreen += Open;
        GameEvents.CloseScreen += Close;
        GameEvents.IsScreenOpen += IsOpen;
        GameEvents.SelectPanel += KeepPanel;
        files?.Changed += Renew;
    }

    protected override void OnDisabled()
    {
        GameEvents.OpenScreen -= Open;
        GameEvents.CloseScreen -= Close;
        GameEvents.IsScreenOpen -= IsOpen;
        GameEvents.SelectPanel -= KeepPanel;
        files?.Changed -= Renew;
    }

    private static void KeepPanel(PanelType panel) => GameEvents.CurrentPanel = panel;

    /// <summary>Other settings may put other things on a screen, or let it behave in another way.</summary>
    private void Renew()
    {
        for (var i = 0; i < open.Count; i++)
            open[i] = open[i] with { Settings = ScreenData.ScreenKeys.GetValueOrDefault(open[i].Type, open[i].Settings) };

        CoverScreens();
        foreach (var (key, screen) in kept.Where(static entry => entry.Value.Exists() && entry.Value.IsMadeOfSettings).ToList())
        {
            kept.Remove(key);
            var shown = open.Find(entry => entry.Screen == screen);
            // One that can't be made any more stays as it was.
            if (shown is not null && TryFindOrMake(shown.Type, shown.Settings) is null)
            {
                kept[key] = screen;
                continue;
            }

            screen.Object.Destroy();
            if (shown is null)
                continue;

            open.Remove(shown);
            Open(shown.Type);
        }
    }

    /// <summary>While it begins, its parts still read in the hub where the player comes from.</summary>
    private static void Show(ScreenType type, UIScreen screen, ScreenSettings settings)
    {
        try
        {
            screen.Show(settings);
        }
        catch (Exception exception)
        {
            // The last one has made room already, so the player gets what there is of this one.
            GameLog.Exception(exception, $"[ScreenLoader] Not all of {type} has begun.");
        }
    }

    private void MakeRoom(ScreenType type, ScreenSettings settings)
    {
        if (settings.IsPopup)
            Hide(entry => settings.OverridePopups && entry.Settings.IsPopup);
        else
            Hide(entry => type != ScreenType.Loading || !entry.Settings.IsPopup);
    }

    private void CoverScreens()
    {
        var isCovered = open.Exists(static entry => entry.Settings.CoversScreen);
        foreach (var entry in open)
        {
            if (!entry.Settings.IsPopup && entry.Screen.Exists())
                entry.Screen.IsCovered = isCovered;
        }
    }

    /// <summary>The one that was opened last.</summary>
    private ScreenType FindPopup() => open.FindLast(static entry => entry.Settings.IsPopup)?.Type ?? ScreenType.None;

    private void Publish(ScreenType type, ScreenSettings settings)
    {
        if (!settings.IsPopup)
            GameEvents.CurrentScreen = type;

        // A screen may have opened a popup while it began.
        if (type != ScreenType.Loading)
            GameEvents.CurrentPopup = FindPopup();
    }

    private UIScreen? TryFindOrMake(ScreenType type, ScreenSettings settings)
    {
        try
        {
            return FindOrMake(settings);
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, $"[ScreenLoader] {type} can't be opened.");
            return null;
        }
    }

    private UIScreen FindOrMake(ScreenSettings settings)
    {
        if (kept.TryGetValue(settings.Key, out var known) && known.Exists())
            return known;

        var screen = ProjectBuilder.GetUIAsset(Container, settings.Key).Require<UIScreen>();
        if (!settings.DestroyOnDisable)
            kept[settings.Key] = screen;

        return screen;
    }

    /// <summary>Puts a popup above those that are open, although it may be older.</summary>
    private void Lift(UIScreen screen)
    {
        var canvas = screen.Object.Require<Canvas>();
        if (canvas.SortingOrder >= FirstOverlayOrder)
            return;

        canvas.SortingOrder = 1 + open
            .Where(static entry => entry.Settings.IsPopup && entry.Screen.Exists())
            .Select(static entry => entry.Screen.Object.Require<Canvas>().SortingOrder)
            .Where(static order => order < FirstOverlayOrder)
            .DefaultIfEmpty()
            .Max();
    }

    /// <summary>The last opened first.</summary>
    private void Hide(Predicate<OpenScreen> isMeant)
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
