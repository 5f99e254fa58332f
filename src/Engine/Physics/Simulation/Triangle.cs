using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>Three corners, clockwise when seen from outside.</summary>
internal readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C) : ISupportMappable
{
    /// <summary>Neighbours overlap by this part of their size, so that no ray slips through between them.</summary>
    private const float Overlap = 1e-4f;

    public Vector3 Normal => Vector3.Normalize(Vector3.Cross(B - A, C - A));

    public float Highest => MathF.Max(A.Y, MathF.Max(B.Y, C.Y));

    public Triangle Move(Vector3 way) => new(A + way, B + way, C + way);

    /// <summary>Whether a point lies over or under the triangle, seen along its normal.</summary>
    public bool Covers(Vector3 point)
    {
        var normal = Vector3.Cross(B - A, C - A);
        var area = normal.LengthSquared();
        var second = Vector3.Dot(Vector3.Cross(point - A, C - A), normal) / area;
        var third = Vector3.Dot(Vector3.Cross(B - A, point - A), normal) / area;
        return 1 - second - third >= -Overlap && second >= -Overlap && third >= -Overlap;
    }

    /// <summary>Hits from outside only.</summary>
    public bool RayCast(Vector3 origin, Vector3 direction, out float distance)
    {
        var normal = Vector3.Cross(B - A, C - A);
        var closing = Vector3.Dot(direction, normal);
        distance = Vector3.Dot(A - origin, normal) / closing;
        return closing < 0 && distance >= 0 && Covers(origin + (direction * distance));
    }

    public void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 way = direction;
        var (alongA, alongB, alongC) = (Vector3.Dot(A, way), Vector3.Dot(B, way), Vector3.Dot(C, way));
        result = alongA >= alongB && alongA >= alongC ? A : alongB >= alongC ? B : C;
    }

    public void GetCenter(out JVector point) => point = (A + B + C) / 3;
}
