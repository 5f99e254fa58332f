/*
 * Clips a ray to the field's area, then steps from cell to cell and tests the two triangles in
 * each, so that the first cell with a hit ends the search. Cells are found in grid units and
 * triangles in the field's own space, but both measure the way in multiples of the direction, so
 * their distances can be compared. A ray that is all but vertical skips the walk and samples one
 * height.
 */
namespace Engine.Physics.Simulation;

/// <summary>Rays against height fields: walks the cells below the ray, near to far.</summary>
internal static class HeightFieldRay
{
    /// <summary>Finds ground from above only. Origin and hit are measured from the field's first height.</summary>
    public static bool Cast(HeightField field, Vector3 origin, Vector3 direction, float length, out float distance, out Vector3 normal)
    {
        if (MathF.Abs(direction.X) + MathF.Abs(direction.Z) < 1e-6f)
            return CastDown(field, origin, direction, length, out distance, out normal);

        (distance, normal) = (length, default);
        var (start, step) = (field.ToGrid(origin), field.ToGrid(direction));
        var (enter, leave) = (0f, length);
        if (!Clip(start.X, step.X, field.Columns - 1, ref enter, ref leave) || !Clip(start.Y, step.Y, field.Rows - 1, ref enter, ref leave))
            return false;

        var column = new CellWalk(start.X, step.X, enter, field.Columns - 1);
        var row = new CellWalk(start.Y, step.Y, enter, field.Rows - 1);
        while (!HitCell(field, column.Cell, row.Cell, origin, direction, ref distance, ref normal))
        {
            // The axis whose cell border comes first moves on. This must be a reference, since
            // advancing a copy of the struct would leave the walk where it is.
            ref var next = ref column.Leave < row.Leave ? ref column : ref row;
            if (next.Leave > leave || !next.Advance())
                return false;
        }

        return true;
    }

    private static bool CastDown(HeightField field, Vector3 origin, Vector3 direction, float length, out float distance, out Vector3 normal)
    {
        distance = 0;
        if (!field.TrySampleLocal(origin.X, origin.Z, out var height, out normal) || direction.Y >= 0)
            return false;

        // From 5 down to a height of 3 with a direction of -1 this gives 2. Ground above the
        // origin gives a negative distance, which the next line refuses.
        distance = (height - origin.Y) / direction.Y;
        return distance >= 0 && distance <= length;
    }

    private static bool HitCell(
        HeightField field, int column, int row, Vector3 origin, Vector3 direction, ref float distance, ref Vector3 normal)
    {
        var hit = false;
        for (var half = 0; half < 2 && !field.IsHole(column, row); half++)
        {
            if (field.Triangle(column, row, half == 1).RayCast(origin, direction, out var at) && at <= distance)
                (distance, normal, hit) = (at, field.FaceNormal(column, row, half == 1), true);
        }

        return hit;
    }

    /// <summary>Keeps the part of the ray that lies over the field, along one axis.</summary>
    private static bool Clip(float start, float step, float size, ref float enter, ref float leave)
    {
        if (MathF.Abs(step) < 1e-9f)
            return start >= 0 && start <= size;

        // Start 2, step -0.5 and size 10 give 4 and -16: a ray going backwards swaps the two,
        // hence the minimum and maximum below.
        var (near, far) = (-start / step, (size - start) / step);
        enter = MathF.Max(enter, MathF.Min(near, far));
        leave = MathF.Min(leave, MathF.Max(near, far));
        return enter <= leave;
    }

    /// <summary>The cells that a ray crosses along one axis.</summary>
    private struct CellWalk
    {
        private readonly int cells;
        private readonly int direction;
        private readonly float perCell;

        public CellWalk(float start, float step, float enter, int cells)
        {
            this.cells = cells;
            direction = step > 0 ? 1 : -1;
            // A ray that enters at the far edge of 10 cells gets 10 here and is held to the last
            // cell, 9.
            Cell = Math.Clamp((int)MathF.Floor(start + (step * enter)), 0, cells - 1);
            var isCrossing = MathF.Abs(step) >= 1e-9f;
            perCell = isCrossing ? MathF.Abs(1 / step) : float.MaxValue;
            // From 2.5 with step -0.5 the cell is 2, and its border lies at distance 1, the next
            // at 3. An axis that hardly moves gets the largest float, so that the other one is
            // chosen.
            Leave = isCrossing ? (Cell + (step > 0 ? 1 : 0) - start) / step : float.MaxValue;
        }

        public int Cell { get; private set; }

        /// <summary>How far along the ray the cell ends.</summary>
        public float Leave { get; private set; }

        public bool Advance()
        {
            Cell += direction;
            Leave += perCell;
            return Cell >= 0 && Cell < cells;
        }
    }
}
