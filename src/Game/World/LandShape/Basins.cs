using Environment.Props;
using Game.World.Road;

namespace Game.World.LandShape;

/// <summary>The hollows of a course's lakes.</summary>
internal sealed class Basins
{
    /// <summary>The land begins to sink here, measured like <see cref="ShoreRatio"/>.</summary>
    private const float Rim = 1.7f;

    /// <summary>Where the bottom begins, a little above the water.</summary>
    private const float Shore = 1.08f;
    private const float Beach = 0.1f;
    private const float Shelf = 0.45f;

    /// <summary>How ragged the shore is, as a part of the lake's size.</summary>
    private const float Ragged = 0.35f;

    /// <summary>In metres. The shore of a wider lake is no more ragged than that of one as wide as this.</summary>
    private const float RaggedUpTo = 12;

    private readonly Lake[] lakes;
    private readonly float[] levels;
    private readonly CourseLine road;
    private readonly int seed;

    public Basins(IEnumerable<Lake> lakes, CourseLine road, int seed)
    {
        (this.lakes, this.road, this.seed) = ([.. lakes], road, seed);
        levels = [.. this.lakes.Select(FindLevel)];
    }

    /// <summary>Height of the water: below the whole stretch of road beside it.</summary>
    public float LevelOf(Lake lake) => levels[Array.IndexOf(lakes, lake)];

    /// <summary>The water's height at a place; below everything where there is none.</summary>
    public float WaterAt(float x, float z)
    {
        for (var i = 0; i < lakes.Length; i++)
        {
            if (!lakes[i].IsDry && IsNear(lakes[i], z) && ShoreRatio(lakes[i], x, z) < Shore)
                return levels[i];
        }

        return float.NegativeInfinity;
    }

    /// <summary>0 in a lake's middle, 1 at its shore, more outside.</summary>
    public float ShoreRatio(Lake lake, float x, float z)
    {
        var (along, across) = ((z - lake.Z) / lake.HalfLength, (x - road.At(lake.Z).X - lake.U) / lake.HalfWidth);
        var ragged = Ragged * MathF.Min(1, RaggedUpTo / lake.HalfWidth);
        return MathF.Sqrt((along * along) + (across * across)) + ((Noise.At(x / 7, z / 7, seed) - 0.5f) * ragged);
    }

    /// <summary>The least of all lakes with water; infinite where there is none near.</summary>
    public float WaterRatio(float x, float z) => NearestRatio(x, z, isDryToo: false);

    /// <summary>Whether a place lies in a basin or on its shore.</summary>
    public bool Contains(float x, float z) => NearestRatio(x, z) < 1.25f;

    /// <summary>Whether a basin may begin within so many metres of a place.</summary>
    public bool IsNear(float x, float z, float reach) => Array.Exists(
        lakes,
        lake => MathF.Abs(z - lake.Z) < (2 * lake.HalfLength) + reach && MathF.Abs(x - road.At(lake.Z).X - lake.U) < (2 * lake.HalfWidth) + reach);

    /// <summary>0 where the land sinks towards a basin, 1 where it is as it was.</summary>
    public float Levelness(float x, float z) => Numbers.SmoothStep(Rim - 0.1f, Rim + 0.15f, NearestRatio(x, z));

    /// <summary>The land's height with the basins dug into it.</summary>
    /// <param name="fromEdge">Of the road, which keeps its shoulder.</param>
    public float Dig(float height, float x, float z, float fromEdge)
    {
        for (var i = 0; i < lakes.Length; i++)
        {
            if (!IsNear(lakes[i], z) || ShoreRatio(lakes[i], x, z) is not (<= Rim and var from) || IsInAnother(lakes[i], from, x, z))
                continue;

            // The land sinks to the shore, and from there to the bottom.
            var bank = Numbers.SmoothStep(Rim, 1.05f, from) * Numbers.SmoothStep(0.6f, 2.4f, fromEdge);
            height = float.Lerp(height, levels[i] - Profile(lakes[i], from), bank);
        }

        return height;
    }

    /// <summary>Of the water below which the ground lies at a height; 0 beside the lake, however low the land is there.</summary>
    public float WaterDepthAt(Lake lake, float x, float z, float ground) =>
        IsNear(lake, z) && ShoreRatio(lake, x, z) < Shore ? MathF.Max(LevelOf(lake) - ground, 0) : 0;

    /// <summary>How far the bottom lies below the water. A lake has a shelf along its shore, for foam and pale shallows.</summary>
    private static float Profile(Lake lake, float from)
    {
        var shelf = lake.IsDry ? 0 : Shelf * Numbers.SmoothStep(Shore, 0.84f, from);
        return shelf - Beach + ((lake.Depth + Beach - Shelf) * Numbers.SmoothStep(lake.IsDry ? Shore : 0.9f, lake.IsDry ? 0.72f : 0.55f, from));
    }

    /// <summary>The shore of one lake would fill another beside it.</summary>
    private bool IsInAnother(Lake lake, float from, float x, float z)
    {
        foreach (var other in lakes)
        {
            if (other != lake && IsNear(other, z) && ShoreRatio(other, x, z) is var fromOther && fromOther < MathF.Min(from, Shore))
                return true;
        }

        return false;
    }

    private static bool IsNear(Lake lake, float z) => MathF.Abs(z - lake.Z) < (Rim + 0.2f) * lake.HalfLength;

    private float NearestRatio(float x, float z, bool isDryToo = true)
    {
        var nearest = float.PositiveInfinity;
        foreach (var lake in lakes)
        {
            if ((isDryToo || !lake.IsDry) && IsNear(lake, z))
                nearest = MathF.Min(nearest, ShoreRatio(lake, x, z));
        }

        return nearest;
    }

    private float FindLevel(Lake lake)
    {
        var lowest = float.MaxValue;
        for (var part = -1.2f; part <= 1.2f; part += 0.1f)
            lowest = MathF.Min(lowest, road.At(lake.Z + (part * lake.HalfLength)).Y);

        return lowest - lake.Drop;
    }
}
