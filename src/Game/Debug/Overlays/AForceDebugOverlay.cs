using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Tells whether soft ground keeps the track of the whirlix, and why not.</summary>
public sealed class AForceDebugOverlay : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Tracks", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
