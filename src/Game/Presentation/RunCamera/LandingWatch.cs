using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// Notices the end of a jump. The camera then is still above the whirlix; for a moment it comes down at its own pace
/// instead of being pulled after it.
/// </summary>
internal sealed class LandingWatch(WhirlixController whirlix)
{
    private const float ShortestJumpSeconds = 0.08f;
    private const float LowestJumpMetres = 0.35f;

    /// <summary>Over a crest a fast whirlix leaves the ground too, but hardly falls.</summary>
    private const float LeastFallSpeed = 1;

    private const float CorrectionSeconds = 0.45f;
    private const float BlendSeconds = 0.25f;

    private readonly FlightRecorder flight = new(whirlix);
    private Damped weight;
    private float secondsLeft;

    /// <summary>How much the landing counts, 0 to 1.</summary>
    public float Weight => Numbers.Clamp01(weight.Value);

    public void Update(float delta)
    {
        if (flight.Update(delta) && flight is { Seconds: >= ShortestJumpSeconds, Drop: >= LowestJumpMetres, FallSpeed: >= LeastFallSpeed })
            secondsLeft = CorrectionSeconds;

        secondsLeft = MathF.Max(secondsLeft - delta, 0);
        weight.Follow(secondsLeft > 0 ? 1 : 0, BlendSeconds, delta);
    }

    public void Reset()
    {
        flight.Reset();
        weight.Set(0);
        secondsLeft = 0;
    }
}
