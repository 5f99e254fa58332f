using Kestrun.Whirlix.Surface;

namespace Game.World.Ground;

// The road: what it is made of, and how the land eats into it.
public sealed partial class CourseSurfaces
{
    private const float SnowBesideIce = 0.45f;

    /// <summary>How far the land has blown over the road's edge, in metres.</summary>
    /// <param name="side">-1 left, 1 right.</param>
    internal float DriftAt(float z, int side)
    {
        if (!palette.Drifts || land.Chasms.AreNear(z, z) || land.Ridges.LowWayAt(z) > 0)
            return 0;

        var seed = data.Seed + 60 + side;
        var tongues = 0.3f + (0.8f * Noise.At(z / 1.9f, 0, seed)) + (0.9f * Noise.At(z / 5.5f, 1, seed));
        // So has somebody where ramps and rails begin.
        foreach (var strip in land.Clearings)
            tongues *= Numbers.SmoothStep(5, 12, MathF.Abs(z - strip.FromZ - 8));

        // Nothing lies where another way leaves the road, nor holds on a bank.
        var road = land.Line.At(z);
        var edge = road.X + (side * road.HalfWidth);
        tongues *= Numbers.SmoothStep(1, 6, land.FromSideRoad(edge, z)) * land.Basins.Levelness(edge, z);

        // Around the launcher somebody has swept the road.
        return tongues * Numbers.SmoothStep(0.45f, 0.75f, Noise.At(z / 21, 3, seed)) * Numbers.SmoothStep(9, 20, MathF.Abs(z));
    }

    internal bool IsAllPaved => data.RoadStretches.Count + data.Gaps.Count == 0;

    /// <summary>What the road is made of.</summary>
    internal WhirlixSurfaceType RoadTypeAt(float z)
    {
        for (var i = data.RoadStretches.Count - 1; i >= 0; i--)
        {
            // Whole metres, as the road's mesh has them.
            if (data.RoadStretches[i] is var stretch && z >= MathF.Round(stretch.FromZ) && z < MathF.Round(stretch.ToZ))
                return stretch.SurfaceType;
        }

        return WhirlixSurfaceType.Asphalt;
    }

    /// <summary>Whether somebody has built a road here, with kerbs and lines, and it is still there.</summary>
    internal bool IsPaved(float z) => RoadTypeAt(z) == WhirlixSurfaceType.Asphalt && land.Chasms.At(z) is null;

    internal bool IsIce(float z) => RoadTypeAt(z) == WhirlixSurfaceType.Ice && land.Chasms.At(z) is null;

    /// <summary>The parts of a stretch, in whole metres, on which the road is paved, or on which it isn't.</summary>
    internal IEnumerable<(float From, float To)> RoadParts(float fromZ, float toZ, bool isPaved)
    {
        var start = fromZ;
        for (var z = fromZ; z < toZ; z++)
        {
            if (IsPaved(z + 0.5f) == isPaved)
                continue;

            if (z > start)
                yield return (start, z);

            start = z + 1;
        }

        if (toZ > start)
            yield return (start, toZ);
    }

    /// <summary>Land and road as one sees them, where that isn't paved. Some of the land has blown over the border of the asphalt.</summary>
    internal WhirlixSurfaceWeightSet BareRoadAt(float x, float z)
    {
        var (weights, type) = (LandAt(x, z), RoadTypeAt(x, z));
        // The picture's last row before the asphalt reaches below it, and up the wall of a chasm.
        type = type == WhirlixSurfaceType.Asphalt ? RoadTypeAt(z - 0.5f) : type;
        if (type == WhirlixSurfaceType.Asphalt)
            return weights;

        Lay(type, x, z, ref weights);
        if (palette.Drifts)
            weights.Cover(palette.Land, 0.9f * Numbers.SmoothStep(2.8f, 0, FromAsphalt(z) + Ragged(x, z)));

        return weights;
    }

    /// <summary>How much darker wheels have made a road of earth, sand or snow: less than 1 in their ruts.</summary>
    internal float RutAt(float x, float z)
    {
        var road = land.Line.At(z);
        var fromWheel = MathF.Abs(MathF.Abs(x - road.X) - (0.45f * road.HalfWidth)) + (0.25f * (Noise.At(x / 2, z / 4, data.Seed + 61) - 0.5f));
        return land.Chasms.At(z) is null && !IsIce(z) ? 1 - (0.16f * Numbers.SmoothStep(0.55f, 0.1f, fromWheel)) : 1;
    }

    /// <summary>How much light falls on a place; less than 1 in a chasm.</summary>
    internal float DaylightAt(float x, float z) => land.Chasms.LightAt(x, z);

    /// <summary>There is none where the land has buried it, or where another way leaves the road.</summary>
    /// <param name="x">At the road's edge.</param>
    internal bool HasKerb(float x, float z, int side) => DriftAt(z, side) <= 0.15f && land.FromSideRoad(x, z) > 0;

    /// <summary>In metres along the road, up to 5.</summary>
    private float FromAsphalt(float z)
    {
        var away = 0f;
        while (away < 5 && RoadTypeAt(z - away) != WhirlixSurfaceType.Asphalt && RoadTypeAt(z + away) != WhirlixSurfaceType.Asphalt)
            away += 0.5f;

        return away;
    }

    /// <summary>Dirt runs out over ice in tongues. Only where asphalt begins is the border straight.</summary>
    private WhirlixSurfaceType RoadTypeAt(float x, float z)
    {
        var type = RoadTypeAt(z);
        if (type == WhirlixSurfaceType.Asphalt)
            return type;

        var beside = RoadTypeAt(z + (3 * (Noise.At(x / 0.9f, z / 4, data.Seed + 63) - 0.5f)));
        return beside == WhirlixSurfaceType.Asphalt ? type : beside;
    }

    /// <summary>Covers the land with the road.</summary>
    private void Lay(WhirlixSurfaceType type, float x, float z, ref WhirlixSurfaceWeightSet weights)
    {
        var fromEdge = land.FromEdge(x, z);
        if (fromEdge > 0.15f || land.Chasms.At(z) is not null)
            return;

        fromEdge += DriftAt(z, x < land.Line.At(z).X ? -1 : 1);
        if (type != WhirlixSurfaceType.Asphalt)
        {
            // Without a kerb the land eats into it.
            fromEdge += 0.1f + (0.5f * Noise.At(x / 1.3f, z / 1.3f, data.Seed + 62));
            if (type == WhirlixSurfaceType.Ice)
                weights.Cover(WhirlixSurfaceType.Snow, OnRoad(fromEdge));

            fromEdge += type == WhirlixSurfaceType.Ice ? SnowBesideIce : 0;
        }

        weights.Cover(type, OnRoad(fromEdge));

        static float OnRoad(float fromEdge) => Numbers.SmoothStep(0.15f, -0.15f, fromEdge);
    }
}
