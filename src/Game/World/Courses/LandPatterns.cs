using System.Runtime.CompilerServices;

namespace Game.World.Courses;

/// <summary>What breaks up wide land of one kind. It is only painted, so it costs nothing while one plays.</summary>
internal static class LandPatterns
{
    /// <summary>The sun stands behind and left of the player, so a dune shows its lit side first.</summary>
    private const float Crest = 0.62f;

    /// <summary>Linear light on the two sides of a dune. Into the shade only the blue of the sky falls.</summary>
    private static readonly Vector4 Lit = new(0.5f, 0.46f, 0.36f, 0);
    private static readonly Vector4 Shaded = new(-1, -0.84f, -0.5f, 0);

    private static readonly Vector4 Lush = new(0.6f, 0.82f, 0.8f, 1);
    private static readonly Vector4 Dry = new(1.25f, 1.07f, 0.85f, 1);
    private static readonly Vector4 Buttercups = new(1.38f, 1.08f, 0.68f, 1);
    private static readonly Vector4 Trodden = new(1.6f, 1.2f, 1, 1);

    /// <summary>Waves across the course that wander and fade, -1 to 1.</summary>
    public static float Ripples(float x, float z)
    {
        var bent = z + (0.35f * x) + (3.2f * Noise.At(x / 6, z / 6, 71));
        return MathF.Sin(bent * (MathF.Tau / 1.7f)) * Numbers.SmoothStep(0.3f, 0.7f, Noise.At(x / 9, z / 9, 72));
    }

    /// <summary>Low dunes that wander and fade: what to multiply a colour with.</summary>
    /// <param name="strength">0 to 1.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector4 Dunes(float x, float z, float strength)
    {
        var along = (((0.85f * z) + (0.5f * x)) / 6.5f) + (1.1f * Noise.At(x / 14, z / 14, 73));
        var wave = along - MathF.Floor(along);
        strength *= Numbers.SmoothStep(0.2f, 0.5f, Noise.At(x / 16, z / 16, 74));
        return Vector4.One + (wave < Crest ? Lit * (strength * wave * wave / (Crest * Crest)) : Shaded * (strength * (1 - wave) / (1 - Crest)));
    }

    /// <summary>Pastures of lush and dry grass and of buttercups, with the narrow tracks of sheep: what to multiply a colour with.</summary>
    /// <param name="strength">0 to 1.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector4 Pastures(float x, float z, float strength)
    {
        var grass = Vector4.Lerp(Lush, Dry, Numbers.SmoothStep(0.35f, 0.65f, Noise.At(x / 13, z / 13, 75)));
        grass = Vector4.Lerp(grass, Buttercups, Numbers.SmoothStep(0.6f, 0.7f, Noise.At(x / 9, z / 9, 76)));

        // A line of equal height in a soft pattern wanders like an animal that knows its way.
        var fromTrack = MathF.Abs(Noise.At(x / 24, z / 24, 78) - 0.5f);
        return Vector4.Lerp(Vector4.One, Vector4.Lerp(grass, Trodden, Numbers.SmoothStep(0.024f, 0.01f, fromTrack)), strength);
    }
}
