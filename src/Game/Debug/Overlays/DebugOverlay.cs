using BrenvicV3;
using Engine.UI;
using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>
/// A small window over the game for developers. It exists only while it is switched on, so all others cost nothing. The mouse moves it by its title,
/// which also folds it up and closes it.
/// </summary>
public abstract class DebugOverlay : Component
{
    /// <summary>Between overlays, and to the edges of the game's window.</summary>
    private const float Gap = 8;

    /// <summary>Null until ImGui has measured what stands in it, which takes a frame.</summary>
    private Rect? area;

    protected abstract string Title { get; }

    /// <summary>The button of the debug console that shows it, or takes it away.</summary>
    public static DebugMethod Option<T>(string name, GameWorld world, string category = DebugConsole.MainGroup) where T : DebugOverlay, new() =>
        new(name, category, () => Toggle<T>(world)) { IsOn = () => IsShown<T>(world) };

    /// <summary>Shows it, or takes it away.</summary>
    public static void Toggle<T>(GameWorld world) where T : DebugOverlay, new() => Show<T>(world, !IsShown<T>(world));

    public static void Show<T>(GameWorld world, bool isShown) where T : DebugOverlay, new()
    {
        if (!isShown)
            Find<T>(world)?.Close();
        else if (!IsShown<T>(world))
            new SceneObject(typeof(T).Name, world.Scenes.Persistent).Add<T>();
    }

    public static bool IsShown<T>(GameWorld world) where T : DebugOverlay => Find<T>(world) is not null;

    /// <summary>Somebody doesn't want it any more.</summary>
    protected internal virtual void Close() => Object.Destroy();

    protected override void OnEnabled() => World.Get<DebugWindows>().Drawing += DrawWindow;

    protected override void OnDisabled() => World.Get<DebugWindows>().Drawing -= DrawWindow;

    /// <summary>Called once a frame, unless it is folded up, to fill the window with calls of ImGui.</summary>
    protected abstract void Draw();

    protected static bool DrawButton(string name) => ImGui.Button(name, new Vector2(5, 1.6f) * ImGui.GetFontSize());

    /// <summary>A button for what was typed. The Enter key at the end of a number does the same.</summary>
    protected static bool DrawApply() =>
        DrawButton("Apply") || (ImGui.IsWindowFocused() && ImGui.GetIO().WantTextInput && ImGui.IsKeyPressed(ImGuiKey.Enter));

    /// <summary>Gives the next field for a number the width that all have.</summary>
    protected static void NextField() => ImGui.SetNextItemWidth(9 * ImGui.GetFontSize());

    protected static T? Find<T>(GameWorld world) where T : DebugOverlay =>
        world.Scenes.Persistent.Roots.Select(static root => root.Get<T>()).FirstOrDefault(static found => found is not null);

    private void DrawWindow()
    {
        var isShown = true;
        // ImGui forgets all places when the letters get another size. Until there is one, nobody sees the window.
        ImGui.SetNextWindowPos(area is { } known ? known.Min : ImGui.GetIO().DisplaySize, ImGuiCond.Appearing);
        // The title stands between two buttons, whatever else is in the window.
        ImGui.SetNextWindowSizeConstraints(new Vector2(ImGui.CalcTextSize(Title).X + (4 * ImGui.GetFontSize()), 0), new Vector2(float.MaxValue));
        // Where many are open they lie over each other.
        ImGui.SetNextWindowBgAlpha(0.85f);
        if (ImGui.Begin(Title, ref isShown, ImGuiWindowFlags.AlwaysAutoResize | ImGuiWindowFlags.NoFocusOnAppearing))
            Draw();

        var (place, size) = (ImGui.GetWindowPos(), ImGui.GetWindowSize());
        if (area is null && !ImGui.IsWindowAppearing())
        {
            place = FindRoom(size);
            ImGui.SetWindowPos(place);
        }

        if (!ImGui.IsWindowAppearing())
            area = new Rect(place.X, place.Y, size.X, size.Y);

        ImGui.End();
        if (!isShown)
            Close();
    }

    /// <summary>As far up as possible, beside or below other overlays and what players and testers press.</summary>
    private Vector2 FindRoom(Vector2 size)
    {
        var window = ImGui.GetIO().DisplaySize;
        var taken = World.FindAll<DebugOverlay>().Select(static other => other.area).OfType<Rect>().ToList();
        // The buttons for settings and another try, and the one that opens the console.
        taken.Add(new Rect(window.X - (0.1f * window.Y), 0, 0.1f * window.Y, 0.15f * window.Y));
        taken.Add(new Rect(0, 0.6f * window.Y, 0.08f * window.Y, 0.04f * window.Y));
        var places =
            from y in taken.Select(static other => other.Top + Gap).Prepend(Gap).Order()
            from x in taken.Select(static other => other.Right + Gap).Prepend(Gap).Order()
            where x + size.X <= window.X && y + size.Y <= window.Y
            where !taken.Exists(other => x < other.Right && other.X < x + size.X && y < other.Top && other.Y < y + size.Y)
            select new Vector2(x, y);
        return places.FirstOrDefault(new Vector2(Gap));
    }
}
