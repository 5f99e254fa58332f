using System.Buffers;
using System.Runtime.CompilerServices;
using Engine.Graphics;
using Game.World.Ground;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

/// <summary>
/// Plants the meadows and fields of a course: common grass wherever its ground is grass, other plants on their patches, all densely
/// beside the road and thinner up the hills.
/// </summary>
internal sealed class CourseGrass(CourseLand land, CourseSurfaces surfaces, GroundPicture picture, CoursePlants plants)
{
    /// <summary>A cell's middle is never farther from a place in it, however much the road bends.</summary>
    private const float CellReach = 8;

    /// <summary>To both sides of the road, in metres.</summary>
    public const float Width = 112;

    private const float FromRoad = 0.6f;

    /// <summary>After which a patch counts as barren.</summary>
    private const int Tries = 1000;

    /// <summary>Where the layout moves a tuft that would stand at a place; null if none grows there.</summary>
    private delegate Vector2? Growth(Vector2 place, Random random);

    public GrassPlot[] Plant(float fromZ, float toZ) => [.. Squares(fromZ, toZ).SelectMany(Plant)];

    /// <summary>All that grows on one of the <see cref="Squares"/>.</summary>
    public GrassPlot[] Plant(GrassSquare square) => [.. PlantSquare(square.X, square.Z, square.Aside).Where(static plot => plot.Count > 0)];

    public IEnumerable<GrassSquare> Squares(float fromZ, float toZ)
    {
        for (var z = fromZ; z < toZ; z += GrassSquare.Size)
        {
            for (var u = -Width; u < Width; u += GrassSquare.Size)
                yield return new GrassSquare(land.Line.At(z).X + u, z, MathF.Abs(u + (GrassSquare.Size / 2)));
        }
    }

    /// <summary>Places in a square of 1 by 1 that never leave a large gap, wherever one stops counting.</summary>
    internal static Vector2 Spread(Vector2 first, int number)
    {
        var step = first + (number * new Vector2(0.7548777f, 0.5698403f));
        return new Vector2(Numbers.Repeat(step.X, 1), Numbers.Repeat(step.Y, 1));
    }

    /// <summary>Plants grow to much the same height as those beside them.</summary>
    internal static float HeightAt(float x, float z, PlantKind kind)
    {
        var tall = (0.61f * Noise.At(x / 0.9f, z / 0.9f, 11)) + (0.39f * Noise.At(x / 4.2f, z / 4.2f, 12));
        return kind.Height * float.Lerp(1, float.Lerp(kind.HeightRange.Min, kind.HeightRange.Max, tall), kind.Unevenness);
    }

    /// <summary>In radians.</summary>
    internal static float Turn(PlantKind kind, Random random)
    {
        var yaw = kind.YawRange.Pick(random);
        return kind.RandomYRotation ? float.DegreesToRadians(yaw) : 0;
    }

    /// <summary>Tells designers of plants that find no place on their patch, as when it has another ground than they need.</summary>
    public void WarnOfBarrenFields()
    {
        foreach (var field in plants.Fields.Where(field => field is { Kind: not null, Painted: null } && !CanGrow(field)))
            GameLog.Warning($"Vegetation generation produced 0 points for {field.Name}. Check the placement settings for this mode.");
    }

    private bool CanGrow(PlantField field)
    {
        var random = new Random(1);
        return Enumerable.Range(0, Tries).Any(_ =>
            GrowOn(field, field.PlaceBy(random), random) is { } place && IsOffRoad(place));
    }

    private IEnumerable<GrassPlot> PlantSquare(float x, float z, float aside)
    {
        var middle = new Vector2(x, z) + new Vector2(GrassSquare.Size / 2);
        var fields = Array.FindAll(plants.Fields, field => field.IsNear(middle, CellReach));
        var thinned = Array.FindAll(fields, field => field.CommonGrass != 1);
        var most = plants.CommonGrass * MathF.Max(1, thinned.Select(static field => field.CommonGrass).DefaultIfEmpty(1).Max());
        // Most squares are all meadow, or have none, which saves asking for each tuft.
        var meadow = surfaces.WeightAround(WhirlixSurfaceType.Grass, middle.X, middle.Y, CellReach);
        if (meadow != 0)
            yield return Sow(plants.Grass, plants.Grass.PerSquareMetre * most, x, z, aside, seed: 0, GrowCommon);

        // What is painted leaves all others as they were.
        foreach (var field in fields.Where(static field => field is { Kind: not null, IsPaintedEvenly: true }))
            yield return SowPainted(field, field.Painted!, x, z);

        fields = Array.FindAll(fields, static field => !field.IsPaintedEvenly);
        for (var i = 0; i < fields.Length; i++)
        {
            var field = fields[i];
            if (field.Kind is not null)
            {
                var seed = i + 1 + (field.Seed * 31);
                yield return Sow(field.Kind, field.TuftsPerSquareMetre, x, z, aside, seed, (place, random) => GrowPlant(field, place, random));
            }
        }

        // Wild flowers are as rare on a field as grass. Where quality thins the corn out, they would stand out from it.
        Vector2? GrowPlant(PlantField field, Vector2 start, Random random) =>
            GrowOn(field, start, random) is { } place && (field is not { CommonGrass: 1, Kind.Grass: 1 } || IsLeftToMeadow(place, random, 1))
                ? place
                : null;

        Vector2? GrowCommon(Vector2 place, Random random)
        {
            if (meadow is null && !IsMeadow(place))
                return null;

            return IsLeftToMeadow(place, random, plants.CommonGrass / most) ? place : null;
        }

        bool IsLeftToMeadow(Vector2 place, Random random, float share)
        {
            foreach (var field in thinned)
            {
                if (field.Inside(place.X, place.Y) > 0)
                    share *= field.CommonGrass;
            }

            return share >= 1 || random.NextSingle() < share;
        }
    }

    private Vector2? GrowOn(PlantField field, Vector2 start, Random random) =>
        field.Arrange(start, random) is { } place && field.Inside(place.X, place.Y) > 0 && CanStand(field, place) ? place : null;

    private bool CanStand(PlantField field, Vector2 place)
    {
        var depth = land.Basins.WaterAt(place.X, place.Y) - land.Height(place.X, place.Y);
        return depth <= field.Kind!.Wades && IsBesideRoads(place)
            && field.Suits(surfaces.WeightsAt(place.X, place.Y)) >= field.Kind.GrassTerrainLayerThreshold;
    }

    private bool IsMeadow(Vector2 place) =>
        surfaces.WeightsAt(place.X, place.Y).WeightOf(WhirlixSurfaceType.Grass) >= plants.Grass.GrassTerrainLayerThreshold && IsBesideRoads(place);

    /// <summary>Without a kerb the land's edge is that of its plants.</summary>
    private bool IsOffRoad(Vector2 place) =>
        land.FromEdge(place.X, place.Y) >= (surfaces.RoadTypeAt(place.Y) == WhirlixSurfaceType.Asphalt ? FromRoad : 0);

    private bool IsBesideRoads(Vector2 place) => land.FromSideRoad(place.X, place.Y) >= FromRoad;

    /// <summary>
    /// One plant in each of the field's own cells that holds something painted. It stays as it is, whatever is painted beside it.
    /// </summary>
    private GrassPlot SowPainted(PlantField field, PlantedCells painted, float x, float z)
    {
        var size = 1 / MathF.Sqrt(MathF.Max(field.TuftsPerSquareMetre, 0.01f));
        var (grown, kind) = (new List<(float Order, GrassTuft Tuft)>(), field.Kind!);
        for (var row = (int)MathF.Ceiling((z / size) - 0.5f); (row + 0.5f) * size < z + GrassSquare.Size; row++)
        {
            var road = land.Line.At((row + 0.5f) * size).X;
            for (var column = (int)MathF.Ceiling(((x - road) / size) - 0.5f); road + ((column + 0.5f) * size) < x + GrassSquare.Size; column++)
            {
                var corner = new Vector2(column, row) * size;
                if (!painted.HasAny(corner, corner + new Vector2(size)))
                    continue;

                var random = new Random((column * 7919) + (row * 104729) + field.Seed + field.Plant!.Sum(static letter => letter));
                var free = new Vector2(random.NextSingle(), random.NextSingle()) * size;
                if (field.Arrange(corner + free + new Vector2(road, 0), random) is { } place
                    && IsOffRoad(place) && CanStand(field, place))
                    grown.Add((Numbers.Repeat((column * 0.7548777f) + (row * 0.5698403f), 1), Grow(kind, place.X, place.Y, random)));
            }
        }

        // However few come first, they are spread evenly.
        return new GrassPlot([.. grown.OrderBy(static each => each.Order).Select(static each => each.Tuft)], size * size * grown.Count, kind);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private GrassPlot Sow(PlantKind kind, float density, float x, float z, float aside, int seed, Growth grow)
    {
        var random = new Random(((int)x * 7919) + (int)z + (seed * 104729));
        var count = (int)(density * GrassSquare.Size * GrassSquare.Size / (1 + (aside * aside / 250)));
        var (tufts, grown) = (ArrayPool<GrassTuft>.Shared.Rent(count), 0);
        var first = new Vector2(random.NextSingle(), random.NextSingle());
        for (var i = 0; i < count; i++)
        {
            var start = new Vector2(x, z) + (Spread(first, i) * GrassSquare.Size);
            if (IsOffRoad(start) && grow(start, random) is { } place && IsOffRoad(place))
                tufts[grown++] = Grow(kind, place.X, place.Y, random);
        }

        var plot = new GrassPlot(tufts[..grown], GrassSquare.Size * GrassSquare.Size * grown / MathF.Max(count, 1), kind);
        ArrayPool<GrassTuft>.Shared.Return(tufts);
        return plot;
    }

    private GrassTuft Grow(PlantKind kind, float x, float z, Random random)
    {
        // Nothing high hangs over the road.
        var road = land.Line.At(z);
        var rise = Numbers.SmoothStep(0.5f, 0.5f + (kind.Height * 2.1f), MathF.Abs(x - road.X) - road.HalfWidth);
        var height = HeightAt(x, z, kind) * (0.4f + (0.6f * rise));
        var place = new Vector3(x, land.Height(x, road), z);
        var color = kind.Stalk is { } stalk ? (Color32)stalk : picture.ColorAt(x, z);
        return new GrassTuft(place, height, color, land.Normal(x, z), Turn(kind, random));
    }
}
