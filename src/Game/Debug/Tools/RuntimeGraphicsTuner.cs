using Game.Debug.Overlays;
using ImGuiNET;

namespace Game.Debug.Tools;

/// <summary>"Graphic Tuner": changes what a picture may cost while the game runs.</summary>
public sealed class RuntimeGraphicsTuner : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Graphic Tuner", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
