namespace Kestrun.Whirlix.Fx;

/// <summary>A landing presses the drawn whirlix flat at once; then it springs back, a little past its own height.</summary>
internal struct LandingSquash
{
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
            var flat = strength * MathF.Exp(-Damping * seconds) * MathF.Cos(Swing * seconds);
            return new Vector3(1 + (flat / 2), 1 - flat, 1 + (flat / 2));
        }
    }

    /// <param name="squash">The part of its height that it loses.</param>
    public void Land(float squash) => (strength, seconds) = (squash, 0);

    public void Advance(float delta)
    {
        seconds += delta;
        if (seconds > Seconds)
            strength = 0;
    }
}
