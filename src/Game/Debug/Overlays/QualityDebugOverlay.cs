using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Shows the quality tier, and tries another one until the next start.</summary>
public sealed class QualityDebugOverlay : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Quality", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
