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

    private Vector2? place;
    private float bottom;

    protected abstract string Title { get; }

    /// <summary>Shows it, or takes it away.</summary>
    public static void Toggle<T>(GameWorld world) where T : DebugOverlay, new()
    {
        if (world.FindFirst<T>() is { } shown)
            shown.Object.Destroy();
        else
            new SceneObject(typeof(T).Name, world.Scenes.Persistent).Add<T>();
    }

    protected void Close() => Object.Destroy();

    protected override void OnEnabled() => World.Get<DebugWindows>().Drawing += DrawWindow;

    protected override void OnDisabled() => World.Get<DebugWindows>().Drawing -= DrawWindow;

    /// <summary>Called once a frame, unless it is folded up, to fill the window with calls of ImGui.</summary>
    protected abstract void Draw();

    /// <summary>A button for what was typed. The Enter key does the same.</summary>
    protected static bool DrawApply() =>
        ImGui.Button("Apply", new Vector2(6, 2) * ImGui.GetFontSize()) || (ImGui.IsWindowFocused() && ImGui.IsKeyPressed(ImGuiKey.Enter));

    /// <summary>A field for a number, as wide as all others.</summary>
    protected static void NextField() => ImGui.SetNextItemWidth(9 * ImGui.GetFontSize());

    private void DrawWindow()
    {
        place ??= new Vector2(Gap, World.FindAll<DebugOverlay>().Max(static other => other.bottom) + Gap);
        var isShown = true;
        // ImGui forgets all places when the letters get another size.
        ImGui.SetNextWindowPos(place.Value, ImGuiCond.Appearing);
        ImGui.SetNextWindowBgAlpha(0.72f);
        if (ImGui.Begin(Title, ref isShown, ImGuiWindowFlags.AlwaysAutoResize | ImGuiWindowFlags.NoFocusOnAppearing))
            Draw();

        place = ImGui.GetWindowPos();
        bottom = place.Value.Y + ImGui.GetWindowHeight();
        ImGui.End();
        if (!isShown)
            Close();
    }
}
