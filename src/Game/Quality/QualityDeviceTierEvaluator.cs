/*
 * Turns a machine's system data and a screen size into a quality tier, a score and a line that
 * explains both. Five measures are each brought to a scale from 0 to 100, then averaged by the
 * weights in the settings. The thresholds turn that average into a tier, and the limits of the
 * matching graphics class have the last word. Nothing is kept between calls, so equal input gives
 * an equal result.
 */
using Engine.Platform;

namespace Utilities.Quality;

/// <param name="CompositeScore">From 0 to 100.</param>
/// <param name="Reason">How it came about, for those who tune the settings.</param>
public sealed record QualityDeviceTierEvaluationResult(QualityLevel BaseTier, float CompositeScore, string Reason);

/// <summary>Chooses the quality that suits a machine, by what the system tells about it.</summary>
public static class QualityDeviceTierEvaluator
{
    public static QualityDeviceTierEvaluationResult Evaluate(SystemInfo system, (int Width, int Height) screen, QualityDeviceTierSettingsSO settings)
    {
        var name = WithoutMarks(system.GraphicsName);
        // The first match in list order wins, so a narrow name part must stand before a broader
        // one that it contains. An empty part would match every name.
        var known = settings.Graphics.FirstOrDefault(each => each.Names.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase)));
        var graphics = known ?? new QualityGpuPerformanceClass { Names = [], MaxBaseTier = settings.MaxUnknownTier };

        var heuristic = Percent(Points(system, settings) + graphics.Points, 0, settings.HeuristicDivisor);
        var alu = Percent(Gigaflops(system.ShaderLevel), settings.AluLow, settings.AluHigh);
        // With the default range, 6000 MB and ASTC give 6 * 5.5 * 1.15 = 37.95, which scores about
        // 62.
        var bandwidth = Percent(MemoryBandwidth(system), settings.BwLow, settings.BwHigh);
        var fill = PercentLeft(screen.Width * screen.Height / 1000f, settings.FillBurdenLow, settings.FillBurdenHigh);
        var scene = PercentLeft(settings.ReferenceSceneAvgMs, settings.SceneMsFast, settings.SceneMsSlow);
        var weights = settings.WHeuristic + settings.WAlu + settings.WBandwidth + settings.WFill + settings.WScene;
        var sum = (heuristic * settings.WHeuristic) + (alu * settings.WAlu) + (bandwidth * settings.WBandwidth) + (fill * settings.WFill)
            + (scene * settings.WScene);
        // Dividing by the sum keeps the score within 0 to 100 though the default weights add up to
        // 0.95. The tiny minimum makes it 0, not NaN, when all weights are 0.
        var score = sum / MathF.Max(weights, 1e-4f);

        // Math.Clamp throws if the lower limit is above the upper one; classes read from JSON are
        // checked for that on loading.
        var tier = (QualityLevel)Math.Clamp((int)TierFor(score, settings), (int)graphics.MinBaseTier, (int)graphics.MaxBaseTier);
        return new QualityDeviceTierEvaluationResult(tier, score, string.Create(
            CultureInfo.InvariantCulture,
            $"{tier} for '{name}': score {score:F1} (Heuristic:{heuristic:F1} ALU:{alu:F1} BW:{bandwidth:F1} FillBurden:{fill:F1} Scene:{scene:F1}), "
                + $"{(known is null ? "unknown graphics" : $"graphics from {graphics.MinBaseTier} to {graphics.MaxBaseTier}")}"));
    }

    /// <summary>
    /// Thresholds must ascend, or a tier between them can't be reached. A score equal to one gets
    /// the higher tier: 42 is Medium by default.
    /// </summary>
    private static QualityLevel TierFor(float score, QualityDeviceTierSettingsSO settings) =>
        score < settings.ThresholdLowMid ? QualityLevel.Low
        : score < settings.ThresholdMedium ? QualityLevel.LowMid
        : score < settings.ThresholdMidHigh ? QualityLevel.Medium
        : score < settings.ThresholdHigh ? QualityLevel.MidHigh
        : QualityLevel.High;

    /// <summary>Drivers of one card differ in them, and in the blanks around them.</summary>
    private static string WithoutMarks(string name) => string.Join(' ', name
        .Replace("(TM)", " ", StringComparison.OrdinalIgnoreCase)
        .Replace("(R)", " ", StringComparison.OrdinalIgnoreCase)
        .Split(' ', StringSplitOptions.RemoveEmptyEntries));

    private static int Points(SystemInfo system, QualityDeviceTierSettingsSO settings)
    {
        var shaders = system.ShaderLevel switch { >= 50 => 3, >= 45 => 2, >= 35 => 1, _ => 0 };
        return shaders + (system.MemoryMb >= settings.RamThresholdMb ? 1 : 0) + (system.HasAstc ? 1 : 0) + (system.HasInstancing ? 1 : 0);
    }

    /// <summary>Guessed by what its shaders can do.</summary>
    private static float Gigaflops(int shaderLevel) => shaderLevel switch { >= 60 => 520, >= 50 => 360, >= 45 => 260, >= 35 => 160, _ => 110 };

    /// <summary>In gigabytes a second, guessed by the size of the memory.</summary>
    private static float MemoryBandwidth(SystemInfo system) =>
        Math.Clamp(Math.Clamp(system.MemoryMb / 1000f, 1, 10) * 5.5f * (system.HasAstc ? 1.15f : 1), 8, 55);

    private static float Percent(float value, float low, float high) => low < high ? Numbers.Clamp01((value - low) / (high - low)) * 100 : 0;

    /// <summary>
    /// Checks the range itself, since 100 minus the 0 that Percent returns for an empty range would
    /// be full marks.
    /// </summary>
    private static float PercentLeft(float value, float low, float high) => low < high ? 100 - Percent(value, low, high) : 0;
}
