using Engine.UI;
using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Answers whoever has pressed a hotkey of developers.</summary>
public sealed class DebugNote : DebugOverlay, IFrameUpdate
{
    private const float Seconds = 3;

    /// <summary>In letters.</summary>
    private const float Width = 24;

    private string text = "";
    private double end = double.PositiveInfinity;

    protected override string Title => "Files";

    /// <summary>In the place of what it said before.</summary>
    /// <param name="isKept">It stays until somebody closes it, or there is another answer.</param>
    public static void Show(GameWorld world, string text, bool isKept = false)
    {
        var note = Find<DebugNote>(world) ?? new SceneObject(nameof(DebugNote), world.Scenes.Persistent).Add<DebugNote>();
        (note.text, note.end) = (text, isKept ? double.PositiveInfinity : world.Clock.RealTime + Seconds);
    }

    public void FrameUpdate()
    {
        if (World.Clock.RealTime >= end)
            Close();
    }

    protected override void Draw()
    {
        ImGui.PushTextWrapPos(Width * ImGui.GetFontSize());
        DebugWindows.AddText(text);
        ImGui.PopTextWrapPos();
    }
}
