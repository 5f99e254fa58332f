using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Smooth random patterns that are the same on every machine and in every run.</summary>
/// <remarks>
/// The start of a game asks millions of times, before the runtime knows what is worth optimizing. So this method and its
/// callers who paint and plant the land ask for the best code at once.
/// </remarks>
public static class Noise
{
    /// <summary>Soft blobs about one unit wide, 0 to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float At(float x, float y, int seed = 0)
    {
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (u, v) = (Numbers.SmoothStep(x - column), Numbers.SmoothStep(y - row));
        var near = Numbers.Lerp(Hash(column, row, seed), Hash(column + 1, row, seed), u);
        var far = Numbers.Lerp(Hash(column, row + 1, seed), Hash(column + 1, row + 1, seed), u);
        return Numbers.Lerp(near, far, v);
    }

    private static float Hash(int x, int y, int seed)
    {
        var bits = ((uint)x * 0x8DA6B343) ^ ((uint)y * 0xD8163841) ^ ((uint)seed * 0xCB1AB31F);
        bits = (bits ^ (bits >> 15)) * 0x2C1B3C6D;
        bits = (bits ^ (bits >> 12)) * 0x297A2D39;
        return ((bits ^ (bits >> 15)) & 0xFFFFFF) / (float)0x1000000;
    }
}
