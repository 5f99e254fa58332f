namespace Game.World.Grass;

/// <summary>How blades go down below something and come up behind it: like springs that swing once past their place.</summary>
internal static class GrassRise
{
    /// <summary>After which they stand still again.</summary>
    public const float Seconds = 1;

    private const float PressSeconds = 0.2f;
    private const float Damping = 4.2f;
    private const float Swing = 6.4f;

    /// <summary>What is left of a bend so long after it was let go: 1 at first, a little below 0 at half a second, 0 in the end.</summary>
    public static float Bent(float seconds)
    {
        var (sin, cos) = MathF.SinCos(Swing * seconds);
        // The end of the swing is too small to be seen, but would still be a jerk.
        var rest = Numbers.SmoothStep(Seconds, Seconds * 0.6f, seconds);
        return MathF.Exp(-Damping * seconds) * (cos + (Damping / Swing * sin)) * rest;
    }

    /// <summary>The part of its strength with which something presses that stands there for so long.</summary>
    public static float Press(float seconds) => Numbers.SmoothStep(0, PressSeconds, seconds);
}
