/*
 * Turns the height field into a row-by-row list of patches, each a mesh with shared vertices and
 * one sub-mesh per level of detail. Cut makes a mesher for each patch and calls Build once on it.
 * Build appends the triangles of all levels to one index list, measures how far each level strays,
 * and only then fills the vertices, because the skirt's depth depends on those errors. Columns and
 * rows count from the patch's corner in Vertex, Border and HolesIn, but from the field's corner in
 * HeightAt and NormalAt.
 */
using Engine.Graphics;
using Engine.Physics;

namespace Engine.Terrain;

/// <summary>
/// One square of a tile in several levels of detail. They share the vertices; level n is sub-mesh n and uses every
/// 2^n-th of them. <paramref name="Errors"/> tells how many metres each strays from the true ground at most.
/// </summary>
internal sealed record TerrainPatch(Mesh Mesh, float[] Errors);

/// <summary>Cuts a height field into patches.</summary>
internal sealed class TerrainMesher
{
    /// <summary>Cells along a patch: enough to keep draws few, few enough to keep far ground coarse.</summary>
    private const int PatchCells = 32;

    /// <summary>
    /// Steps of 1, 2, 4, 8, 16 and 32 cells: the last spans a whole patch, so more levels need a
    /// larger PatchCells.
    /// </summary>
    private const int Levels = 6;

    private readonly HeightField ground;
    private readonly int firstColumn;
    private readonly int firstRow;
    private readonly int cellsAlongX;
    private readonly int cellsAlongZ;
    private readonly List<int> indices = [];

    private TerrainMesher(HeightField ground, int firstColumn, int firstRow)
    {
        (this.ground, this.firstColumn, this.firstRow) = (ground, firstColumn, firstRow);
        // Patches at the far edges take what is left: 101 columns are 100 cells, so patches begin
        // at 0, 32, 64 and 96, and the last is 4 cells wide.
        cellsAlongX = Math.Min(PatchCells, ground.Columns - 1 - firstColumn);
        cellsAlongZ = Math.Min(PatchCells, ground.Rows - 1 - firstRow);
    }

    public static List<TerrainPatch> Cut(HeightField ground)
    {
        var patches = new List<TerrainPatch>();
        for (var row = 0; row < ground.Rows - 1; row += PatchCells)
        {
            for (var column = 0; column < ground.Columns - 1; column += PatchCells)
                patches.Add(new TerrainMesher(ground, column, row).Build());
        }

        return patches;
    }

    private TerrainPatch Build()
    {
        var errors = new float[Levels];
        var parts = new SubMesh[Levels];
        for (var level = 0; level < Levels; level++)
        {
            var first = indices.Count;
            AddLevel(1 << level);
            parts[level] = new SubMesh(first, indices.Count - first);
            // Errors must not fall from level to level, since LevelFor stops at the first that is
            // too coarse. An infinite one passes on to all coarser levels.
            errors[level] = level == 0 ? 0 : MathF.Max(errors[level - 1], ErrorOf(1 << level));
        }

        var mesh = new Mesh("Terrain");
        // Level 0 adds a finite 0, so Max has a value even when all other levels are infinite. A
        // largest error of 0.3 m gives a skirt of 0.65 m.
        FillVertices(mesh, skirt: (errors.Where(float.IsFinite).Max() * 2) + 0.05f);
        mesh.SetTriangles([.. indices], parts);
        return new TerrainPatch(mesh, errors);
    }

    /// <summary>The grid, and after it its border once more, lowered: a skirt that hides gaps to coarser neighbours.</summary>
    private void FillVertices(Mesh mesh, float skirt)
    {
        var border = Border(1).ToArray();
        var grid = (cellsAlongX + 1) * (cellsAlongZ + 1);
        var positions = new Vector3[grid + border.Length];
        var normals = new Vector3[positions.Length];
        var uv = new Vector2[positions.Length];
        for (var i = 0; i < positions.Length; i++)
        {
            var at = i < grid ? i : border[i - grid];
            var (column, row) = (firstColumn + (at % (cellsAlongX + 1)), firstRow + (at / (cellsAlongX + 1)));
            uv[i] = new Vector2(column / (ground.Columns - 1f), row / (ground.Rows - 1f));
            normals[i] = NormalAt(column, row);
            positions[i] = ground.Position + new Vector3(
                uv[i].X * ground.Size.X, HeightAt(column, row) - (i < grid ? 0 : skirt), uv[i].Y * ground.Size.Y);
        }

        (mesh.Positions, mesh.Normals, mesh.Uv) = (positions, normals, uv);
    }

    private void AddLevel(int step)
    {
        for (var row = 0; row < cellsAlongZ; row += step)
        {
            for (var column = 0; column < cellsAlongX; column += step)
            {
                // A square that is only partly open is drawn whole; ErrorOf gives such a level an
                // infinite error.
                if (HolesIn(column, row, step) == CellHoles.All)
                    continue;

                var (right, far) = (Math.Min(column + step, cellsAlongX), Math.Min(row + step, cellsAlongZ));
                var (first, last) = (Vertex(column, row), Vertex(right, far));
                // ErrorOfCell assumes this same diagonal, from first to last, so change both
                // together.
                indices.AddRange([first, Vertex(column, far), last, first, last, Vertex(right, row)]);
            }
        }

        AddSkirt(step);
    }

    private void AddSkirt(int step)
    {
        var grid = (cellsAlongX + 1) * (cellsAlongZ + 1);
        var all = Border(1).ToList();
        var (last, lastBelow) = (-1, -1);
        foreach (var vertex in Border(step))
        {
            // FillVertices lays the lowered copies behind the grid in the order of Border(1). The
            // closing vertex finds the first copy again, which joins the ring.
            var below = grid + all.IndexOf(vertex);
            if (last >= 0)
                indices.AddRange([last, vertex, below, last, below, lastBelow]);

            (last, lastBelow) = (vertex, below);
        }
    }

    /// <summary>Once around the patch, against the clock when seen from above, back to the first.</summary>
    private IEnumerable<int> Border(int step)
    {
        for (var column = 0; column < cellsAlongX; column += step)
            yield return Vertex(column, 0);

        for (var row = 0; row < cellsAlongZ; row += step)
            yield return Vertex(cellsAlongX, row);

        // Going back, this falls to the next multiple of step, to meet the vertices the grid uses:
        // 10 cells at step 4 give 10, 8, 4.
        for (var column = cellsAlongX; column > 0; column = (column - 1) / step * step)
            yield return Vertex(column, cellsAlongZ);

        for (var row = cellsAlongZ; row > 0; row = (row - 1) / step * step)
            yield return Vertex(0, row);

        yield return Vertex(0, 0);
    }

    private int Vertex(int column, int row) => (row * (cellsAlongX + 1)) + column;

    /// <summary>How far a level is from the true heights. One that would close or open a hole is never good enough.</summary>
    private float ErrorOf(int step)
    {
        var error = 0f;
        for (var row = 0; row < cellsAlongZ; row += step)
        {
            for (var column = 0; column < cellsAlongX; column += step)
            {
                if (HolesIn(column, row, step) == CellHoles.Some)
                    return float.PositiveInfinity;

                error = MathF.Max(error, ErrorOfCell(column, row, step));
            }
        }

        return error;
    }

    private float ErrorOfCell(int column, int row, int step)
    {
        // Squares at the far edge are cut short but stay at least 1 cell wide and deep, so u and v
        // never divide by zero.
        var (width, depth) = (Math.Min(step, cellsAlongX - column), Math.Min(step, cellsAlongZ - row));
        var (left, near) = (firstColumn + column, firstRow + row);
        var (a, b) = (HeightAt(left, near), HeightAt(left + width, near));
        var (c, d) = (HeightAt(left, near + depth), HeightAt(left + width, near + depth));
        var error = 0f;
        for (var z = 0; z <= depth; z++)
        {
            for (var x = 0; x <= width; x++)
            {
                var (u, v) = (x / (float)width, z / (float)depth);
                // One triangle goes through a, c and d, the other through a, b and d. With a = 0,
                // b = 2, d = 10, u = 0.5 and v = 0.25, the second gives 0 + 1 + 2 = 3.
                var height = v > u ? a + ((d - c) * u) + ((c - a) * v) : a + ((b - a) * u) + ((d - b) * v);
                error = MathF.Max(error, MathF.Abs(height - HeightAt(left + x, near + z)));
            }
        }

        return error;
    }

    /// <summary>
    /// Holes are stored per cell, so their rows are Columns - 1 long, one less than rows of
    /// heights. A single cell is None or All, never Some.
    /// </summary>
    private CellHoles HolesIn(int column, int row, int step)
    {
        if (ground.Holes is not { } holes)
            return CellHoles.None;

        var (open, cells) = (0, 0);
        for (var z = row; z < Math.Min(row + step, cellsAlongZ); z++)
        {
            for (var x = column; x < Math.Min(column + step, cellsAlongX); x++, cells++)
                open += holes[((firstRow + z) * (ground.Columns - 1)) + firstColumn + x] ? 1 : 0;
        }

        return open == 0 ? CellHoles.None : open == cells ? CellHoles.All : CellHoles.Some;
    }

    private float HeightAt(int column, int row) => ground.Heights[(row * ground.Columns) + column];

    /// <summary>
    /// Slopes are taken between the neighbours on both sides, or at the field's edge from the point
    /// itself to its one neighbour. They are read beyond the patch, so adjoining patches get equal
    /// normals along their shared border.
    /// </summary>
    private Vector3 NormalAt(int column, int row)
    {
        var (left, right) = (Math.Max(column - 1, 0), Math.Min(column + 1, ground.Columns - 1));
        var (near, far) = (Math.Max(row - 1, 0), Math.Min(row + 1, ground.Rows - 1));
        var alongX = (HeightAt(right, row) - HeightAt(left, row)) / ((right - left) * ground.Size.X / (ground.Columns - 1));
        var alongZ = (HeightAt(column, far) - HeightAt(column, near)) / ((far - near) * ground.Size.Y / (ground.Rows - 1));
        return Vector3.Normalize(new Vector3(-alongX, 1, -alongZ));
    }

    private enum CellHoles
    {
        None,
        Some,
        All,
    }
}
