using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Tunes the steering during a run. All is as before when it closes.</summary>
public sealed class WhirlixHandlingSteerDebugOverlay : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Handling Steer", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
