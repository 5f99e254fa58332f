using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>Collects rows of vertices that follow each other along the course, and the triangles between them.</summary>
/// <param name="corners">About how many there will be.</param>
internal sealed class Sheet(int corners = 0)
{
    private readonly List<Vector3> normals = new(corners);
    private readonly List<Vector2> uv = new(corners);
    private readonly List<int> indices = new(corners * 6);

    public List<Vector3> Positions { get; } = new(corners);

    public void Add(Vector3 position, Vector3 normal, Vector2 place)
    {
        Positions.Add(position);
        normals.Add(normal);
        uv.Add(place);
    }

    /// <param name="near">First vertex of a row.</param>
    /// <param name="far">First vertex of the next.</param>
    /// <param name="leadsRight">Whether the rows run from left to right.</param>
    public void Join(int near, int far, int count, bool leadsRight)
    {
        for (var i = 0; i < count - 1; i++)
        {
            var (a, b, c, d) = (near + i, far + i, far + i + 1, near + i + 1);
            ReadOnlySpan<int> triangles = leadsRight ? [a, b, c, a, c, d] : [a, c, b, a, d, c];
            indices.AddRange(triangles);
        }
    }

    public Mesh Build(string name)
    {
        var mesh = new Mesh(name) { Positions = [.. Positions], Normals = [.. normals], Uv = [.. uv] };
        mesh.SetTriangles([.. indices]);
        return mesh;
    }
}
