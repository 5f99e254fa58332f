using Game.World.Courses;
using Game.World.Road;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

/// <summary>Paints plants on a level that stands, and erases what was painted. Only the squares around the place are planted anew.</summary>
public sealed class GrassBrush
{
    /// <summary>So far beside painted plants there is less of the common grass, and their ground.</summary>
    private const float Fringe = 1;

    private readonly PreparedCourse course;
    private readonly IReadOnlyList<LevelSegmentBundle> tiles;

    /// <param name="tiles">As they stand.</param>
    internal GrassBrush(PreparedCourse course, IReadOnlyList<LevelSegmentBundle> tiles) => (this.course, this.tiles) = (course, tiles);

    private CourseLine Line => course.Land.Line;

    /// <param name="plant">Settings path of a <see cref="PlantKind"/>.</param>
    /// <param name="last">Where the brush was before: it paints all the way from there.</param>
    /// <returns>The cells below the brush, for the level's file; none where nothing has changed.</returns>
    public IReadOnlyList<PlantedRun> PaintAt(string plant, Vector3 place, float radius, Vector3? last = null) =>
        Change([FieldsOf(plant).FirstOrDefault() ?? Begin(plant)], place, last ?? place, radius, isPainted: true);

    /// <summary>The same for what was painted of that plant.</summary>
    public IReadOnlyList<PlantedRun> EraseAt(string plant, Vector3 place, float radius, Vector3? last = null) =>
        Change(FieldsOf(plant), place, last ?? place, radius, isPainted: false);

    private PlantField[] FieldsOf(string plant) => Array.FindAll(course.Plants.Fields, field => field.Painted is not null && field.Plant == plant);

    private PlantField Begin(string plant)
    {
        var (patch, kind) = (new PlantPatch { Plant = plant, Painted = [] }, course.Settings.Get<PlantKind>(plant));
        var field = new PlantField(patch, kind, WhirlixSurfaceType.Unknown, null, Line) { Painted = new PlantedCells([]) };
        course.Plants.Add(field);
        course.Painter.Add(field);
        return field;
    }

    private PlantedRun[] Change(PlantField[] fields, Vector3 place, Vector3 last, float radius, bool isPainted)
    {
        var (from, to) = (new Vector2(last.X, last.Z), new Vector2(place.X, place.Z));
        var (middle, way) = ((from + to) / 2, Vector2.Distance(from, to));
        var steps = (int)MathF.Ceiling(way / MathF.Max(radius / 2, PlantedRun.Size));
        PlantedRun[] runs =
            [.. Enumerable.Range(0, steps + 1).SelectMany(i => PlantedRun.Around(Vector2.Lerp(to, from, i / MathF.Max(steps, 1)), radius, Line))];
        // Plants of one patch share their cells.
        var changed = fields.Select(static field => field.Painted!).Distinct().Sum(cells => runs.Sum(run => cells.Set(run, isPainted)));
        if (changed == 0)
            return [];

        course.IsPainted = true;
        // Plants take their colour from it.
        var reach = (way / 2) + radius + Fringe;
        course.Picture.Paint(middle.Y - reach, middle.Y + reach);
        foreach (var tile in tiles)
            tile.PlantAnew(middle, reach);

        return runs;
    }
}
