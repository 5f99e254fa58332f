using ImGuiNET;
using Utilities;

namespace Game.Debug.Overlays;

/// <summary>Shows how much a picture may cost, and tries less or more until the next start.</summary>
public sealed class QualityDebugOverlay : DebugOverlay
{
    protected override string Title => "Quality";

    protected override void Draw()
    {
        var quality = World.Get<QualityController>();
        var current = $"{quality.GetCurrentAllowedBand()}".ToLowerInvariant();
        ImGui.TextUnformatted($"band={current}  Current={quality.CurrentTier}  Base={quality.BaseTier}");
        for (var band = QualityBand.Low; band <= QualityBand.High; band++)
        {
            if (band > QualityBand.Low)
                ImGui.SameLine();

            if (DrawButton($"{band}"))
                quality.SetUserTierOverride(quality.AllowedTiers[(int)band], persist: false);
        }
    }
}
