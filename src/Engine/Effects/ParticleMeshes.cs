using Engine.Graphics;

namespace Engine.Effects;

/// <summary>What particles can look like: about one metre across, in the plane of x and y.</summary>
public static class ParticleMeshes
{
    /// <summary>A square, for pictures and soft dots.</summary>
    public static Mesh Quad { get; } = Build(
        "Quad",
        [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        [0, 1, 2, 0, 2, 3]);

    /// <summary>A pointed leaf with a fold along its middle, for clippings and confetti.</summary>
    public static Mesh Leaf { get; } = Build(
        "Leaf",
        [new(0, -0.5f, 0), new(-0.2f, 0.05f, 0.1f), new(0, 0.5f, 0), new(0, -0.5f, 0), new(0, 0.5f, 0), new(0.2f, -0.05f, 0.1f)],
        [0, 1, 2, 3, 4, 5]);

    /// <summary>Two pairs of wings, raised a little, for what flies along its y axis.</summary>
    public static Mesh Butterfly { get; } = Build(
        "Butterfly",
        [
            new(0, 0.1f, 0), new(0.5f, 0.45f, -0.2f), new(0.42f, -0.05f, -0.18f), new(0, -0.1f, 0), new(0.3f, -0.45f, -0.12f),
            new(0, 0.1f, 0), new(-0.5f, 0.45f, -0.2f), new(-0.42f, -0.05f, -0.18f), new(0, -0.1f, 0), new(-0.3f, -0.45f, -0.12f),
        ],
        [0, 1, 2, 0, 2, 3, 3, 2, 4, 5, 7, 6, 5, 8, 7, 8, 9, 7]);

    /// <summary>With five points and a raised middle, so that it glints as it turns.</summary>
    public static Mesh Star { get; } = BuildStar();

    /// <summary>A crumb with twenty faces, for snow, sand and stones.</summary>
    public static Mesh Ball { get; } = BuildBall();

    private static Mesh Build(string name, Vector3[] positions, int[] indices)
    {
        var mesh = new Mesh(name)
        {
            Positions = positions,
            Uv = Array.ConvertAll(positions, static position => new Vector2(position.X + 0.5f, position.Y + 0.5f)),
        };
        mesh.SetTriangles(indices);
        mesh.RecalculateNormals();
        return mesh;
    }

    private static Mesh BuildStar()
    {
        const int corners = 10;
        var positions = new Vector3[corners + 1];
        var indices = new int[corners * 3];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / corners);
            positions[i] = new Vector3(sin, cos, 0) * (i % 2 == 0 ? 0.5f : 0.25f);
            (indices[3 * i], indices[(3 * i) + 1], indices[(3 * i) + 2]) = (i, (i + 1) % corners, corners);
        }

        positions[corners] = new Vector3(0, 0, 0.14f);
        return Build("Star", positions, indices);
    }

    private static Mesh BuildBall()
    {
        const float golden = 1.618034f;
        Vector3[] corners =
        [
            new(-1, golden, 0), new(1, golden, 0), new(-1, -golden, 0), new(1, -golden, 0),
            new(0, -1, golden), new(0, 1, golden), new(0, -1, -golden), new(0, 1, -golden),
            new(golden, 0, -1), new(golden, 0, 1), new(-golden, 0, -1), new(-golden, 0, 1),
        ];
        return Build(
            "Ball",
            Array.ConvertAll(corners, static corner => Vector3.Normalize(corner) * 0.5f),
            [
                0, 5, 11, 0, 1, 5, 0, 7, 1, 0, 10, 7, 0, 11, 10, 1, 9, 5, 5, 4, 11, 11, 2, 10, 10, 6, 7, 7, 8, 1,
                3, 4, 9, 3, 2, 4, 3, 6, 2, 3, 8, 6, 3, 9, 8, 4, 5, 9, 2, 11, 4, 6, 10, 2, 8, 7, 6, 9, 1, 8,
            ]);
    }
}
