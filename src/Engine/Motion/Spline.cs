namespace Engine.Motion;

/// <summary>A control point in the space of the spline's object.</summary>
/// <param name="IsAnchor">Whether <paramref name="Up"/> counts. Between anchors the spline turns evenly from one to the next.</param>
public readonly record struct SplinePoint(Vector3 Position, Vector3 Up, bool IsAnchor = true)
{
    public SplinePoint(Vector3 position) : this(position, Vector3.UnitY, false)
    {
    }
}

/// <summary>
/// A smooth line through control points that moves with its object. Everything is asked for by the distance along it in
/// metres, clamped to its ends, and answered in world space.
/// </summary>
public sealed class Spline : Component
{
    private readonly SplineTable table = new();
    private SplinePoint[] points = [];
    private bool isStale;

    public IReadOnlyList<SplinePoint> Points
    {
        get => points;
        set
        {
            points = [.. value];
            isStale = true;
        }
    }

    /// <summary>False with fewer than two points; then nothing else may be asked.</summary>
    public bool IsReady => points.Length > 1;

    /// <summary>In metres, in the world.</summary>
    public float Length => Table.Length * Scale;

    private float Scale => Transform.LossyScale.X;

    private SplineTable Table
    {
        get
        {
            if (!IsReady)
                throw new InvalidOperationException($"The spline '{Object.Name}' has {points.Length} points and needs two.");

            if (isStale)
                table.Build(points);

            isStale = false;
            return table;
        }
    }

    public Vector3 PositionAt(float distance) => Transform.TransformPoint(Table.At(distance / Scale).Position);

    /// <summary>The direction of the line, of length 1.</summary>
    public Vector3 TangentAt(float distance) => Transform.TransformDirection(Table.At(distance / Scale).Tangent);

    /// <summary>Looks along the line with the top where the anchors want it.</summary>
    public Quaternion RotationAt(float distance)
    {
        var sample = Table.At(distance / Scale);
        return Transform.Rotation * Rotations.Look(sample.Tangent, sample.Up);
    }

    /// <summary>The distance along the spline of its point nearest to a place; negative when the spline isn't ready.</summary>
    public float NearestDistance(Vector3 position) =>
        IsReady ? Table.Nearest(Transform.InverseTransformPoint(position)) * Scale : -1;
}
