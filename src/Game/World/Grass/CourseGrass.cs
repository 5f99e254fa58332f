using System.Buffers;
using System.Runtime.CompilerServices;
using Engine.Graphics;
using Game.World.Courses;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

/// <summary>
/// Plants the meadows and fields of a course: common grass wherever its ground is grass, other plants on their patches, all densely
/// beside the road and thinner up the hills.
/// </summary>
internal sealed class CourseGrass(CourseGround ground, CourseSurfaces surfaces, GroundPicture picture, CoursePlants plants)
{
    private const float CellSize = 8;

    /// <summary>A cell's middle is never farther from a place in it, however much the road bends.</summary>
    private const float CellReach = 8;

    /// <summary>To both sides of the road, in metres.</summary>
    private const float Width = 112;

    private const float FromRoad = 0.6f;

    /// <summary>After which a patch counts as barren.</summary>
    private const int Tries = 1000;

    /// <summary>Where the layout moves a tuft that would stand at a place; null if none grows there.</summary>
    private delegate Vector2? Growth(Vector2 place, Random random);

    public GrassCell[] Plant(float fromZ, float toZ)
    {
        var cells = new List<GrassCell>();
        for (var z = fromZ; z < toZ; z += CellSize)
        {
            for (var u = -Width; u < Width; u += CellSize)
                cells.AddRange(PlantCell(ground.Line.At(z).X + u, z, MathF.Abs(u + (CellSize / 2))).Where(static cell => cell.Count > 0));
        }

        return [.. cells];
    }

    /// <summary>Tells designers of plants that find no place on their patch, as when it has another ground than they need.</summary>
    public void WarnOfBarrenFields()
    {
        foreach (var field in plants.Fields.Where(field => field.Kind is not null && !CanGrow(field)))
            GameLog.Warning($"Vegetation generation produced 0 points for {field.Name}. Check the placement settings for this mode.");
    }

    private bool CanGrow(PlantField field)
    {
        var random = new Random(1);
        return Enumerable.Range(0, Tries).Any(_ =>
            GrowOn(field, field.PlaceBy(random), random) is { } place && ground.FromEdge(place.X, place.Y) >= FromRoad);
    }

    private IEnumerable<GrassCell> PlantCell(float x, float z, float aside)
    {
        var middle = new Vector2(x, z) + new Vector2(CellSize / 2);
        var fields = Array.FindAll(plants.Fields, field => field.Inside(middle.X, middle.Y) > -CellReach);
        var thinned = Array.FindAll(fields, field => field.CommonGrass != 1);
        var most = plants.CommonGrass * MathF.Max(1, thinned.Select(static field => field.CommonGrass).DefaultIfEmpty(1).Max());
        // Most cells are all meadow, or have none, which saves asking for each tuft.
        var meadow = surfaces.WeightAround(WhirlixSurfaceType.Grass, middle.X, middle.Y, CellReach);
        if (meadow != 0)
            yield return Sow(plants.Grass, plants.Grass.PerSquareMetre * most, x, z, aside, seed: 0, GrowCommon);

        for (var i = 0; i < fields.Length; i++)
        {
            var field = fields[i];
            if (field.Kind is not null)
                yield return Sow(field.Kind, field.TuftsPerSquareMetre, x, z, aside, seed: i + 1, (place, random) => GrowPlant(field, place, random));
        }

        // Wild flowers are as rare on a field as grass. Where quality thins the corn out, they would stand out from it.
        Vector2? GrowPlant(PlantField field, Vector2 start, Random random) =>
            GrowOn(field, start, random) is { } place && (field is not { CommonGrass: 1, Kind.Grass: 1 } || IsLeftToMeadow(place, random, 1))
                ? place
                : null;

        Vector2? GrowCommon(Vector2 place, Random random)
        {
            if (meadow is null && !HasGround(WhirlixSurfaceType.Grass, plants.Grass, place))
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

    private Vector2? GrowOn(PlantField field, Vector2 start, Random random)
    {
        if (field.Arrange(start, random) is not { } place || field.Inside(place.X, place.Y) <= 0)
            return null;

        var depth = ground.Basins.WaterAt(place.X, place.Y) - ground.Height(place.X, place.Y);
        return depth <= field.Kind!.Wades && HasGround(field.Ground, field.Kind, place) ? place : null;
    }

    private bool HasGround(WhirlixSurfaceType surface, PlantKind kind, Vector2 place) =>
        surfaces.WeightsAt(place.X, place.Y).WeightOf(surface) >= kind.GrassTerrainLayerThreshold
        && ground.Roads.FromEdge(place.X, place.Y) >= FromRoad;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private GrassCell Sow(PlantKind kind, float density, float x, float z, float aside, int seed, Growth grow)
    {
        var random = new Random(((int)x * 7919) + (int)z + (seed * 104729));
        var count = (int)(density * CellSize * CellSize / (1 + (aside * aside / 250)));
        var (tufts, grown) = (ArrayPool<GrassTuft>.Shared.Rent(count), 0);
        var first = new Vector2(random.NextSingle(), random.NextSingle());
        for (var i = 0; i < count; i++)
        {
            // Steps by these two numbers never leave a large gap, wherever one stops.
            var step = first + (i * new Vector2(0.7548777f, 0.5698403f));
            var start = new Vector2(x + (Numbers.Repeat(step.X, 1) * CellSize), z + (Numbers.Repeat(step.Y, 1) * CellSize));
            if (ground.FromEdge(start.X, start.Y) >= FromRoad && grow(start, random) is { } place && ground.FromEdge(place.X, place.Y) >= FromRoad)
                tufts[grown++] = Grow(kind, place.X, place.Y, random);
        }

        var cell = new GrassCell(tufts[..grown], CellSize * CellSize * grown / MathF.Max(count, 1), kind);
        ArrayPool<GrassTuft>.Shared.Return(tufts);
        return cell;
    }

    private GrassTuft Grow(PlantKind kind, float x, float z, Random random)
    {
        var tall = (0.61f * Noise.At(x / 0.9f, z / 0.9f, 11)) + (0.39f * Noise.At(x / 4.2f, z / 4.2f, 12));
        var clump = float.Lerp(kind.HeightRange.Min, kind.HeightRange.Max, tall);
        // Nothing high hangs over the road.
        var road = ground.Line.At(z);
        var rise = Numbers.SmoothStep(0.5f, 0.5f + (kind.Height * 2.1f), MathF.Abs(x - road.X) - road.HalfWidth);
        var height = kind.Height * float.Lerp(1, clump, kind.Unevenness) * (0.4f + (0.6f * rise));
        var place = new Vector3(x, ground.Height(x, road), z);
        var color = kind.Stalk is { } stalk ? (Color32)stalk : picture.ColorAt(x, z);
        var yaw = kind.YawRange.Pick(random);
        return new GrassTuft(place, height, color, ground.Normal(x, z), kind.RandomYRotation ? float.DegreesToRadians(yaw) : 0);
    }
}
