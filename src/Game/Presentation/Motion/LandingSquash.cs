namespace Kestrun.Whirlix.Fx;

/// <summary>A landing presses the drawn whirlix flat at once; then it springs back, a little past its own height.</summary>
internal struct LandingSquash
{
    /// <summary>The part of its height that the hardest landing takes.</summary>
    private const float Most = 0.28f;

    private const float Damping = 9;
    private const float Swing = 21;

    /// <summary>What is left after that nobody sees.</summary>
    private const float Seconds = 0.55f;

    private float strength;
    private float seconds;

    public readonly bool IsOver => strength == 0;

    public readonly Vector3 Scale
    {
        get
        {
            var flat = Most * strength * MathF.Exp(-Damping * seconds) * MathF.Cos(Swing * seconds);
            return new Vector3(1 + (flat / 2), 1 - flat, 1 + (flat / 2));
        }
    }

    /// <param name="hardness">0 to 1.</param>
    public void Land(float hardness) => (strength, seconds) = (hardness, 0);

    public void Advance(float delta)
    {
        seconds += delta;
        if (seconds > Seconds)
            strength = 0;
    }
}
