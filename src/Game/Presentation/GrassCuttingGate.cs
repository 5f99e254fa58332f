using Game.World.Grass;

namespace Kestrun.Whirlix.Fx;

/// <summary>Whether the whirlix mows. A short gap in the grass doesn't end it.</summary>
public sealed class GrassCuttingGate(WhirlixController whirlix)
{
    private const double HoldSeconds = 0.1;

    /// <summary>In metres, as wide as it cuts. Farther out, grass grows beside every road.</summary>
    private const float Reach = 0.8f;

    private double holdUntil = double.NegativeInfinity;

    /// <summary>For the present frame.</summary>
    public bool Evaluate(float minSpeedKmh = 0)
    {
        var now = whirlix.World.Clock.UnscaledTime;
        if (whirlix.IsSpinning && whirlix.IsOnGround && whirlix.GetPlanarSpeedKmh() >= minSpeedKmh
            && GrassAreaQuery.IsOnGrass(whirlix.Transform.Position, Reach))
            holdUntil = now + HoldSeconds;

        return now <= holdUntil;
    }

    public void Reset() => holdUntil = double.NegativeInfinity;
}
