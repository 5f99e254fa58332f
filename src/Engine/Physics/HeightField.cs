namespace Engine.Physics;

/// <summary>
/// Ground given as heights on a grid. It can be sampled at any time, also while the tile that shows it is switched off.
/// Everything below the surface is solid; overhangs and tunnels need a mesh.
/// </summary>
public sealed class HeightField
{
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
        Size = size;
        Position = position;
        Holes = holes;
        if (holes is not null && holes.Length != (Columns - 1) * (Rows - 1))
            throw new ArgumentException($"{holes.Length} hole entries don't fit {Columns - 1} x {Rows - 1} cells.", nameof(holes));
    }

    public float[] Heights { get; }

    public int Columns { get; }

    public int Rows { get; }

    public Vector2 Size { get; }

    public Vector3 Position { get; }

    public bool[]? Holes { get; }
}
