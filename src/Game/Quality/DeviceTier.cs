using Engine.Content;
using Engine.Platform;

namespace Utilities;

/// <summary>How machines are sorted by what they can draw. Names of graphics processors are parts of them in lower case.</summary>
[SettingsFile("GameSettings/QualityDeviceTierSettings")]
public sealed record QualityDeviceTierSettingsSO
{
    /// <summary>These get the lowest tier; the first ones draw with the processor, the next are very old.</summary>
    public IReadOnlyList<string> SlowGraphics { get; init; } =
    [
        "llvmpipe", "softpipe", "swiftshader", "basic render", "software", "v3d", "videocore",
        "geforce 210", "geforce 310", "geforce 84", "geforce 86", "geforce 94", "geforce 95", "radeon hd 2", "radeon hd 3", "radeon hd 4",
        "adreno 505", "adreno 506", "adreno 508", "adreno 509", "adreno 61", "mali-g31", "mali-g51", "mali-g52", "mali-g57",
    ];

    /// <summary>
    /// These get the highest. Whole series only: the names of makers also stand on old cards and on graphics inside a processor.
    /// </summary>
    public IReadOnlyList<string> FastGraphics { get; init; } =
    [
        "geforce rtx", "geforce gtx 9", "geforce gtx 1", "nvidia rtx", "quadro rtx",
        "radeon rx 4", "radeon rx 5", "radeon rx 6", "radeon rx 7", "radeon rx 9", "radeon rx vega 5", "radeon rx vega 6", "radeon vii",
        "radeon pro w", "arc a", "arc b", "apple m", "adreno 7", "mali-g71", "immortalis", "xclipse",
    ];

    /// <summary>The scores, 0 to 100, at which the tiers above the lowest begin for all others.</summary>
    public IReadOnlyList<float> Thresholds { get; init; } = [28, 42, 60, 78];
}

/// <summary>Chooses the quality that suits a machine, by what the system tells about it.</summary>
public static class DeviceTier
{
    public static QualityLevel Evaluate(SystemInfo system, Vector2 screen, QualityDeviceTierSettingsSO settings)
    {
        var graphics = system.GraphicsName.ToLowerInvariant().Replace("(tm) ", "", StringComparison.Ordinal);
        if (settings.SlowGraphics.Any(graphics.Contains))
            return QualityLevel.Low;

        if (settings.FastGraphics.Any(graphics.Contains))
            return QualityLevel.High;

        var score = Score(system, screen);
        return (QualityLevel)settings.Thresholds.Count(threshold => score >= threshold);
    }

    private static float Score(SystemInfo system, Vector2 screen)
    {
        var computing = Percent(Gigaflops(system.ShaderLevel), 150, 520);
        var memory = Percent(MemoryBandwidth(system), 10, 55);
        var pixels = 100 - Percent(screen.X * screen.Y / 1000, 200, 2000);
        return ((Features(system) * 0.35f) + (computing * 0.25f) + (memory * 0.25f) + (pixels * 0.05f)) / 0.9f;
    }

    private static float Features(SystemInfo system)
    {
        var shaders = system.ShaderLevel switch { >= 50 => 30, >= 45 => 20, >= 35 => 10, _ => 0 };
        return shaders + (system.MemoryMb >= 6000 ? 10 : 0) + (system.HasAstc ? 10 : 0) + (system.HasInstancing ? 10 : 0);
    }

    private static float Gigaflops(int shaderLevel) => shaderLevel switch { >= 60 => 520, >= 50 => 360, >= 45 => 260, >= 35 => 160, _ => 110 };

    /// <summary>In gigabytes a second, guessed by the size of the memory.</summary>
    private static float MemoryBandwidth(SystemInfo system) =>
        Math.Clamp(Math.Clamp(system.MemoryMb / 1000f, 1, 10) * 5.5f * (system.HasAstc ? 1.15f : 1), 8, 55);

    private static float Percent(float value, float low, float high) => Numbers.Clamp01((value - low) / (high - low)) * 100;
}
