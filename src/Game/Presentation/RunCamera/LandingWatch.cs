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

    private Damped weight;
    private float airborneSeconds;
    private float peak;
    private float fallSpeed;
    private float secondsLeft;

    /// <summary>How much the landing counts, 0 to 1.</summary>
    public float Weight => Numbers.Clamp01(weight.Value);

    public void Update(float delta)
    {
        if (whirlix.IsAirborne)
            Fly(delta);
        else
            Roll();

        secondsLeft = MathF.Max(secondsLeft - delta, 0);
        weight.Follow(secondsLeft > 0 ? 1 : 0, BlendSeconds, delta);
    }

    public void Reset()
    {
        weight.Set(0);
        airborneSeconds = secondsLeft = 0;
    }

    private void Fly(float delta)
    {
        var height = whirlix.Transform.Position.Y;
        peak = airborneSeconds > 0 ? MathF.Max(peak, height) : height;
        airborneSeconds += delta;
        fallSpeed = -whirlix.VerticalSpeed;
    }

    private void Roll()
    {
        var dropped = peak - whirlix.Transform.Position.Y;
        if (airborneSeconds >= ShortestJumpSeconds && dropped >= LowestJumpMetres && fallSpeed >= LeastFallSpeed)
            secondsLeft = CorrectionSeconds;

        airborneSeconds = 0;
    }
}
