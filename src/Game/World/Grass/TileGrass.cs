using Engine.Graphics;

namespace Game.World.Grass;

/// <summary>A piece of land that is planted at once.</summary>
/// <param name="X">Of its left border.</param>
/// <param name="Z">Of its near border.</param>
/// <param name="Aside">From its middle to that of the road.</param>
internal readonly record struct GrassSquare(float X, float Z, float Aside)
{
    public const float Size = 8;

    public bool Touches(Vector2 place, float radius) =>
        MathF.Abs(place.X - X - (Size / 2)) < radius + (Size / 2) && MathF.Abs(place.Y - Z - (Size / 2)) < radius + (Size / 2);
}

/// <summary>All that grows on a tile. Its squares can be planted anew one by one.</summary>
/// <param name="onThings">What grows on rocks and roofs.</param>
internal sealed class TileGrass(CourseGrass grass, float fromZ, float toZ, GrassPlot[] onThings)
{
    private readonly GrassPlot[][] squares = [.. grass.Squares(fromZ, toZ).Select(grass.Plant)];

    /// <summary>A meadow of which nothing is cut. Each that stands mows its own.</summary>
    public GrassCell[] Grow() => [.. squares.SelectMany(static square => square).Concat(onThings).Select(static plot => new GrassCell(plot))];

    /// <summary>Whether there is any land of the tile so near to the place.</summary>
    public bool PlantAnew(Vector2 place, float radius)
    {
        var isNear = false;
        foreach (var (i, square) in grass.Squares(fromZ, toZ).Index().Where(each => each.Item.Touches(place, radius)))
        {
            squares[i] = grass.Plant(square);
            isNear = true;
        }

        return isNear;
    }
}
