using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>
/// Ground given as heights on a grid. It can be sampled at any time, also while the tile that shows it is switched off.
/// Everything below the surface is solid; overhangs and tunnels need a mesh.
/// </summary>
/// <remarks>Between four heights lie two triangles, split from the lowest x and z to the highest. Draw it the same way.</remarks>
public sealed class HeightField
{
    private readonly Vector2 cellsPerMetre;

    /// <param name="heights">Metres above <paramref name="position"/>; rows run along x, one after the other along z.</param>
    /// <param name="columns">Heights in a row, at least 2.</param>
    /// <param name="size">Metres along x and z from the first height to the last.</param>
    /// <param name="position">Where the first height stands, in the space of the object that carries the tile.</param>
    /// <param name="holes">One entry for each cell between four heights, true where there is no ground; null for none.</param>
    public HeightField(float[] heights, int columns, Vector2 size, Vector3 position = default, bool[]? holes = null)
    {
        if (columns < 2 || heights.Length % columns != 0 || heights.Length / columns < 2)
            throw new ArgumentException($"{heights.Length} heights don't make rows of {columns}.", nameof(columns));

        if (!(size.X > 0 && size.Y > 0))
            throw new ArgumentException($"{size} is no size of a tile.", nameof(size));

        Heights = heights;
        Columns = columns;
        Rows = heights.Length / columns;
        Position = position;
        Holes = holes;
        cellsPerMetre = new Vector2(Columns - 1, Rows - 1) / size;
        Bounds = new Bounds(
            position + new Vector3(0, heights.Min(), 0), position + new Vector3(size.X, heights.Max(), size.Y));
        if (holes is not null && holes.Length != (Columns - 1) * (Rows - 1))
            throw new ArgumentException($"{holes.Length} hole entries don't fit {Columns - 1} x {Rows - 1} cells.", nameof(holes));
    }

    public float[] Heights { get; }

    public int Columns { get; }

    public int Rows { get; }

    public Vector3 Position { get; }

    public bool[]? Holes { get; }

    /// <summary>In the space of the object that carries the tile.</summary>
    public Bounds Bounds { get; }

    /// <summary>Along the finer of the two axes.</summary>
    internal float CellsPerMetre => MathF.Max(cellsPerMetre.X, cellsPerMetre.Y);

    /// <summary>
    /// Height and slope of the ground at a place in the space of the object that carries the tile. False beside the tile
    /// and over a hole; the border belongs to it.
    /// </summary>
    public bool TrySample(float x, float z, out float height, out Vector3 normal)
    {
        var found = TrySampleLocal(x - Position.X, z - Position.Z, out height, out normal);
        height += Position.Y;
        return found;
    }

    /// <summary>Measured from the first height.</summary>
    internal bool TrySampleLocal(float x, float z, out float height, out Vector3 normal)
    {
        (x, z) = (x * cellsPerMetre.X, z * cellsPerMetre.Y);
        var inside = x >= 0 && z >= 0 && x <= Columns - 1 && z <= Rows - 1;
        var (column, row) = inside ? (Math.Min((int)x, Columns - 2), Math.Min((int)z, Rows - 2)) : default;
        if (!inside || IsHole(column, row))
        {
            (height, normal) = (0, Vector3.UnitY);
            return false;
        }

        (x, z) = (x - column, z - row);
        var slopes = Slopes(column, row, upper: z > x);
        height = Heights[(row * Columns) + column] + (slopes.X * x) + (slopes.Y * z);
        normal = ToNormal(slopes);
        return true;
    }

    internal bool IsHole(int column, int row) => Holes is not null && Holes[(row * (Columns - 1)) + column];

    /// <summary>The normal of one of the two triangles of a cell.</summary>
    internal Vector3 FaceNormal(int column, int row, bool upper) => ToNormal(Slopes(column, row, upper));

    /// <summary>The corners of a triangle, measured from the first height, clockwise when seen from above.</summary>
    internal Triangle Triangle(int column, int row, bool upper)
    {
        var (first, last) = (Corner(column, row), Corner(column + 1, row + 1));
        return upper
            ? new Triangle(first, Corner(column, row + 1), last)
            : new Triangle(first, last, Corner(column + 1, row));
    }

    /// <summary>The cells that lie under a span, both ends included and kept within the tile.</summary>
    internal (int FromColumn, int FromRow, int ToColumn, int ToRow) Cells(Vector3 min, Vector3 max) => (
        Cell(min.X * cellsPerMetre.X, Columns), Cell(min.Z * cellsPerMetre.Y, Rows),
        Cell(max.X * cellsPerMetre.X, Columns), Cell(max.Z * cellsPerMetre.Y, Rows));

    internal Vector2 ToGrid(Vector3 point) => new Vector2(point.X, point.Z) * cellsPerMetre;

    private static int Cell(float place, int heights) => (int)Math.Clamp(place, 0, heights - 2);

    /// <summary>Rise over one cell along x and z.</summary>
    private Vector2 Slopes(int column, int row, bool upper)
    {
        var i = (row * Columns) + column;
        var (near, nearRight, far, farRight) = (Heights[i], Heights[i + 1], Heights[i + Columns], Heights[i + Columns + 1]);
        return upper ? new Vector2(farRight - far, far - near) : new Vector2(nearRight - near, farRight - nearRight);
    }

    private Vector3 ToNormal(Vector2 slopes)
    {
        slopes *= cellsPerMetre;
        return new Vector3(-slopes.X, 1, -slopes.Y) / MathF.Sqrt(slopes.LengthSquared() + 1);
    }

    private Vector3 Corner(int column, int row) =>
        new(column / cellsPerMetre.X, Heights[(row * Columns) + column], row / cellsPerMetre.Y);
}
