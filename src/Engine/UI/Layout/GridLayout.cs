/*
 * Measure and Place share ColumnCount and Length, so the size asked for and the cells laid out
 * follow the same count. With Columns at 0 that count depends on the current width, so widths must
 * be settled before heights are measured.
 */
namespace Engine.UI;

/// <summary>Members in cells of one size, row by row from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize { get; set => Change(ref field, value); } = new(100);

    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>0 takes as many as fit the width.</summary>
    public int Columns { get; set => Change(ref field, value); }

    public override LayoutSize Measure(Axis axis)
    {
        var count = Members.Count;
        var columnCount = ColumnCount(count);
        // Rounds up: 7 members in 3 columns give (7 + 2) / 3 = 3 rows.
        var cells = axis == Axis.Horizontal ? columnCount : (count + columnCount - 1) / columnCount;
        var length = Length(cells, axis) + Padding.Along(axis);
        return new LayoutSize(length, length);
    }

    internal override void Place(Axis axis)
    {
        var members = Members;
        var columnCount = ColumnCount(members.Count);
        // Columns that stay empty don't count here, so a single short row is aligned by its own
        // width.
        var cells = axis == Axis.Horizontal ? Math.Min(columnCount, members.Count) : (members.Count + columnCount - 1) / columnCount;
        var left = Rect.Size[(int)axis] - Padding.Along(axis) - Length(cells, axis);
        // Distances run down from the top while Alignment.Y runs up, hence the 1 - Y.
        var start = Padding.Before(axis) + (left * (axis == Axis.Horizontal ? Alignment.X : 1 - Alignment.Y));
        for (var i = 0; i < members.Count; i++)
        {
            var cell = axis == Axis.Horizontal ? i % columnCount : i / columnCount;
            SetPlace(members[i], axis, start + (cell * (CellSize[(int)axis] + Spacing[(int)axis])), CellSize[(int)axis]);
        }
    }

    private float Length(int cells, Axis axis) =>
        cells == 0 ? 0 : (cells * CellSize[(int)axis]) + ((cells - 1) * Spacing[(int)axis]);

    private int ColumnCount(int members)
    {
        if (Columns > 0)
            return Columns;

        // One spacing is added because n cells have only n - 1 gaps: 320 wide with cells of 100
        // and spacing 10 gives 330 / 110 = 3.
        var room = Rect.Size.X - Padding.Along(Axis.Horizontal) + Spacing.X;
        var fitting = (int)((room + 0.01f) / MathF.Max(1, CellSize.X + Spacing.X));
        return Math.Clamp(fitting, 1, Math.Max(1, members));
    }
}
