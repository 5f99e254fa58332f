using System.Collections.Concurrent;

namespace Engine.Graphics;

/// <summary>
/// Makes the mesh of a tuft: blades that lean all ways, of different length and tone. Heads are strips of their own above the
/// tips, in metres, which the shader knows by a tone of 1 and more, and hearts of blossoms by one of 2 and more.
/// </summary>
internal static class GrassBlades
{
    /// <summary>The part of the mesh with bent blades, for near by.</summary>
    public const int Fine = 0;

    /// <summary>The same blades as single triangles.</summary>
    public const int Coarse = 1;

    // Height along the blade and width there, for one, two and three segments.
    private static readonly (float Height, float Width)[][] Outlines =
    [
        [(0, 1.1f), (1, 0)],
        [(0, 0.9f), (0.5f, 0.95f), (1, 0)],
        [(0, 0.85f), (0.42f, 1), (0.78f, 0.62f), (1, 0)],
    ];

    // The same as parts of a head's length and width, for those near and far.
    private static readonly Dictionary<GrassHead, ((float Height, float Width)[] Near, (float Height, float Width)[] Far)> Heads = new()
    {
        [GrassHead.Ear] = ([(0, 0.55f), (0.4f, 1), (1, 0)], [(0, 1), (1, 0)]),
        [GrassHead.Flower] = ([(0, 0.4f), (0.55f, 1), (1, 0.55f)], [(0, 0.4f), (0.6f, 1), (1, 0)]),
        [GrassHead.Cob] = ([(0, 0.9f), (0.7f, 1), (0.75f, 0.2f), (1, 0)], [(0, 1), (0.75f, 1)]),
    };

    // Of a blossom; of most only seen near by.
    private static readonly (float Height, float Width)[] Heart = [(0.36f, 0.2f), (0.52f, 0.36f), (0.68f, 0.2f)];

    /// <summary>Metres from which on a blossom shows its heart also from afar, or it would be a plain spot.</summary>
    private const float Broad = 0.3f;

    /// <summary>Part of a head that lies below the tip of its stalk.</summary>
    private const float Sunk = 0.2f;

    /// <summary>Where in a tuft blades stand, to both sides of its middle.</summary>
    private static readonly FloatRange Place = new(-0.36f, 0.36f);
    private static readonly FloatRange Height = new(0.55f, 1);

    /// <summary>Parts of the farthest that the plant lets them lean.</summary>
    private static readonly FloatRange Lean = new(1 / 6f, 1);

    private static readonly ConcurrentDictionary<(GrassKind Kind, int Blades, int Segments), Mesh> Known = new();

    public static Mesh Get(GrassKind kind, GrassDetail detail) => Known.GetOrAdd((kind, detail.Blades, detail.Segments), static tuft =>
    {
        var builder = new Builder();
        var fine = Add(builder, tuft.Kind, tuft.Blades, tuft.Segments);
        var coarse = Add(builder, tuft.Kind, tuft.Blades, segments: 1);
        return builder.Build(fine, coarse);
    });

    /// <param name="segments">1 to 3; a blade has one triangle with 1, and five with 3.</param>
    private static SubMesh Add(Builder builder, GrassKind kind, int blades, int segments)
    {
        var first = builder.IndexCount;
        var outline = Outlines[segments - 1];
        var (random, widths) = (new Random(1), new Random(2));
        var mostLean = kind.RandomizeTilt ? MathF.Tan(float.DegreesToRadians(kind.MaxTilt)) : 0;
        for (var i = 0; i < blades; i++)
        {
            var foot = new Vector2(Place.Pick(random), Place.Pick(random));
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var lean = mostLean * Lean.Pick(random);
            var growth = new Vector3(cos * lean, Height.Pick(random), sin * lean);
            var tone = random.NextSingle();
            builder.AddBlade(outline, foot, growth, tone, kind.WidthRange.Pick(widths));
            // Evenly among the blades, and always on the first.
            if (kind.Head != GrassHead.None && MathF.Ceiling((i + 1) * kind.HeadShare) > MathF.Ceiling(i * kind.HeadShare))
            {
                builder.AddBlade(InMetres(segments > 1 ? Heads[kind.Head].Near : Heads[kind.Head].Far, kind), foot, growth, tone + 1);
                if (kind.Head == GrassHead.Flower && (segments > 1 || kind.HeadWidth > Broad))
                    builder.AddBlade(InMetres(Heart, kind), foot, growth, tone + 2);
            }
        }

        return new SubMesh(first, builder.IndexCount - first);
    }

    private static (float Height, float Width)[] InMetres((float Height, float Width)[] outline, GrassKind kind) =>
        [.. outline.Select(part => (1 + ((part.Height - Sunk) * kind.HeadLength), part.Width * kind.HeadWidth / 2))];

    private sealed class Builder
    {
        private readonly List<Vector3> positions = [];
        private readonly List<Vector3> normals = [];
        private readonly List<Vector2> uv = [];
        private readonly List<int> indices = [];

        public int IndexCount => indices.Count;

        public void AddBlade((float Height, float Width)[] outline, Vector2 foot, Vector3 growth, float tone, float breadth = 1)
        {
            for (var i = 0; i < outline.Length; i++)
            {
                var (height, width) = outline[i];
                var first = positions.Count;
                AddCorner(-width * breadth);
                if (width == 0)
                {
                    indices.AddRange([first - 2, first, first - 1]);
                    break;
                }

                AddCorner(width * breadth);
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

        public Mesh Build(params SubMesh[] parts)
        {
            var mesh = new Mesh("Tuft") { Positions = [.. positions], Normals = [.. normals], Uv = [.. uv] };
            mesh.SetTriangles([.. indices], parts);
            return mesh;
        }
    }
}
