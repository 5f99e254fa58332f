using Engine.Graphics;
using Game.World.Courses;
using Game.World.Ground;

namespace Game.World.LandShape;

/// <summary>How many metres lie between the rows of a mesh: beside the road, behind it, and far away.</summary>
internal readonly record struct RowSteps(int Near, int Middle, int Far);

/// <summary>
/// Builds the land's meshes, a stretch of the course each. Neighbours share their border rows, whatever their detail, and
/// bands with different steps share a line, so that no gap opens anywhere.
/// </summary>
internal sealed class LandMeshes(CourseLand land, GroundPicture picture)
{
    public Mesh Build(float fromZ, float toZ, RowSteps steps)
    {
        var (first, last) = (RowOf(fromZ), RowOf(MathF.Min(toZ, land.EndZ)));
        var (middle, far) = (land.MiddleColumn, land.FarColumn);
        var (near, wide) = ((last - first) / steps.Near, (last - first) / steps.Middle);
        var mesh = new Sheet(2 * (((near + 1) * (middle + 1)) + ((wide + 1) * (land.Offsets.Length - middle + 1))));
        for (var side = 0; side < 2; side++)
        {
            AddBand(mesh, side, first, last, 0, middle, steps.Near, steps.Middle);
            AddBand(mesh, side, first, last, middle, far, steps.Middle, steps.Far);
            AddBand(mesh, side, first, last, far, land.Offsets.Length - 1, steps.Far, steps.Far);
        }

        return mesh.Build($"Ground {fromZ}");
    }

    private static int RowOf(float z) => (int)((z - CourseLand.StartZ) / CourseLand.RowSpacing);

    /// <param name="outerStep">Of the next band, whose lines the last column must follow.</param>
    private void AddBand(Sheet mesh, int side, int firstRow, int lastRow, int firstColumn, int lastColumn, int step, int outerStep)
    {
        var columns = lastColumn - firstColumn + 1;
        var above = -1;
        for (var row = firstRow; ; row = Math.Min(row + step, lastRow))
        {
            var start = mesh.Positions.Count;
            for (var column = firstColumn; column <= lastColumn; column++)
            {
                var isBorder = column == lastColumn && (row - firstRow) % outerStep != 0;
                if (isBorder)
                    AddBetween(mesh, side, row, firstRow, lastRow, column, outerStep);
                else
                    AddVertex(mesh, side, row, column);
            }

            if (above >= 0)
                mesh.Join(above, start, columns, side == 1);

            above = start;
            if (row == lastRow)
                return;
        }
    }

    private void AddVertex(Sheet mesh, int side, int row, int column)
    {
        var place = Place(side, row, column);
        mesh.Add(place, land.Normal(place.X, place.Z), picture.Uv(side, column, place.Z));
    }

    private void AddBetween(Sheet mesh, int side, int row, int firstRow, int lastRow, int column, int step)
    {
        var before = row - ((row - firstRow) % step);
        var after = Math.Min(before + step, lastRow);
        var place = Vector3.Lerp(Place(side, before, column), Place(side, after, column), (row - before) / (float)(after - before));
        mesh.Add(place, land.Normal(place.X, place.Z), picture.Uv(side, column, place.Z));
    }

    private Vector3 Place(int side, int row, int column)
    {
        var z = CourseLand.StartZ + (row * CourseLand.RowSpacing);
        var road = land.Line.At(z);
        var x = road.X + ((side == 0 ? -1 : 1) * (road.HalfWidth + land.Offsets[column]));
        // The innermost column hides below the asphalt.
        return new Vector3(x, land.HeightAt(row, side, column) - (column == 0 ? 0.25f : land.Roads.SunkAt(x, z, land.Offsets[column])), z);
    }
}
