namespace Game.World.LandShape;

/// <summary>
/// The steep banks that close the land on all sides, so that no run can leave it. Not even a whirlix that a boost brings to 210 km/h
/// gets up there, and still they are so far from the road that they look like hazy hills.
/// </summary>
internal static class Bluffs
{
    /// <summary>Foot, ledge and top, measured from the road's edge. The land has heights at each of them.</summary>
    public static readonly float[] Offsets = [118, 121, 126];

    /// <summary>The part of their faces that is rock; the land grows over the rest.</summary>
    public const float Bareness = 0.55f;

    /// <summary>How long the banks at both ends of the course are; the road goes up there too.</summary>
    public const float BehindStart = 16;
    public const float BeyondEnd = 4;

    private const float Height = 22;
    private const float HeightAtEnds = 24;

    /// <summary>On the slope before them runs slow down and turn back, instead of stopping dead at the rock.</summary>
    private const float SlopeFoot = 58;
    private const float SlopeHeight = 20;

    /// <summary>Beside the road.</summary>
    public static float At(float x, float z, float offset, int seed)
    {
        var slope = SlopeHeight * Numbers.SmoothStep(SlopeFoot, Offsets[0], offset);
        if (offset <= Offsets[0])
            return slope;

        var height = Height * (0.9f + (0.5f * Noise.At(x / 60, z / 60, seed)));
        return slope + (offset < Offsets[2] ? height * (0.5f + (0.3f * Noise.At(x / 45, z / 45, seed + 1))) : height);
    }

    /// <summary>Where the course begins and ends.</summary>
    public static float At(float z, float startZ, float endZ) =>
        HeightAtEnds * MathF.Max(Numbers.Clamp01((startZ + BehindStart - z) / BehindStart), Numbers.Clamp01((z - endZ + BeyondEnd) / BeyondEnd));
}
