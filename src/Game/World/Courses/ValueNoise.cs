namespace Game.World.Courses;

/// <summary>Smooth random values between 0 and 1 over the plane, the same on every machine.</summary>
internal static class ValueNoise
{
    public static float At(float x, float z, int seed)
    {
        var (cellX, cellZ) = ((int)MathF.Floor(x), (int)MathF.Floor(z));
        var (fx, fz) = (Smooth(x - cellX), Smooth(z - cellZ));
        var near = float.Lerp(Corner(cellX, cellZ, seed), Corner(cellX + 1, cellZ, seed), fx);
        var far = float.Lerp(Corner(cellX, cellZ + 1, seed), Corner(cellX + 1, cellZ + 1, seed), fx);
        return float.Lerp(near, far, fz);
    }

    /// <summary>0 up to one end, 1 from the other on, and level at both.</summary>
    public static float Step(float value, float from, float to) => Smooth(Numbers.Clamp01((value - from) / (to - from)));

    private static float Smooth(float t) => t * t * (3 - (2 * t));

    private static float Corner(int x, int z, int seed)
    {
        unchecked
        {
            var hash = ((uint)x * 0x9E3779B1) ^ ((uint)z * 0x85EBCA77) ^ ((uint)seed * 0xC2B2AE3D);
            hash = (hash ^ (hash >> 15)) * 0x2C1B3C6D;
            hash = (hash ^ (hash >> 12)) * 0x297A2D39;
            return (hash ^ (hash >> 15)) * (1f / uint.MaxValue);
        }
    }
}
