using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// Notices that the whirlix comes down from a height, or skips. The camera then takes its time, until a moment after the
/// landing, instead of stopping as hard.
/// </summary>
internal sealed class LandingWatch(WhirlixController whirlix)
{
    private const float LeastFallSpeed = 1;
    private const float SecondsAfterLanding = 0.45f;
    private const float BlendSeconds = 0.25f;

    private Damped weight;
    private Damped relief;
    private float secondsLeft;
    private bool isFromRamp;

    /// <summary>How much the landing counts, 0 to 1.</summary>
    public float Weight => Numbers.Clamp01(weight.Value);

    /// <summary>The same after a real flight off a ramp, from the landing on: by then the whirlix may head elsewhere.</summary>
    public float Relief => Numbers.Clamp01(relief.Value);

    public void Update(float delta)
    {
        var isComingDown = whirlix.Skip.IsOn || (whirlix.IsAirborne && whirlix.VerticalSpeed <= -LeastFallSpeed);
        secondsLeft = isComingDown ? SecondsAfterLanding : MathF.Max(secondsLeft - delta, 0);
        isFromRamp = secondsLeft > 0 && (isFromRamp || whirlix.Flight.IsReal);
        weight.Follow(secondsLeft > 0 ? 1 : 0, BlendSeconds, delta);
        relief.Follow(isFromRamp && !whirlix.IsAirborne ? 1 : 0, BlendSeconds, delta);
    }

    public void Reset()
    {
        weight.Set(0);
        relief.Set(0);
        secondsLeft = 0;
        isFromRamp = false;
    }
}
