using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Builds the land's meshes, a stretch of the course each. Neighbours share their border rows, whatever their detail.</summary>
internal sealed class GroundMeshes(CourseGround ground, CoursePalette palette)
{
    private readonly GroundPainter painter = new(ground, palette);

    /// <param name="rowStep">1 for full detail; larger values skip rows.</param>
    public Mesh Build(float fromZ, float toZ, int rowStep)
    {
        var builder = new MeshBuilder();
        for (var side = 0; side < 2; side++)
            AddSide(builder, side, Rows(fromZ, toZ, rowStep));

        return builder.Build($"Ground {fromZ}");
    }

    private int[] Rows(float fromZ, float toZ, int step)
    {
        var first = (int)((fromZ - ground.StartZ) / CourseGround.RowSpacing);
        var last = (int)((MathF.Min(toZ, ground.EndZ) - ground.StartZ) / CourseGround.RowSpacing);
        return [.. Enumerable.Range(0, (last - first) / step).Select(i => first + (i * step)), last];
    }

    private void AddSide(MeshBuilder builder, int side, int[] rows)
    {
        var columns = ground.Offsets.Length;
        var start = builder.VertexCount;
        foreach (var row in rows)
        {
            for (var column = 0; column < columns; column++)
                AddVertex(builder, row, side, column);
        }

        for (var row = 0; row < rows.Length - 1; row++)
        {
            for (var column = 0; column < columns - 1; column++)
            {
                var near = start + (row * columns) + column;
                var far = near + columns;
                if (side == 1)
                    builder.AddQuad(near, far, far + 1, near + 1);
                else
                    builder.AddQuad(near + 1, far + 1, far, near);
            }
        }
    }

    private void AddVertex(MeshBuilder builder, int row, int side, int column)
    {
        var z = ground.StartZ + (row * CourseGround.RowSpacing);
        var road = ground.Line.At(z);
        var x = road.X + ((side == 0 ? -1 : 1) * (road.HalfWidth + ground.Offsets[column]));
        // The innermost column hides below the asphalt.
        var height = ground.HeightAt(row, side, column) - (column == 0 ? 0.25f : 0);
        builder.AddVertex(new Vector3(x, height, z), ground.Normal(x, z), painter.At(x, z));
    }
}
