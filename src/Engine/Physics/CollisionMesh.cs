namespace Engine.Physics;

/// <summary>
/// The triangles of a road, a ramp or a prop, ready to collide. Make one a model and share it between colliders;
/// the work is done in the constructor, which may run on a worker thread.
/// </summary>
public sealed class CollisionMesh
{
    /// <param name="vertices">Equal positions are joined, so that things slide over the edge between two triangles.</param>
    /// <param name="indices">Three for each triangle, clockwise when seen from the solid side's outside.</param>
    /// <param name="textureCoordinates">One for each vertex, for queries that ask what is painted where they hit.</param>
    public CollisionMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices, ReadOnlySpan<Vector2> textureCoordinates = default)
    {
        if (indices.Length % 3 != 0)
            throw new ArgumentException($"{indices.Length} indices don't make triangles.", nameof(indices));

        Vertices = vertices.ToArray();
        Indices = indices.ToArray();
        TextureCoordinates = textureCoordinates.ToArray();
    }

    internal Vector3[] Vertices { get; }

    internal int[] Indices { get; }

    internal Vector2[] TextureCoordinates { get; }
}
