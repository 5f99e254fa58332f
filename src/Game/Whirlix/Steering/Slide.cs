using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>
/// On slippery ground the top turns as everywhere, but its way only follows later. So one drifts through bends, steers before they come and
/// lets go before they end.
/// </summary>
public sealed class Slide(WhirlixMotion motion, SurfaceTracker surface, GameWorld world) : RunPart
{
    private readonly WhirlixSurfacePhysicsCatalogSO catalog = world.Settings<WhirlixSurfacePhysicsCatalogSO>();

    /// <summary>In which the way follows now. It changes softly from one ground to the next.</summary>
    private float lagSeconds;

    /// <summary>By how much the top has turned further than its way, to the right.</summary>
    public float Degrees { get; private set; }

    /// <param name="before">The velocity before this step steered it.</param>
    /// <param name="delta">Seconds of the step.</param>
    public void Apply(Vector3 before, float delta)
    {
        // In a flight it steers as ever.
        var lag = motion.IsThrown ? 0 : catalog.SlideSecondsOf(surface.CurrentSurfaceType);
        lagSeconds = Numbers.MoveTowards(lagSeconds, lag, delta);
        if (lagSeconds == 0 && Degrees == 0)
            return;

        var steered = motion.Velocity;
        Degrees += Vectors.SignedAngle(before.Planar(), steered.Planar(), Vector3.UnitY);
        Degrees = Math.Clamp(Degrees, -catalog.MostSlideDegrees, catalog.MostSlideDegrees);
        var turn = lagSeconds > 0 ? Degrees * Smoothing.Share(1 / lagSeconds, delta) : Degrees;
        Degrees -= turn;
        motion.Velocity = Vector3.Transform(before.Planar(), Rotations.AngleAxis(turn, Vector3.UnitY)) with { Y = steered.Y };
    }

    public override void Reset() => lagSeconds = Degrees = 0;
}
