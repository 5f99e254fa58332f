using Engine.Graphics;

namespace Engine.Tests.Graphics;

internal static class Shapes
{
    /// <summary>An upright square, one metre wide, whose front looks towards -z, at the camera.</summary>
    public static Mesh Wall()
    {
        var mesh = new Mesh("Wall")
        {
            Positions = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        };
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.RecalculateNormals();
        return mesh;
    }

    /// <summary>A level square of any size, whose front looks up.</summary>
    public static Mesh Floor(float size)
    {
        var half = size / 2;
        var mesh = new Mesh("Floor")
        {
            Positions = [new(-half, 0, -half), new(-half, 0, half), new(half, 0, half), new(half, 0, -half)],
        };
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        mesh.RecalculateNormals();
        return mesh;
    }

    public static Material Paint(string color) => new Material("standard").Set("_BaseColor", Color.FromHex(color));
}
