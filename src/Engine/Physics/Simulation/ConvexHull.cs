using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>Makes the shapes with which meshes collide on moving bodies.</summary>
internal static class ConvexHull
{
    /// <summary>More corners cost time in every contact and can't be felt.</summary>
    private const int MostCorners = 64;

    /// <summary>Metres. Flat things get a body, or the solver could not tell their sides apart.</summary>
    private const float LeastThickness = 0.02f;

    /// <summary>Offsets that give even a single point a body.</summary>
    private static readonly Vector3[] Thickening = [new(1, 1, 1), new(1, -1, -1), new(-1, 1, -1), new(-1, -1, 1)];

    public static RigidBodyShape Of(ReadOnlySpan<Vector3> vertices)
    {
        var corners = Corners(vertices);
        if (Thickness(corners) < LeastThickness)
            corners = [.. corners.SelectMany(corner => Thickening.Select(way => corner + (way * LeastThickness / 2)))];

        return new PointCloudShape(MemoryMarshal.Cast<Vector3, JVector>(corners));
    }

    /// <summary>The outermost of many points.</summary>
    private static Vector3[] Corners(ReadOnlySpan<Vector3> vertices)
    {
        var corners = new HashSet<Vector3>();
        for (var i = 0; i < MostCorners * 2 && corners.Count < MostCorners; i++)
            corners.Add(Farthest(vertices, Direction(i)));

        return [.. corners];
    }

    /// <summary>Across the plane of the largest triangle.</summary>
    private static float Thickness(Vector3[] corners)
    {
        var first = corners[0];
        var second = corners.MaxBy(corner => Vector3.DistanceSquared(corner, first));
        var third = corners.MaxBy(corner => Vector3.Cross(second - first, corner - first).LengthSquared());
        var normal = Vector3.Cross(second - first, third - first).NormalizedOrZero();
        return corners.Max(corner => Vector3.Dot(corner, normal)) - corners.Min(corner => Vector3.Dot(corner, normal));
    }

    /// <summary>First the six axes, so that the box around the hull is exact, then evenly spread over the sphere.</summary>
    private static Vector3 Direction(int index)
    {
        if (index < 6)
            return new Vector3(index / 2 == 0 ? 1 : 0, index / 2 == 1 ? 1 : 0, index / 2 == 2 ? 1 : 0) * (index % 2 == 0 ? 1 : -1);

        var height = 1 - (2 * (index - 5.5f) / ((MostCorners * 2) - 6));
        var (sine, cosine) = MathF.SinCos(index * 2.3999632f);
        return new Vector3(cosine, 0, sine) * MathF.Sqrt(1 - (height * height)) + new Vector3(0, height, 0);
    }

    private static Vector3 Farthest(ReadOnlySpan<Vector3> vertices, Vector3 direction)
    {
        var best = vertices[0];
        foreach (var vertex in vertices)
        {
            if (Vector3.Dot(vertex, direction) > Vector3.Dot(best, direction))
                best = vertex;
        }

        return best;
    }
}
