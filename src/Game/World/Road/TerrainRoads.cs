using System.Runtime.CompilerServices;
using Game.World.Courses;
using Kestrun.LevelDesign;
using Kestrun.Whirlix.Surface;

namespace Game.World.Road;

/// <summary>Lays the second roads of a course on its land, which rises or sinks to their edges.</summary>
internal sealed class TerrainRoads
{
    /// <summary>Beside the course's road they get to its height.</summary>
    private const float Junction = 3;

    /// <summary>Beside a road, over which the ground comes from its exact height to that of the land, which is coarser.</summary>
    private const float Verge = 2;

    /// <summary>How wide a bank is at least, for each metre of its height, and at most.</summary>
    private const float Bank = 8;
    private const float BankPerMetre = 4;
    private const float WidestBank = 40;

    /// <summary>Nobody needs to know it more exactly.</summary>
    private const float Far = 20;

    /// <summary>The land is seen so much lower where a road covers it, and more for each metre from the course's road, as it gets coarser.</summary>
    private const float Sunk = 0.05f;
    private const float SunkPerMetre = 0.004f;

    private readonly List<TerrainRoad> roads = [];
    private readonly CourseLine line;

    /// <param name="land">Its height by x and z, without them.</param>
    public TerrainRoads(IEnumerable<TerrainRoadPath> paths, CourseLine line, Func<float, float, float> land)
    {
        this.line = line;
        // Where two of them cross, the later one follows the earlier.
        foreach (var path in paths)
            roads.Add(new TerrainRoad(path, line, (x, z) => Lay(land(x, z), x, line.At(z))));
    }

    public IReadOnlyList<TerrainRoad> All => roads;

    /// <summary>The height of a corner of the land, with the banks of the roads.</summary>
    /// <param name="fromEdge">Of the course's road.</param>
    public float Level(float height, float x, float z, float fromEdge)
    {
        foreach (var road in roads)
        {
            // The land is straight between its corners, so those beside the road have to be level with it.
            var level = 1.5f + (0.15f * fromEdge);
            if (!road.IsNear(x, z, level + WidestBank))
                continue;

            var place = road.Find(x, z);
            var target = GroundBelow(road, place.Z, place.Across);
            var bank = MathF.Min(Bank + (BankPerMetre * MathF.Abs(target - height)), WidestBank);
            // Between the two roads a high one has all the room there is for its bank, or it would stand beside the course's road as a wall.
            var room = MathF.Min(BankPerMetre * MathF.Abs(target - height), fromEdge + place.FromEdge - level);
            var weight = Numbers.SmoothStep(level + bank, level, place.FromEdge) * Numbers.SmoothStep(0, MathF.Max(Junction, room), fromEdge);
            height = float.Lerp(height, target, weight * ReachOver(road, x, z));
        }

        return height;
    }

    /// <summary>A bank ends at the course's road: 0 on its other side.</summary>
    private float ReachOver(TerrainRoad road, float x, float z)
    {
        var course = line.At(z);
        var aside = road.At(z, 0).X - course.X;
        return aside * (x - course.X) > 0 ? 1 : Numbers.SmoothStep(course.HalfWidth + road.HalfWidth, course.HalfWidth, MathF.Abs(aside));
    }

    /// <summary>The exact height of a place on a road or beside it.</summary>
    /// <param name="course">Where the course's road runs at its z.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Lay(float height, float x, in RoadPoint course)
    {
        var z = course.Z;
        for (var i = 0; i < roads.Count; i++)
        {
            if (!roads[i].Path.GenerateMeshCollider || !roads[i].IsNear(x, z, Verge) || roads[i].Find(x, z) is not { FromEdge: < Verge } place)
                continue;

            var fromCourse = MathF.Abs(x - course.X) - course.HalfWidth;
            var weight = Numbers.SmoothStep(Verge, 0, place.FromEdge) * Numbers.SmoothStep(0, Junction, fromCourse);
            height = float.Lerp(height, roads[i].HeightAt(place.Z, place.Across), weight);
        }

        return height;
    }

    /// <summary>How much lower than it is the land must be drawn, so that it never shows through a road.</summary>
    /// <param name="fromEdge">Of the course's road.</param>
    public float SunkAt(float x, float z, float fromEdge) =>
        roads.Exists(road => road.Path.HasMesh && FromEdge(road, x, z) < 0) ? Sunk + (SunkPerMetre * fromEdge) : 0;

    /// <summary>From the nearest of them; negative on a road, and infinite where none is near.</summary>
    public float FromEdge(float x, float z)
    {
        var nearest = float.PositiveInfinity;
        foreach (var road in roads)
            nearest = MathF.Min(nearest, FromEdge(road, x, z));

        return nearest;
    }

    /// <summary>A place farther on, for whoever has taken the other way where the course's road parts. Null for all who are nearer to that.</summary>
    public Vector3? Ahead(Vector3 place, float z)
    {
        for (var i = 0; i < roads.Count; i++)
        {
            if (roads[i] is { LeavesCourse: true } road && place.Z > road.Path.Z && z < road.Path.ToZ
                && MathF.Abs(place.X - road.At(place.Z, 0).X) < MathF.Abs(place.X - line.At(place.Z).X))
                return road.At(z, 0);
        }

        return null;
    }

    /// <summary>Lays what they are made of over the land.</summary>
    public void Cover(ref WhirlixSurfaceWeightSet land, float x, float z)
    {
        for (var i = 0; i < roads.Count; i++)
        {
            var fromEdge = FromEdge(roads[i], x, z);
            if (fromEdge < 1)
                land.Cover(roads[i].Path.Ground, Numbers.SmoothStep(0, -0.4f, fromEdge));
        }
    }

    private static float FromEdge(TerrainRoad road, float x, float z) =>
        road.IsNear(x, z, Far) ? road.Find(x, z).FromEdge : float.PositiveInfinity;

    /// <summary>What is only seen leaves the land as it is, however high it is.</summary>
    private static float GroundBelow(TerrainRoad road, float z, float across)
    {
        var lift = road.Path.GenerateMeshCollider ? 0 : road.Path.HeightOffsetAt(Numbers.InverseLerp(road.Path.Z, road.Path.ToZ, z));
        return road.HeightAt(z, across) - lift;
    }
}
