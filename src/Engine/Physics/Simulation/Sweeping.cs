using Jitter2.Collision.Shapes;

namespace Engine.Physics.Simulation;

/// <summary>Moves convex shapes along a straight way and finds what they meet.</summary>
internal static class Sweeping
{
    /// <summary>What the shape touches already doesn't count.</summary>
    /// <param name="leastClosing">Faces that the shape nears by less than this, in metres, are left out.</param>
    /// <param name="normal">Out of what is met.</param>
    /// <param name="part">Of the way, 0 to 1.</param>
    public static bool TryMeet(PosedShape shape, IColliderProxy other, Vector3 way, out Vector3 normal, out float part, float leastClosing = 0)
    {
        if (other is GroundTile tile)
            return tile.Sweep(shape, way, leastClosing, out normal, out part) && part is > 0 and <= 1;

        (normal, part) = (default, 0);
        if (other is MeshTriangle { Face: var face } && PassesOver(shape, face.A, face.Normal, way, JointWelder.HighestLedge, leastClosing))
            return false;

        ref var body = ref shape.RigidBody.Data;
        if (!((RigidBodyShape)other).Sweep(shape, body.Orientation, body.Position, way, out _, out _, out var towards, out part))
            return false;

        normal = -(Vector3)towards;
        return part is > 0 and <= 1;
    }

    /// <summary>A quick answer for the many faces along which a shape slides.</summary>
    /// <param name="deepest">Up to this depth below the face, in metres, the shape counts as lying on it.</param>
    public static bool PassesOver(PosedShape shape, Vector3 onFace, Vector3 up, Vector3 way, float deepest, float leastClosing = 0)
    {
        var distance = Vector3.Dot(shape.FarthestPoint(-up, shape.RigidBody.Data) - onFace, up);
        var closing = -Vector3.Dot(way, up);
        return distance >= -deepest && (closing <= leastClosing || closing <= distance);
    }

    /// <summary>
    /// The normal of the face, not of its edge, where a shape starts level with a triangle or meets it no deeper than a joint is high.
    /// Between two triangles of a road, that edge's own normal would lead a fast body up and back.
    /// </summary>
    /// <param name="way">Until they meet.</param>
    /// <param name="normal">Where they meet.</param>
    public static Vector3 WithoutJoints(PosedShape shape, IColliderProxy other, Vector3 way, Vector3 normal)
    {
        if (other is not MeshTriangle triangle || triangle.IsFaceNormal(normal))
            return normal;

        var (face, up) = (triangle.Face, triangle.FaceNormal);
        var height = Vector3.Dot(shape.FarthestPoint(-up, shape.RigidBody.Data) - face.A, up);
        var isLevel = MathF.Abs(height) <= JointWelder.HighestLedge || height + Vector3.Dot(way, up) >= -JointWelder.HighestLedge;
        return isLevel ? up : normal;
    }
}
