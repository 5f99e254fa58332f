using Environment.Collectables;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Debug;

/// <summary>Finds out how much a run has to turn. It sees what was there a moment ago, as people do.</summary>
internal sealed class Helm(Pilot pilot, LevelCourse? course, CollectableManager? pickups)
{
    /// <summary>How far it looks ahead: as far as it comes in so long, but at least so many metres.</summary>
    private const float LooksAheadSeconds = 0.6f;
    private const float LooksAheadMetres = 10;

    /// <summary>For a coin farther aside nobody leaves the road.</summary>
    private const float CoinsAsideMetres = 4;

    private readonly (double Time, float Turn)[] seen = new (double, float)[64];
    private int looks;
    private float turn;

    /// <summary>In degrees, to the right. Leaning towards the road on a rail would make the whirlix fall off.</summary>
    public float TurnNow(WhirlixController whirlix, double time)
    {
        if (whirlix.IsOnRail)
            return 0;

        seen[looks++ % seen.Length] = (time, TurnToWay(whirlix));
        var wanted = SeenAt(time - pilot.SeesLateSeconds);
        var isDrifting = MathF.Abs(wanted) < (turn == 0 ? pilot.DriftDegrees : pilot.DriftDegrees / 3);
        return turn = isDrifting ? 0 : wanted;
    }

    private float SeenAt(double time)
    {
        for (var i = looks - 1; i >= Math.Max(0, looks - seen.Length); i--)
        {
            if (seen[i % seen.Length].Time <= time)
                return seen[i % seen.Length].Turn;
        }

        return 0;
    }

    private float TurnToWay(WhirlixController whirlix)
    {
        var place = whirlix.Transform.Position;
        var reach = MathF.Max(LooksAheadMetres, whirlix.GetPlanarSpeedKmh() / 3.6f * LooksAheadSeconds);
        var ahead = CoinAhead(place.Z, reach) ?? course?.Ground.PoseAt(place.Z + reach, 0).Position ?? place + Vector3.UnitZ;
        return Vectors.SignedAngle(whirlix.GetTravelDirection(), (ahead - place).Planar(), Vector3.UnitY);
    }

    private Vector3? CoinAhead(float z, float reach) =>
        pilot.SeeksCoins && pickups?.NextOnGround(z + (reach / 2), z + (reach * 2)) is { } coin && course is not null
            && MathF.Abs(coin.X - course.Ground.Line.At(coin.Z).X) < CoinsAsideMetres
                ? coin
                : null;
}
