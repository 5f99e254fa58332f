/*
 * Adds the QUALITY buttons, which set or release the tier through QualityController, and one
 * System line that shows the current tier and allowed band.
 */
using BrenvicV3;
using Utilities;

namespace Game.Debug.Commands;

/// <summary>What a picture may cost.</summary>
public sealed class QualityOptions(QualityController quality) : IConsoleOptions
{
    public void AddTo(DebugEntries entries)
    {
        Add("Back to Automatic Quality", quality.ClearUserTierOverride);
        // A new enum member gets its button by itself. Each pass has its own tier variable, so the
        // lambdas don't share one.
        foreach (var tier in Enum.GetValues<QualityLevel>())
            Add($"Base Tier {tier}", () => quality.SetBaseTierManually(tier), () => quality.BaseTier == tier);

        Add("Offer Low, Medium and High", quality.ApplyEditorQaAllowedWindow);
        entries.Set(new DebugInfo("Device Quality", "System", () => $"{quality.CurrentTier} / {quality.GetCurrentAllowedBand()}"));

        void Add(string name, Action run, Func<bool>? isOn = null) => entries.Set(new DebugMethod(name, "QUALITY", run) { IsOn = isOn });
    }
}
