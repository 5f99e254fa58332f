using ImGuiNET;

namespace Game.Debug.Overlays;

/// <summary>Sets the upgrade levels of whirlix and launcher.</summary>
public sealed class SetSpinnerLauncherLevelsDebugOverlay : DebugOverlay
{
    protected override void Draw()
    {
        ImGui.Begin("Set Spinner Level", ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.End();
    }
}
