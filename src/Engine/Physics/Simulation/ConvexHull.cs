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

    public static RigidBodyShape Around(ReadOnlySpan<Vector3> vertices)
    {
        var corners = new HashSet<Vector3>();
        for (var i = 0; i < MostCorners * 2 && corners.Count < MostCorners; i++)
            corners.Add(Farthest(vertices, Direction(i)));

        var size = Bounds.Of([.. corners]).Size;
        if (MathF.Min(size.X, MathF.Min(size.Y, size.Z)) > LeastThickness)
            return new PointCloudShape(corners.Select(corner => (JVector)corner));

        var half = new Vector3(LeastThickness / 2);
        return new PointCloudShape(corners.SelectMany(corner => new JVector[] { corner - half, corner + half }));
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
