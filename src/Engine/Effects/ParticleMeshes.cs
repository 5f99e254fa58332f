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

    /// <summary>Two squares, for soft dots with a denser core: sparks.</summary>
    public static Mesh Core { get; } = BuildCore();

    /// <summary>A sliver with a fold along its middle, for ice and glass.</summary>
    public static Mesh Splinter { get; } = Build(
        "Splinter",
        [new(0, -0.5f, 0), new(-0.2f, 0.05f, 0.1f), new(0, 0.5f, 0), new(0, -0.5f, 0), new(0, 0.5f, 0), new(0.2f, -0.05f, 0.1f)],
        [0, 1, 2, 3, 4, 5]);

    /// <summary>Pointed, with round sides and a fold along its middle, for clippings and confetti.</summary>
    public static Mesh Leaf { get; } = BuildHalves("Leaf", [new(0, -0.5f, 0), new(0.16f, -0.22f, 0.07f), new(0.2f, 0.1f, 0.1f), new(0, 0.5f, 0)]);

    /// <summary>Round and hollow, with a notch at its end.</summary>
    public static Mesh Petal { get; } = BuildHalves(
        "Petal", [new(0, -0.5f, 0), new(0.25f, -0.2f, 0.07f), new(0.33f, 0.14f, 0.12f), new(0.17f, 0.46f, 0.08f), new(0, 0.34f, 0)]);

    /// <summary>Two pairs of round wings, raised a little, for what flies along its y axis. It has colours: a dark body, and pale tips.</summary>
    public static Mesh Butterfly { get; } = ButterflyMesh.Build();

    /// <summary>With five points and a raised middle, so that it glints as it turns.</summary>
    public static Mesh Star { get; } = BuildStar();

    /// <summary>A crumb with twenty faces, for snow, sand and stones.</summary>
    public static Mesh Ball { get; } = BuildBall();

    internal static Mesh Build(string name, Vector3[] positions, int[] indices)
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

    internal static Vector3 Mirror(Vector3 place) => place with { X = -place.X };

    /// <summary>The triangles between the first corner and all others.</summary>
    internal static IEnumerable<int> FanOf(int first, int corners) =>
        Enumerable.Range(first + 1, corners - 2).SelectMany(i => new[] { first, i, i + 1 });

    /// <param name="half">The edge of the right one, from the bottom to the top. The left one mirrors it.</param>
    private static Mesh BuildHalves(string name, Vector3[] half)
    {
        Vector3[] positions = [.. half, .. half.Select(Mirror)];
        return Build(name, positions, [.. FanOf(0, half.Length), .. FanOf(half.Length, half.Length)]);
    }

    private static Mesh BuildCore()
    {
        const float inner = 0.35f;
        var mesh = Build(
            "Core",
            [.. Quad.Positions, new(-inner, -inner, 0), new(-inner, inner, 0), new(inner, inner, 0), new(inner, -inner, 0)],
            [.. Quad.Indices, 4, 5, 6, 4, 6, 7]);
        // Each fades towards its own edge.
        mesh.Uv = [.. Quad.Uv, .. Quad.Uv];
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
