using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// Notices that the whirlix comes down from a ramp, or skips. The camera then takes its time: it stays above the place of the
/// landing and sinks down to the whirlix after it, instead of stopping as hard.
/// </summary>
internal sealed class LandingWatch(WhirlixController whirlix)
{
    private const float LeastFallSpeed = 1;
    private const float SecondsAfterLanding = 0.45f;
    private const float BlendSeconds = 0.25f;

    private Damped weight;
    private float secondsLeft;

    /// <summary>How much the landing counts, 0 to 1.</summary>
    public float Weight => Numbers.Clamp01(weight.Value);

    public void Update(float delta)
    {
        var isComingDown = whirlix.Skip.IsOn || (whirlix.Flight.IsOn && whirlix.VerticalSpeed <= -LeastFallSpeed);
        secondsLeft = isComingDown ? SecondsAfterLanding : MathF.Max(secondsLeft - delta, 0);
        weight.Follow(secondsLeft > 0 ? 1 : 0, BlendSeconds, delta);
    }

    public void Reset()
    {
        weight.Set(0);
        secondsLeft = 0;
    }
}
