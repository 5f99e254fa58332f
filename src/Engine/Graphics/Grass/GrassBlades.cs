using System.Collections.Concurrent;

namespace Engine.Graphics;

/// <summary>
/// Makes the mesh of a tuft: blades that lean all ways, of different length and tone. Heads are strips of their own at the
/// tips, which the shader knows by a tone of 1 and more.
/// </summary>
internal static class GrassBlades
{
    // Height along the blade and width there, for one, two and three segments.
    private static readonly (float Height, float Width)[][] Outlines =
    [
        [(0, 1.1f), (1, 0)],
        [(0, 0.9f), (0.5f, 0.95f), (1, 0)],
        [(0, 0.85f), (0.42f, 1), (0.78f, 0.62f), (1, 0)],
    ];

    // The same from the foot to the tip of a head, for those near and far.
    private static readonly Dictionary<GrassHead, ((float Height, float Width)[] Near, (float Height, float Width)[] Far)> Heads = new()
    {
        [GrassHead.Ear] = ([(0, 0.55f), (0.4f, 1), (1, 0)], [(0, 1), (1, 0)]),
        [GrassHead.Flower] = ([(0, 0.4f), (0.55f, 1), (1, 0.55f)], [(0, 0.4f), (0.6f, 1), (1, 0)]),
        [GrassHead.Cob] = ([(0, 0.9f), (0.7f, 1), (0.75f, 0.2f), (1, 0)], [(0, 1), (0.75f, 1)]),
    };

    /// <summary>Where in a tuft blades stand, to both sides of its middle.</summary>
    private static readonly FloatRange Place = new(-0.36f, 0.36f);
    private static readonly FloatRange Lean = new(0.1f, 0.6f);
    private static readonly FloatRange Height = new(0.55f, 1);

    private static readonly ConcurrentDictionary<(GrassKind Kind, int Blades, int Segments), Mesh> Known = new();

    /// <param name="segments">1 to 3; a blade has one triangle with 1, and five with 3.</param>
    public static Mesh Get(GrassKind kind, int blades, int segments) =>
        Known.GetOrAdd((kind, blades, segments), static tuft => Make(tuft.Kind, tuft.Blades, tuft.Segments));

    private static Mesh Make(GrassKind kind, int blades, int segments)
    {
        var outline = Outlines[segments - 1];
        var random = new Random(1);
        var builder = new Builder();
        for (var i = 0; i < blades; i++)
        {
            var foot = new Vector2(Place.Pick(random), Place.Pick(random));
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var lean = Lean.Pick(random);
            var growth = new Vector3(cos * lean, Height.Pick(random), sin * lean);
            var tone = random.NextSingle();
            builder.AddBlade(outline, foot, growth, tone);
            // Evenly among the blades, and always on the first.
            if (kind.Head != GrassHead.None && MathF.Ceiling((i + 1) * kind.HeadShare) > MathF.Ceiling(i * kind.HeadShare))
                builder.AddBlade(HeadOf(kind, growth.Y, segments), foot, growth, tone + 1);
        }

        return builder.Build();
    }

    /// <summary>As long on a short stalk as on a long one.</summary>
    private static (float Height, float Width)[] HeadOf(GrassKind kind, float growth, int segments)
    {
        var outline = segments > 1 ? Heads[kind.Head].Near : Heads[kind.Head].Far;
        return [.. outline.Select(part => (1 + ((part.Height - 1) * kind.HeadLength / growth), part.Width * kind.HeadWidth / 2))];
    }

    private sealed class Builder
    {
        private readonly List<Vector3> positions = [];
        private readonly List<Vector3> normals = [];
        private readonly List<Vector2> uv = [];
        private readonly List<int> indices = [];

        public void AddBlade((float Height, float Width)[] outline, Vector2 foot, Vector3 growth, float tone)
        {
            for (var i = 0; i < outline.Length; i++)
            {
                var (height, width) = outline[i];
                var first = positions.Count;
                AddCorner(-width);
                if (width == 0)
                {
                    indices.AddRange([first - 2, first, first - 1]);
                    break;
                }

                AddCorner(width);
                if (i > 0)
                    indices.AddRange([first - 2, first, first + 1, first - 2, first + 1, first - 1]);

                void AddCorner(float side)
                {
                    positions.Add(new Vector3(foot.X, height, foot.Y));
                    normals.Add(growth);
                    uv.Add(new Vector2(side, tone));
                }
            }
        }

        public Mesh Build()
        {
            var mesh = new Mesh("Tuft") { Positions = [.. positions], Normals = [.. normals], Uv = [.. uv] };
            mesh.SetTriangles([.. indices]);
            return mesh;
        }
    }
}
