using Engine.Content;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.Fx;

/// <summary>Speed lets the copies trail farther, and makes them clearer.</summary>
public sealed record SpinGhostsSettings
{
    /// <summary>Test tools switch it while the game runs.</summary>
    public bool BlurEnabled { get; set; } = true;

    /// <summary>Up to here there are none.</summary>
    public float MinSpeedKmh { get; init; } = 10;

    /// <summary>From here on they trail farthest and are clearest.</summary>
    public float MaxSpeedKmh { get; init; } = 100;

    /// <summary>The trail grows with speed in steps, from this one to <see cref="MaxShutterSpeed"/>. At step 0 there is none.</summary>
    [From(0, to: 128)]
    public int MinShutterSpeed { get; init; }

    [From(0, to: 128)]
    public int MaxShutterSpeed { get; init; } = 8;

    /// <summary>How many copies there are. Those nearest to the whirlix aren't drawn.</summary>
    [From(1, to: 50)]
    public int Samples { get; init; } = 8;

    /// <summary>How far the last copy is behind at the first step.</summary>
    public float MinTrailArcDeg { get; init; } = 25;

    /// <summary>And at the last one.</summary>
    public float MaxTrailArcDeg { get; init; } = 90;

    /// <summary>How clear the last copy is at the least speed. The nearer ones are fainter.</summary>
    [From(0, to: 1)]
    public float MinGhostAlpha { get; init; }

    /// <summary>And at the full one.</summary>
    [From(0, to: 1)]
    public float MaxGhostAlpha { get; init; } = 0.5f;

    /// <summary>In degrees a second. A slower spin shows well without them.</summary>
    public float AngularVelocityCutoff { get; init; } = 30;

    /// <summary>The parts that trail copies. None named: all do.</summary>
    public IReadOnlyList<SpinnerPartSlotKind> SlotWhitelist { get; init; } = [];

    /// <summary>Of the materials of each part, the one whose surfaces are copied. Null copies all of them.</summary>
    [From(0)]
    public int? SubMaterialIndex { get; init; } = 0;

    /// <summary>A file of content/materials. The copies look like it, in the colours of their parts. Otherwise they look like these.</summary>
    public string? BlurMaterialTemplate { get; init; }

    /// <summary>Copies show only the outline of a part that also throws its shadow. That has a fifth of the triangles.</summary>
    public bool IsCoarse { get; init; }

    /// <param name="strength">Of the speed between its bounds, 0 to 1.</param>
    public float TrailArcDegAt(float strength)
    {
        var step = (int)MathF.Round(Numbers.Lerp(MinShutterSpeed, MaxShutterSpeed, strength));
        var (first, last) = (Math.Min(MinShutterSpeed, MaxShutterSpeed), Math.Max(MinShutterSpeed, MaxShutterSpeed));
        return step == 0 ? 0 : Numbers.Lerp(MinTrailArcDeg, MaxTrailArcDeg, first == last ? 1 : Numbers.InverseLerp(first, last, step));
    }
}
