/*
 * Lays a flat chequered grid over the road at a given z, each corner placed through the course's
 * line so that it follows bends and slopes, either as a mesh of its own or among other geometry in
 * a caller's builder.
 */
using Engine.Graphics;

namespace Game.World.Road;

/// <summary>The chequered line across the road at start and finish.</summary>
internal static class CheckerLine
{
    private const int Squares = 10;
    private const int Rows = 2;
    private const float Lift = 0.038f;

    private static readonly Color32 Light = (Color32)Color.FromHex("FFFFFF");
    private static readonly Color32 Dark = (Color32)Color.FromHex("2B3566");

    public static Mesh Build(CourseLine line, float z)
    {
        var builder = new MeshBuilder();
        Add(builder, line, z);
        return builder.Build("Checker line");
    }

    public static void Add(MeshBuilder builder, CourseLine line, float z)
    {
        var half = line.At(z).HalfWidth;
        var size = 2 * half / Squares;
        for (var row = 0; row < Rows; row++)
        {
            for (var square = 0; square < Squares; square++)
            {
                var (near, left) = (z + (row * size), (square * size) - half);
                builder.AddQuad(
                    line.Place(near, left, Lift), line.Place(near + size, left, Lift),
                    line.Place(near + size, left + size, Lift), line.Place(near, left + size, Lift),
                    (row + square) % 2 == 0 ? Light : Dark);
            }
        }
    }
}
