using System.Collections.Concurrent;
using Game.World.Road;

namespace Game.World.Grass;

/// <summary>Some cells of a row across the road, counted from its middle, without the one at To. Rows count from the launcher.</summary>
public readonly record struct PlantedRun(int Row, int From, int To)
{
    /// <summary>Of a cell, in metres.</summary>
    public const float Size = 0.2f;

    public float Z => (Row + 0.5f) * Size;

    /// <summary>The cells around a place, as far as their middles lie within the radius. There is always one.</summary>
    public static IEnumerable<PlantedRun> Around(Vector2 place, float radius, CourseLine line)
    {
        var middle = (int)MathF.Floor(place.Y / Size);
        var reach = (int)(radius / Size) + 1;
        for (var row = middle - reach; row <= middle + reach; row++)
        {
            var z = (row + 0.5f) * Size;
            var away = place.Y - z;
            var (u, half) = (place.X - line.At(z).X, MathF.Sqrt((radius * radius) - (away * away)));
            var (from, to) = (FirstFrom(u - half), FirstFrom(u + half));
            if (to > from)
                yield return new PlantedRun(row, from, to);
            else if (row == middle)
                yield return new PlantedRun(row, (int)MathF.Floor(u / Size), (int)MathF.Floor(u / Size) + 1);
        }
    }

    /// <summary>The first cell, or row, whose middle lies there or beyond.</summary>
    public static int FirstFrom(float metres) => float.IsNaN(metres) ? 0 : (int)MathF.Ceiling((metres / Size) - 0.5f);
}

/// <summary>
/// Where plants were painted: cells that bend with the road. In the level's file each row of them is a line such as "1480.2: 3.4 to 5.2, 6 to 7.4",
/// so that the work of two people can be put together. Other threads may read while one thread paints.
/// </summary>
public sealed class PlantedCells
{
    /// <summary>For slips in a file.</summary>
    public const string Example = "'1480.2: 3.4 to 5.2, 6 to 7.4', a z and from which u to which it is painted there";

    /// <summary>Around a place, to tell how near the border is.</summary>
    private const float Fringe = 0.4f;

    private const int CellsPerMetre = 5;

    /// <summary>In their order, with gaps between them.</summary>
    private readonly ConcurrentDictionary<int, PlantedRun[]> rows = [];

    /// <param name="lines">Those that can't be read are left out.</param>
    public PlantedCells(IEnumerable<string> lines)
    {
        foreach (var run in lines.SelectMany(static line => Read(line) ?? []))
            Set(run, isPainted: true);
    }

    /// <summary>As they stand in a file.</summary>
    public IEnumerable<string> Lines => rows.OrderBy(static row => row.Key).Select(static row =>
        $"{InMetres(row.Key)}: {string.Join(", ", row.Value.Select(static run => $"{InMetres(run.From)} to {InMetres(run.To)}"))}");

    /// <summary>What a line of a file says; null where it can't be read.</summary>
    public static IReadOnlyList<PlantedRun>? Read(string line)
    {
        var runs = new List<PlantedRun>();
        if (line.Split(':') is not [var z, var all] || ReadMetres(z) is not { } row)
            return null;

        foreach (var run in all.Split(','))
        {
            if (run.Split(" to ") is not [var start, var end] || ReadMetres(start) is not { } from || ReadMetres(end) is not { } to || to <= from)
                return null;

            runs.Add(new PlantedRun(row, from, to));
        }

        return runs;
    }

    /// <summary>Paints some cells, or erases them.</summary>
    /// <returns>How many of them have changed.</returns>
    public int Set(PlantedRun run, bool isPainted)
    {
        var before = rows.GetValueOrDefault(run.Row) ?? [];
        var after = new List<PlantedRun>();
        foreach (var old in before)
        {
            Add(old with { To = Math.Min(old.To, run.From) });
            Add(old with { From = Math.Max(old.From, run.To) });
        }

        var left = after.Sum(static part => part.To - part.From);
        if (isPainted)
            Join(after, run);

        if (after.Count > 0)
            rows[run.Row] = [.. after];
        else
            rows.TryRemove(run.Row, out _);

        var painted = before.Sum(static part => part.To - part.From) - left;
        return isPainted ? run.To - run.From - painted : painted;

        void Add(PlantedRun part)
        {
            if (part.To > part.From)
                after.Add(part);
        }
    }

    /// <summary>Whether the middle of a painted cell lies within an area.</summary>
    /// <param name="least">Its least u and z.</param>
    public bool HasAny(Vector2 least, Vector2 most)
    {
        var (from, to) = (PlantedRun.FirstFrom(least.X), PlantedRun.FirstFrom(most.X));
        for (var row = PlantedRun.FirstFrom(least.Y); row < PlantedRun.FirstFrom(most.Y); row++)
        {
            if (Holds(row, from, to))
                return true;
        }

        return false;
    }

    /// <summary>About how far within the painted cells a place lies, in metres. It is -1 wherever none is near.</summary>
    public float Inside(float u, float z)
    {
        var painted = 0;
        for (var row = -1; row <= 1; row++)
        {
            for (var column = -1; column <= 1; column++)
            {
                var cell = (int)MathF.Floor((u + (column * Fringe)) / PlantedRun.Size);
                painted += Holds((int)MathF.Floor((z + (row * Fringe)) / PlantedRun.Size), cell, cell + 1) ? 1 : 0;
            }
        }

        return painted == 0 ? -1 : (painted / 9f) - 0.5f;
    }

    private static void Join(List<PlantedRun> parts, PlantedRun run)
    {
        foreach (var part in parts.Where(part => part.To == run.From || part.From == run.To).ToArray())
        {
            run = run with { From = Math.Min(part.From, run.From), To = Math.Max(part.To, run.To) };
            parts.Remove(part);
        }

        var place = parts.FindIndex(part => part.From > run.From);
        parts.Insert(place < 0 ? parts.Count : place, run);
    }

    private bool Holds(int row, int from, int to)
    {
        if (!rows.TryGetValue(row, out var runs))
            return false;

        foreach (var run in runs)
        {
            if (run.From < to && run.To > from)
                return true;
        }

        return false;
    }

    private static string InMetres(int cells) => (cells / (decimal)CellsPerMetre).ToString("0.#", CultureInfo.InvariantCulture);

    /// <summary>Null for what is no number, or lies where no course leads.</summary>
    private static int? ReadMetres(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var metres) && MathF.Abs(metres) < 1e5f
            ? (int)MathF.Round(metres * CellsPerMetre)
            : null;
}
