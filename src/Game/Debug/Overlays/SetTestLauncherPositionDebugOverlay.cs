using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Puts the launcher anywhere on the course.</summary>
public sealed class SetTestLauncherPositionDebugOverlay : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Set Test Launcher Position", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
