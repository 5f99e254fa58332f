using Engine.Graphics;
using Engine.Physics;
using Game.World.Courses;
using Game.World.Ground;
using Game.World.LandShape;
using Kestrun.Whirlix.Surface;

namespace Kestrun.LevelDesign;

/// <summary>What is seen and driven on of a bridge: planks between two beams, on pairs of posts.</summary>
internal sealed class BridgeMeshes
{
    /// <summary>Below the asphalt, whose edge covers the ends of the planks.</summary>
    private const float PlankLift = 0.012f;
    private const float Bevel = 0.035f;
    private const float BeamHeight = 0.14f;
    private const float BeamDepth = 0.42f;

    private const float PostEvery = 6;
    private const float PostRadius = 0.17f;

    private const float SeenOverlap = 0.05f;

    /// <summary>The ground is felt metre by metre, so it begins to sink before the road's edge.</summary>
    private const float DrivenOverlap = 1.2f;

    /// <summary>How little of their wood other surfaces let through.</summary>
    private const float Covering = 0.8f;

    private static readonly CoursePalette Usual = new();
    private static readonly Color32[] Planks = [Tone("E9B97C"), Tone("DCA666"), Tone("F1C78F"), Tone("E2AF70")];
    private static readonly Color32 Beam = Tone("FFF3DC");
    private static readonly Color32 OtherBeam = Tone("F2722B");
    private static readonly Color32 Post = Tone("B97C46");

    private readonly BridgeDeck deck;
    private readonly CourseLand land;
    private readonly Color32[] planks = Planks;

    /// <summary>Takes a while; levels are prepared on worker threads.</summary>
    /// <param name="surface">What lies on its planks and colours them, if it isn't their own wood.</param>
    public BridgeMeshes(BridgeDeck deck, CourseLand land, WhirlixSurfaceType surface)
    {
        (this.deck, this.land) = (deck, land);
        if (surface != WhirlixSurfaceType.Asphalt_2)
            planks = Array.ConvertAll(Planks, plank => (Color32)Color.Lerp(plank, Usual.LookOf(surface).Tone, Covering));

        Levels = new(Build(0.5f, 1), Build(2, 2), Build(8, 8));
        Collision = BuildCollision();
    }

    /// <summary>From fine to coarse.</summary>
    public StretchMeshes Levels { get; }

    public CollisionMesh Collision { get; }

    private static Color32 Tone(string hex) => (Color32)Color.FromHex(hex);

    /// <summary>Without the beams: <see cref="BeamGuide"/> keeps everybody between them, and who comes from beside a bridge gets onto it.</summary>
    private CollisionMesh BuildCollision()
    {
        var (corners, indices) = (new List<Vector3>(), new List<int>());
        for (var z = deck.FromZ; z <= deck.ToZ; z++)
        {
            var row = deck.At(z, DrivenOverlap);
            // A road that covers the deck leaves a row without width, whose triangles fall away.
            var (left, right) = (row.Width > 0 ? row : row with { Right = row.Left }).Ends(0);
            corners.AddRange([left, right]);
            var i = corners.Count - 4;
            if (i >= 0)
                indices.AddRange([i, i + 2, i + 3, i, i + 3, i + 1]);
        }

        return new CollisionMesh([.. corners], [.. indices]);
    }

    private Mesh Build(float plank, int beam)
    {
        var builder = new MeshBuilder();
        for (var (z, i) = ((float)deck.FromZ, 0); z < deck.ToZ; (z, i) = (z + plank, i + 1))
            AddPlank(builder, z, MathF.Min(z + plank, deck.ToZ), planks[i * 7 % 5 % planks.Length], isFine: plank < 1);

        for (var z = deck.FromZ; z < deck.ToZ; z += beam)
        {
            AddBeam(builder, z, Math.Min(z + beam, deck.ToZ), -1);
            AddBeam(builder, z, Math.Min(z + beam, deck.ToZ), 1);
        }

        for (var z = deck.FreeFrom + (PostEvery / 2); z < deck.FreeTo; z += PostEvery)
            AddPosts(builder, deck.At(z));

        return builder.Build("Bridge");
    }

    private void AddPlank(MeshBuilder builder, float fromZ, float toZ, Color32 color, bool isFine)
    {
        var (near, far) = (deck.At(fromZ, SeenOverlap), deck.At(toZ, SeenOverlap));
        if (near.Width <= 0 && far.Width <= 0)
            return;

        if (!isFine)
        {
            AddAcross(near, PlankLift, far, PlankLift);
            return;
        }

        var (first, last) = (deck.At(fromZ + Bevel, SeenOverlap), deck.At(toZ - Bevel, SeenOverlap));
        AddAcross(near, PlankLift - Bevel, first, PlankLift);
        AddAcross(first, PlankLift, last, PlankLift);
        AddAcross(last, PlankLift, far, PlankLift - Bevel);

        void AddAcross(DeckRow from, float fromLift, DeckRow to, float toLift)
        {
            var (a, d) = Clamped(from).Ends(fromLift);
            var (b, c) = Clamped(to).Ends(toLift);
            builder.AddQuad(a, b, c, d, color);
        }
    }

    private static DeckRow Clamped(DeckRow row) => row with { Right = MathF.Max(row.Left, row.Right) };

    /// <summary>Along a border in two colours, like a kerb.</summary>
    private void AddBeam(MeshBuilder builder, float fromZ, float toZ, int side)
    {
        if (!deck.HasBeam(fromZ, toZ, side))
            return;

        var color = ((int)fromZ & 1) == 0 ? Beam : OtherBeam;
        var (outer, inner) = (deck.Border(fromZ, toZ, side, 0), deck.Border(fromZ, toZ, side, BridgeDeck.BeamWidth));
        AddFace(outer, -BeamDepth, outer, BeamHeight);
        AddFace(outer, BeamHeight, inner, BeamHeight);
        AddFace(inner, BeamHeight, inner, 0);

        void AddFace((Vector3 Near, Vector3 Far) a, float liftA, (Vector3 Near, Vector3 Far) b, float liftB)
        {
            var (up, other) = (new Vector3(0, liftA, 0), new Vector3(0, liftB, 0));
            if (side < 0)
                builder.AddQuad(a.Near + up, a.Far + up, b.Far + other, b.Near + other, color);
            else
                builder.AddQuad(b.Near + other, b.Far + other, a.Far + up, a.Near + up, color);
        }
    }

    private void AddPosts(MeshBuilder builder, DeckRow row)
    {
        var (left, right) = row.Ends(-0.1f, 0.45f);
        AddPost(builder, left);
        AddPost(builder, right);
    }

    private void AddPost(MeshBuilder builder, Vector3 top)
    {
        const int sides = 7;
        var foot = land.Height(top.X, top.Z) - 0.4f;
        var start = builder.VertexCount;
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            var outwards = new Vector3(cos, 0, sin);
            builder.AddVertex(top + (outwards * PostRadius), outwards, Post);
            builder.AddVertex((top with { Y = foot }) + (outwards * PostRadius), outwards, Post);
        }

        for (var i = 0; i < sides; i++)
        {
            var (a, b) = (start + (2 * i), start + (2 * ((i + 1) % sides)));
            builder.AddQuad(a, b, b + 1, a + 1);
        }
    }
}
