namespace Engine.UI;

/// <summary>Members in cells of one size, row by row from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    private Vector2 cellSize = new(100);
    private Vector2 spacing;
    private int columns;

    public Vector2 CellSize
    {
        get => cellSize;
        set => Change(ref cellSize, value);
    }

    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>0 takes as many as fit the width.</summary>
    public int Columns
    {
        get => columns;
        set => Change(ref columns, value);
    }

    public override LayoutSize Measure(Axis axis)
    {
        var count = Members.Count;
        var columnCount = ColumnCount(count);
        var cells = axis == Axis.Horizontal ? columnCount : (count + columnCount - 1) / columnCount;
        var length = Length(cells, axis) + Padding.Along(axis);
        return new LayoutSize(length, length);
    }

    internal override void Place(Axis axis)
    {
        var members = Members;
        var columnCount = ColumnCount(members.Count);
        var cells = axis == Axis.Horizontal ? Math.Min(columnCount, members.Count) : (members.Count + columnCount - 1) / columnCount;
        var left = Rect.Size[(int)axis] - Padding.Along(axis) - Length(cells, axis);
        var start = Padding.Before(axis) + (left * (axis == Axis.Horizontal ? Alignment.X : 1 - Alignment.Y));
        for (var i = 0; i < members.Count; i++)
        {
            var cell = axis == Axis.Horizontal ? i % columnCount : i / columnCount;
            SetPlace(members[i], axis, start + (cell * (cellSize[(int)axis] + spacing[(int)axis])), cellSize[(int)axis]);
        }
    }

    private float Length(int cells, Axis axis) =>
        cells == 0 ? 0 : (cells * cellSize[(int)axis]) + ((cells - 1) * spacing[(int)axis]);

    private int ColumnCount(int members)
    {
        if (columns > 0)
            return columns;

        var room = Rect.Size.X - Padding.Along(Axis.Horizontal) + spacing.X;
        var fitting = (int)((room + 0.01f) / MathF.Max(1, cellSize.X + spacing.X));
        return Math.Clamp(fitting, 1, Math.Max(1, members));
    }
}
