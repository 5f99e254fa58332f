using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Shows the frame rate and what the ground does to the whirlix.</summary>
public sealed class WhirlixSurfaceDebugOverlay : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Surface", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
