using Environment;
using Environment.Collectables;
using Game.World;
using Game.World.LandShape;
using Kestrun.Whirlix;

namespace Game.Debug;

/// <summary>Finds out how much a run has to turn. It sees what was there a moment ago, as people do.</summary>
/// <param name="leavesRoad">Whether it takes the other way wherever the road parts.</param>
internal sealed class Helm(Pilot pilot, GameWorld world, bool leavesRoad = false)
{
    /// <summary>How far it looks ahead: as far as it comes in so long, but at least so many metres.</summary>
    private const float LooksAheadSeconds = 0.6f;
    private const float LooksAheadMetres = 10;

    /// <summary>In degrees, for which the stick is pushed to its edge.</summary>
    private const float FullTurn = 45;

    /// <summary>For a coin farther aside nobody leaves the road.</summary>
    private const float CoinsAsideMetres = 4;

    /// <summary>Before a chasm everybody sees whether there are planks, and the slow ones take them.</summary>
    private const float PlanksAheadMetres = 22;
    private const float LeapsKmh = 75;

    private readonly LevelCourse? course = world.FindFirst<LevelCourse>();
    private readonly CollectableManager? pickups = world.FindFirst<CollectableManager>();
    private readonly IReadOnlyList<SpinnerSplinePath> rails = SpinnerSplinePath.AllIn(world);
    private readonly (double Time, float Turn)[] seen = new (double, float)[64];
    private int looks;
    private float turn;

    /// <summary>In degrees, to the right.</summary>
    public float TurnNow(WhirlixController whirlix, double time)
    {
        if (whirlix.IsOnRail && pilot.TrustsRails)
            return 0;

        seen[looks++ % seen.Length] = (time, TurnToWay(whirlix));
        // A hair later, or rounding would choose between two looks.
        var wanted = SeenAt(time - pilot.SeesLateSeconds + 1e-6);
        var isDrifting = MathF.Abs(wanted) < (turn == 0 ? pilot.DriftDegrees : pilot.DriftDegrees / 3);
        // On a rail people push as a key does: fully or not at all.
        return turn = isDrifting ? 0 : whirlix.IsOnRail ? MathF.CopySign(FullTurn, wanted) : wanted;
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
        var ahead = (whirlix.IsOnRail ? FindRail(place, reach) : null) ?? FindOnLand(place, reach, whirlix.GetPlanarSpeedKmh());
        return Vectors.SignedAngle(whirlix.GetTravelDirection(), (ahead - place).Planar(), Vector3.UnitY);
    }

    private Vector3 FindOnLand(Vector3 place, float reach, float speedKmh)
    {
        var way = course is null ? place + Vector3.UnitZ : FindWay(course.Land, place.Z + reach);
        return course?.Land.Bridges.PlanksNear(place, PlanksAheadMetres) is { } planks
            ? (speedKmh < LeapsKmh ? way with { X = planks } : way)
            : (pilot.SeeksTreats ? FindTreat(place.Z + (reach / 2), place.Z + (reach * 2)) : null) ?? way;
    }

    private Vector3 FindWay(CourseLand land, float z)
    {
        for (var i = 0; leavesRoad && i < land.Roads.All.Count; i++)
        {
            if (land.Roads.All[i] is { LeavesCourse: true } road && z > road.Path.Z && z < road.Path.ToZ)
                return road.At(z, 0);
        }

        return land.PoseAt(z, 0).Position;
    }

    /// <summary>Where the rail leads that the whirlix rides; null near its end.</summary>
    private Vector3? FindRail(Vector3 place, float reach)
    {
        for (var i = 0; i < rails.Count; i++)
        {
            var rail = rails[i].Spline;
            var at = rail.NearestDistance(place);
            if (Vector3.Distance(rail.PositionAt(at), place) < 1 && at + reach < rail.Length)
                return rail.PositionAt(at + reach);
        }

        return null;
    }

    /// <summary>The mouth of a rail is worth more than a coin.</summary>
    private Vector3? FindTreat(float fromZ, float toZ)
    {
        for (var i = 0; i < rails.Count; i++)
        {
            if (rails[i].Spline.PositionAt(0) is var mouth && mouth.Z > fromZ && mouth.Z < toZ)
                return mouth;
        }

        return pickups?.NextOnGround(fromZ, toZ) is { } coin
            && course is not null && MathF.Abs(coin.X - FindWay(course.Land, coin.Z).X) < CoinsAsideMetres
            ? coin
            : null;
    }
}
