using Engine.Content;
using Game.World.Grass;
using TheOrvanel;

namespace Kestrun.Whirlix.Fx;

/// <summary>Whether the whirlix mows. A short gap in the grass doesn't end it.</summary>
public sealed class GrassCuttingGate(WhirlixController whirlix, float minSpeedKmh = 0)
{
    private const double HoldSeconds = 0.1;

    private readonly GrassCutterSettings settings = whirlix.World.Settings<GrassInteractionSettings>().Cutter;

    private double holdUntil = double.NegativeInfinity;

    private bool IsCutting => whirlix.IsSpinning && whirlix.IsOnGround && whirlix.GetPlanarSpeedKmh() >= minSpeedKmh
        && GrassAreaQuery.IsOnGrass(whirlix.Transform.Position, settings.CuttingDetectRadius);

    /// <summary>For the present frame.</summary>
    public bool Evaluate()
    {
        var now = whirlix.World.Clock.UnscaledTime;
        if (IsCutting)
            holdUntil = now + HoldSeconds;

        return now <= holdUntil;
    }

    public void Reset() => holdUntil = double.NegativeInfinity;
}
