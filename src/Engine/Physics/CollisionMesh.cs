using System.Runtime.InteropServices;
using Engine.Physics.Simulation;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine.Physics;

/// <summary>
/// The triangles of a road, a ramp or a prop, ready to collide. Make one a model and share it between colliders;
/// the work is done in the constructor, which may run on a worker thread.
/// </summary>
public sealed class CollisionMesh
{
    private readonly Vector3[] vertices;
    private readonly int[] indices;
    private readonly Lazy<RigidBodyShape> hull;

    /// <param name="vertices">Equal positions are joined, so that things slide over the edge between two triangles.</param>
    /// <param name="indices">Three for each triangle, clockwise when seen from outside. Triangles without area are left out.</param>
    public CollisionMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices)
    {
        if (indices.Length % 3 != 0)
            throw new ArgumentException($"{indices.Length} indices don't make triangles.", nameof(indices));

        this.vertices = vertices.ToArray();
        this.indices = WithoutFlatTriangles(vertices, indices);
        Bounds = Bounds.Of(vertices);
        Triangles = new TriangleMesh(MemoryMarshal.Cast<Vector3, JVector>(vertices), this.indices);
        hull = new Lazy<RigidBodyShape>(() => ConvexHull.Of(this.vertices));
    }

    public Bounds Bounds { get; }

    internal TriangleMesh Triangles { get; }

    /// <summary>Makes the hull that moving bodies need now, while loading, instead of when the first of them appears.</summary>
    public void PrepareHull() => _ = hull.Value;

    /// <summary>A mesh of those triangles only whose outside faces a certain way.</summary>
    public CollisionMesh Where(Predicate<Vector3> normal)
    {
        var kept = new List<int>(indices.Length);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var a = vertices[indices[i]];
            if (normal(Vector3.Normalize(Vector3.Cross(vertices[indices[i + 1]] - a, vertices[indices[i + 2]] - a))))
                kept.AddRange(indices.AsSpan(i, 3));
        }

        return new CollisionMesh(vertices, [.. kept]);
    }

    internal RigidBodyShape Hull(Vector3 scale) => scale == Vector3.One
        ? hull.Value
        : new TransformedShape(hull.Value, JVector.Zero, new JMatrix(scale.X, 0, 0, 0, scale.Y, 0, 0, 0, scale.Z));

    internal CollisionMesh Scaled(Vector3 scale)
    {
        if (scale == Vector3.One)
            return this;

        var corners = indices.ToArray();
        if (scale.X * scale.Y * scale.Z < 0)
            Array.Reverse(corners);

        return new CollisionMesh(Array.ConvertAll(vertices, vertex => vertex * scale), corners);
    }

    private static int[] WithoutFlatTriangles(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices)
    {
        var kept = new List<int>(indices.Length);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]]);
            if (Vector3.Cross(b - a, c - a).LengthSquared() > 1e-10f)
                kept.AddRange(indices.Slice(i, 3));
        }

        return kept.ToArray();
    }
}
