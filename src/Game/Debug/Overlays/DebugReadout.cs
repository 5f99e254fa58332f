using Engine.UI;
using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>An overlay that tells how things are, slowly enough to read it.</summary>
public abstract class DebugReadout : DebugOverlay
{
    private const float Interval = 0.15f;

    /// <summary>In letters. A window that changed its size all the time would come over others.</summary>
    protected const float Width = 11.5f;

    private string text = "";
    private double writtenAt = double.MinValue;

    /// <summary>As many as it needs at most.</summary>
    protected abstract int Lines { get; }

    protected override void Draw()
    {
        if (World.Clock.RealTime >= writtenAt + Interval)
            (text, writtenAt) = (Describe(), World.Clock.RealTime);

        var (left, top) = (ImGui.GetCursorPosX(), ImGui.GetCursorPosY());
        var room = new Vector2(Width * ImGui.GetFontSize(), Lines * ImGui.GetTextLineHeight());
        ImGui.PushTextWrapPos(left + room.X);
        DebugWindows.AddText(text);
        ImGui.PopTextWrapPos();
        ImGui.SetCursorPosY(top);
        ImGui.Dummy(room);
    }

    /// <summary>Lines of text.</summary>
    protected abstract string Describe();
}
