using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>One triangle of a mesh in the still world.</summary>
internal sealed class MeshTriangle(Collider collider, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IColliderProxy
{
    public Collider Collider { get; } = collider;

    public BodyMotion? Carrier => null;

    /// <summary>In the world.</summary>
    public Triangle Face
    {
        get
        {
            GetWorldVertices(out var a, out var b, out var c);
            return new Triangle(a, b, c);
        }
    }

    /// <summary>Out of the solid side, in the world.</summary>
    public Vector3 FaceNormal => Vector3.Transform(Mesh.Indices[Index].Normal, RigidBody.Data.Orientation);

    /// <summary>Whether a touch with this normal is one with the face, and not with an edge.</summary>
    public bool IsFaceNormal(Vector3 normal) => Vector3.Dot(normal, FaceNormal) > 0.9999995f;

    /// <summary>
    /// Whether a shape stands on this very triangle: its lowest point over the face lies over it, and no more than a hair above.
    /// </summary>
    public bool IsUnder(PosedShape shape, out Vector3 lowest, out Vector3 up, out float depth)
    {
        var face = Face;
        up = face.Normal;
        lowest = shape.FarthestPoint(-up, shape.RigidBody.Data);
        depth = Vector3.Dot(face.A - lowest, up);
        return depth >= -0.002f && Vector3.Dot(shape.Middle - face.A, up) >= 0 && face.Covers(lowest);
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        ref readonly var triangle = ref Mesh.Indices[Index];
        var face = new Triangle(Mesh.Vertices[triangle.IndexA], Mesh.Vertices[triangle.IndexB], Mesh.Vertices[triangle.IndexC]);
        normal = triangle.Normal;
        return face.RayCast(origin, direction, out lambda);
    }
}
