using System.Runtime.CompilerServices;

namespace Game.World.Ground;

/// <summary>What breaks up wide land of one kind. It is only painted, so it costs nothing while one plays.</summary>
internal static class LandPatterns
{
    /// <summary>
    /// How much of the way from one dune to the next leads up. Wind and sun come from behind the player's left shoulder.
    /// </summary>
    private const float Crest = 0.55f;

    /// <summary>Linear light on the two sides of a dune. Into the shade only the blue of the sky falls.</summary>
    private static readonly Vector4 Lit = new(0.34f, 0.3f, 0.22f, 0);
    private static readonly Vector4 Shaded = new(-0.68f, -0.46f, -0.06f, 0);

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

    /// <summary>Low dunes that one wind has blown, with calm land between them: what to multiply a colour with.</summary>
    /// <param name="strength">0 to 1.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector4 Dunes(float x, float z, float strength)
    {
        // Their crests run along the course rather than across it, where they would look like terraces from the road.
        var (downwind, aside) = ((0.8f * x) + (0.6f * z), (0.8f * z) - (0.6f * x));
        var along = (downwind / 13) + (1.6f * Noise.At(x / 30, z / 30, 73)) + (0.5f * Noise.At(x / 9, z / 9, 77));
        var dune = MathF.Floor(along);
        var wave = along - dune;

        // Each begins and ends where it likes, so no two are of one size.
        strength *= Numbers.SmoothStep(0.28f, 0.62f, Noise.At(aside / 17, (dune * 7.3f) + 0.5f, 74));
        var lee = Numbers.SmoothStep(Crest - 0.08f, Crest + 0.08f, wave);
        return Vector4.One + (Lit * (strength * (1 - lee) * Numbers.SmoothStep(wave / Crest)))
            + (Shaded * (strength * lee * Numbers.SmoothStep((1 - wave) / (1 - Crest))));
    }

    /// <summary>Pastures of lush and dry grass and of buttercups, with the narrow tracks of sheep: what to multiply a colour with.</summary>
    /// <param name="strength">0 to 1.</param>
    /// <param name="shade">0 to 1. All grass is lush there, and no buttercups open.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector4 Pastures(float x, float z, float strength, float shade)
    {
        var sun = 1 - shade;
        var grass = Vector4.Lerp(Lush, Dry, sun * Numbers.SmoothStep(0.35f, 0.65f, Noise.At(x / 13, z / 13, 75)));
        grass = Vector4.Lerp(grass, Buttercups, sun * Numbers.SmoothStep(0.6f, 0.7f, Noise.At(x / 9, z / 9, 76)));

        // A line of equal height in a soft pattern wanders like an animal that knows its way.
        var fromTrack = MathF.Abs(Noise.At(x / 24, z / 24, 78) - 0.5f);
        return Vector4.Lerp(Vector4.One, Vector4.Lerp(grass, Trodden, Numbers.SmoothStep(0.024f, 0.01f, fromTrack)), strength);
    }
}
