using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Game.World.LandShape;

namespace Environment.Props;

/// <summary>Bends pieces of rail along a line, sets posts below them, and joins them to stretches that take few draws.</summary>
internal sealed class RailMeshes(ContentStore content, SplineTable line, CourseLand land, float longestEdge)
{
    private const float PieceLength = 2;
    private const int PiecesInStretch = 16;

    /// <summary>Of detail, as many as a piece has.</summary>
    private const int Levels = 4;

    private const float PostEvery = 6;

    /// <summary>Lower rails carry themselves.</summary>
    private const float LowestPost = 0.7f;

    /// <summary>No post stands on the road, nor so near that the camera would run into it.</summary>
    private const float RoomBesideRoad = 1.2f;

    /// <summary>From a post's origin, on the rail's line, to the upper end of its column, which is a metre long.</summary>
    private const float HeadHeight = 0.45f;

    private readonly Model piece = content.Load<Model>("props/Rail_Piece");
    private readonly Model post = content.Load<Model>("props/Rail_Post");

    /// <param name="from">Where on the line the rail begins.</param>
    public IEnumerable<ModelNode> Build(float from)
    {
        var count = Math.Max(1, (int)MathF.Round((line.Length - from) / PieceLength));
        var length = (line.Length - from) / count;
        for (var first = 0; first < count; first += PiecesInStretch)
        {
            var (start, pieces) = (from + (first * length), Math.Min(PiecesInStretch, count - first));
            yield return new ModelNode
            {
                Name = "Stretch",
                Children = [.. Enumerable.Range(0, Levels).Select(level => Join(level, start, pieces, length))],
            };
        }
    }

    /// <summary>The upper ends of all posts.</summary>
    /// <param name="from">The same.</param>
    public Vector3[] Posts(float from) => [.. PostsIn(from, line.Length).Select(static post => post.Place.Position)];

    private ModelNode Join(int level, float start, int pieces, float length)
    {
        var joined = new MeshJoiner();
        var source = piece.Find($"LOD{level}")!;
        var mesh = level == 0 ? source.Mesh!.SubdivideAlongZ(longestEdge) : source.Mesh!;
        for (var i = 0; i < pieces; i++)
        {
            var from = start + (i * length);
            joined.Add(mesh, source.Materials, corner => Bend(corner, from, length / PieceLength));
        }

        foreach (var (place, height) in PostsIn(start, start + (pieces * length)))
            AddPost(joined, place, height, isWhole: level < 2);

        return new ModelNode { Name = $"LOD{level}", Mesh = joined.Build("Rail"), Materials = [.. joined.Materials] };
    }

    private (Vector3 Position, Quaternion Turn) Bend(Vector3 corner, float from, float stretch)
    {
        var place = line.At(from + (corner.Z * stretch));
        var turn = Rotations.Look(place.Tangent, place.Up);
        return (place.Position + Vector3.Transform(corner with { Z = 0 }, turn), turn);
    }

    private IEnumerable<(SplineSample Place, float Height)> PostsIn(float from, float to)
    {
        for (var at = MathF.Ceiling(from / PostEvery) * PostEvery; at < to; at += PostEvery)
        {
            var place = line.At(at);
            var height = place.Position.Y - land.Height(place.Position.X, place.Position.Z);
            if (height >= LowestPost && land.FromEdge(place.Position.X, place.Position.Z) >= RoomBesideRoad)
                yield return (place, height);
        }
    }

    private void AddPost(MeshJoiner joined, SplineSample place, float height, bool isWhole)
    {
        var turn = Rotations.Look(place.Tangent.Planar());
        Add("Column", corner => new Vector3(corner.X, (corner.Y * (height - HeadHeight)) - HeadHeight, corner.Z));
        if (!isWhole)
            return;

        Add("Head", corner => corner);
        Add("Foot", corner => corner - new Vector3(0, height, 0));

        void Add(string part, Func<Vector3, Vector3> shape)
        {
            var source = post.Find(part)!.Children.First(level => level.Name == "LOD1");
            joined.Add(source.Mesh!, source.Materials, corner => (place.Position + Vector3.Transform(shape(corner), turn), turn));
        }
    }
}
