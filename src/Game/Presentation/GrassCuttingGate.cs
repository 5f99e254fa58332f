/*
 * Tells whether the whirlix counts as mowing: while it spins on grass fast enough, Evaluate keeps
 * moving a deadline ahead, and the answer stays true until that has passed.
 */
using Engine.Content;
using Game.World.Grass;
using TheOrvanel;

namespace Kestrun.Whirlix.Fx;

/// <summary>Whether the whirlix mows. A short gap in the grass doesn't end it.</summary>
public sealed class GrassCuttingGate(WhirlixController whirlix)
{
    private const double HoldSeconds = 0.1;

    private readonly GrassCutterSettings settings = whirlix.World.Settings<GrassInteractionSettings>().Cutter;

    private double holdUntil = double.NegativeInfinity;

    /// <summary>For the present frame.</summary>
    public bool Evaluate(float minSpeedKmh = 0)
    {
        var now = whirlix.World.Clock.UnscaledTime;
        if (whirlix.IsSpinning && whirlix.IsOnGround && whirlix.GetPlanarSpeedKmh() >= minSpeedKmh
            && GrassAreaQuery.IsOnGrass(whirlix.Transform.Position, settings.CuttingDetectRadius))
            holdUntil = now + HoldSeconds;

        // Grass last found at 5.00 s still gives true at 5.08 and false at 5.12.
        return now <= holdUntil;
    }

    public void Reset() => holdUntil = double.NegativeInfinity;
}
