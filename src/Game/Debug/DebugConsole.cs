using Autofac;
using BrenvicV3;
using Engine.Platform;
using Engine.Preferences;
using Engine.UI;
using Game.Debug.Commands;
using Game.Debug.Overlays;
using Game.UI;
using Managers.Installer;

namespace Game.Debug;

/// <summary>
/// The window over the running game where developers press what <see cref="DebugEntries"/> offers, and read its values. Some of it gives
/// rewards, so players never get to it: it takes <c>./play --debug</c>, or the password that the settings ask for.
/// </summary>
/// <remarks>While it is closed there is only the small button that opens it, and on other devices not even that.</remarks>
public sealed class DebugConsole : Component
{
    /// <summary>The game's own options.</summary>
    public const string MainGroup = "Default";

    /// <summary>Above all screens, films and the ring of the focus.</summary>
    private const int SortingOrder = 1001;

    private DebugConsoleHabits habits = null!;
    private SceneObject opener = null!;
    private DebugConsoleWindow? window;

    /// <param name="isForced">Also on a device that has not been unlocked.</param>
    public static void AddTo(GameWorld world, bool isForced)
    {
        GameEvents.OpenDebugConsole += Offer;
        world.Get<Application>().Quitting += () => GameEvents.OpenDebugConsole -= Offer;
        if (isForced || new DebugConsoleUnlockStore(world.Get<PreferenceStore>()).IsUnlocked())
            Offer();

        void Offer()
        {
            if (world.FindFirst<DebugConsole>() is null)
                new SceneObject("Debug console", world.Scenes.Persistent).Add<DebugConsole>();
        }
    }

    public void Open()
    {
        // What holds the game back while it is open would stay for good.
        if (window is not null || !World.Get<DebugWindows>().CanOpen)
            return;

        window = new DebugConsoleWindow(habits);
        DebugConsoleState.IsDebugConsoleOpen = true;
        opener.IsActiveSelf = false;
        World.Get<DebugWindows>().Drawing += Draw;
        Log.Written += window.ShowLine;
    }

    /// <summary>Before the device goes back to a player.</summary>
    public void Lock()
    {
        new DebugConsoleUnlockStore(World.Get<PreferenceStore>()).Lock();
        CloseOverlays();
        Object.Destroy();
    }

    internal static void Run(DebugMethod method)
    {
        try
        {
            method.Run();
        }
        catch (Exception exception)
        {
            GameLog.Exception(exception, $"[Debug] '{method.Name}' failed.");
        }
    }

    protected override void OnCreated()
    {
        GameLog.SetEnabled(true);
        habits = DebugConsoleHabits.Load();
        opener = AddOpener();
        Object.Add<DebugHotkeys>();
        AddOptions().Forget("The options of the debug console");
    }

    protected override void OnDisabled() => Close();

    /// <summary>At the left edge, where neither idle screen nor run show anything.</summary>
    private SceneObject AddOpener()
    {
        var canvas = new SceneObject("Opener", Transform).Add(new Canvas { SortingOrder = SortingOrder }).Rect.Fill();
        var tab = WindowSide.Left(canvas).AddImage("Tab", new BoxSprite(Theme.Ink with { A = 0.7f }, radius: 20)).Rect.At(-20, 1150, 150, 64);
        tab.AddText("Word", "Debug", Theme.Plain(34)).Rect.Fill(left: 20);
        var touch = TapArea.Add(tab, "Touch");
        touch.Rect.Fill(0, -20, -20, -20);
        touch.Tapped += Open;
        return canvas.Object;
    }

    private void CloseOverlays()
    {
        foreach (var overlay in World.FindAll<DebugOverlay>())
            overlay.Close();
    }

    /// <summary>When the game starts anew it has other services, and these have other options.</summary>
    private async Task AddOptions()
    {
        IContainer? services = null;
        while (true)
        {
            await World.Tasks.Until(() => ManagerInstaller.MainContainer is { } current && current != services, DestroyToken);
            if (services is not null)
                CloseOverlays();

            services = ManagerInstaller.MainContainer!;
            if (BrenvicAPI.Debug is not { } entries)
                continue;

            foreach (var options in services.Resolve<IEnumerable<IConsoleOptions>>())
                options.AddTo(entries);
        }
    }

    private void Close()
    {
        if (window is null)
            return;

        Log.Written -= window.ShowLine;
        World.Get<DebugWindows>().Drawing -= Draw;
        opener.IsActiveSelf = true;
        DebugConsoleState.IsDebugConsoleOpen = false;
        window = null;
        habits.Save();
    }

    private void Draw()
    {
        if (!window!.Draw())
            Close();
    }
}
