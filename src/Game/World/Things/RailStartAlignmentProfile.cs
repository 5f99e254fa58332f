using Engine.Content;

namespace Environment.Props;

/// <summary>How a model has to stand to lead onto a rail, measured at its shape: whoever made it may have put its origin anywhere.</summary>
/// <param name="YawDegrees">By which it turns to look along the rail.</param>
/// <param name="Connector">The place where the rail goes on, once it has turned.</param>
internal readonly record struct RailStartAlignmentProfile(float YawDegrees, Vector3 Connector)
{
    /// <summary>What is off by less was meant to be so.</summary>
    private const float MouthAlignmentToleranceMeters = 0.05f;

    /// <summary>The part of its length that counts as an end.</summary>
    private const float End = 0.15f;

    /// <summary>Takes a while; levels are prepared on worker threads.</summary>
    /// <param name="yawDegrees">For a model whose shape doesn't tell where its mouth is.</param>
    public static RailStartAlignmentProfile Analyze(Model model, float? yawDegrees = null)
    {
        var corners = Corners(model.Root, Matrix4x4.Identity).ToArray();
        if (corners.Length == 0)
            throw new ContentException($"The model '{model.Name}' has nothing that could be seen.");

        var yaw = yawDegrees ?? FindYaw(corners);
        var connector = Ends(corners, yaw).Rail;
        return new RailStartAlignmentProfile(yaw, new Vector3(
            Tolerated((connector.Min.X + connector.Max.X) / 2), Tolerated(connector.Min.Y), Tolerated(connector.Max.Z)));
    }

    /// <summary>Where its origin belongs.</summary>
    /// <param name="start">Of the rail.</param>
    /// <param name="along">Looks along the rail.</param>
    public (Vector3 Position, Quaternion Rotation) PoseAt(Vector3 start, Quaternion along) =>
        (start - Vector3.Transform(Connector, along), along * Rotations.FromEuler(0, YawDegrees, 0));

    /// <summary>As it was made, unless another way is clearly better.</summary>
    private static float FindYaw(Vector3[] corners)
    {
        ReadOnlySpan<float> ways = [0, 90, 180, 270];
        var (best, most) = (0f, FunnelOf(corners, 0) + MouthAlignmentToleranceMeters);
        foreach (var yaw in ways)
        {
            if (FunnelOf(corners, yaw) is var funnel && funnel > most)
                (best, most) = (yaw, funnel);
        }

        return best;
    }

    private static float Tolerated(float metres) => MathF.Abs(metres) < MouthAlignmentToleranceMeters ? 0 : metres;

    /// <summary>By how much its mouth is wider and lower than the end at which the rail goes on.</summary>
    private static float FunnelOf(Vector3[] corners, float yaw)
    {
        var (mouth, rail) = Ends(corners, yaw);
        return mouth.Size.X - rail.Size.X + rail.Max.Y - mouth.Max.Y;
    }

    private static (Bounds Mouth, Bounds Rail) Ends(Vector3[] corners, float yaw)
    {
        var turn = Rotations.FromEuler(0, yaw, 0);
        var turned = Array.ConvertAll(corners, corner => Vector3.Transform(corner, turn));
        var all = Bounds.Of(turned);
        var end = all.Size.Z * End;
        return (
            Bounds.Of(Array.FindAll(turned, corner => corner.Z <= all.Min.Z + end)),
            Bounds.Of(Array.FindAll(turned, corner => corner.Z >= all.Max.Z - end)));
    }

    /// <summary>Of all that is seen from near.</summary>
    private static IEnumerable<Vector3> Corners(ModelNode node, Matrix4x4 parent)
    {
        var place = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(node.Rotation)
            * Matrix4x4.CreateTranslation(node.Position) * parent;
        var own = (node.Mesh?.Positions ?? []).Select(corner => Vector3.Transform(corner, place));
        var near = node.Children.Where(static child => child.Name is not ("LOD1" or "LOD2" or "LOD3"));
        return own.Concat(near.SelectMany(child => Corners(child, place)));
    }
}
