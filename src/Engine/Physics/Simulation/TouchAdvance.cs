namespace Engine.Physics.Simulation;

/// <summary>
/// Moves a fast body up to the first thing that it would hit within the step. The solver then sees the touch at full speed,
/// whereas otherwise it would see it late, half inside or not at all.
/// </summary>
internal sealed class TouchAdvance(Candidates candidates)
{
    /// <summary>
    /// Metres that a body must close in on an obstacle in one step to be worth the look. What comes slower ends up to this deep
    /// in it, and that must be less than <see cref="JointWelder.HighestLedge"/>, or the next edge of the same road would stop it.
    /// </summary>
    private const float LeastClosing = 0.05f;

    /// <summary>How deep the body goes into the obstacle, so that the solver surely finds the contact.</summary>
    private const float Overlap = 0.004f;

    public void Advance(BodyMotion body, float delta)
    {
        body.PartOfStepUsed = 0;
        var way = body.VelocityBefore * delta;
        if (!body.IsDynamic || way.LengthSquared() < LeastClosing * LeastClosing)
            return;

        // Ground looks ahead by itself, but it must not be passed on the way to something behind it.
        var part = PartUntilTouch(body, way, isGround: false);
        if (part < 1)
            part = MathF.Min(part, PartUntilTouch(body, way, isGround: true));

        if (part >= 1)
            return;

        body.Handle.Position += way * part;
        body.PartOfStepUsed = part;
    }

    /// <summary>Takes back the time that was gained, with the speed that is left after the impact.</summary>
    public static void Settle(BodyMotion body, float delta)
    {
        if (body.PartOfStepUsed > 0)
            body.Handle.Position -= body.Handle.Velocity * (delta * body.PartOfStepUsed);
    }

    private float PartUntilTouch(BodyMotion body, Vector3 way, bool isGround)
    {
        var part = 1f;
        foreach (var collider in body.Colliders)
        {
            if (collider.Collider is not { IsPresent: true, IsTrigger: false } || collider.Form?.Convex is not { } shape)
                continue;

            foreach (var proxy in candidates.OnTheWay(shape, way))
            {
                if (proxy is GroundTile == isGround && IsObstacle(shape.Collider, proxy.Collider))
                    part = MathF.Min(part, PartUntilTouch(shape, proxy, way));
            }
        }

        return part;
    }

    private bool IsObstacle(Collider own, Collider other) =>
        !other.IsTrigger && other.Body != own.Body && Collider.MayTouch(own, other);

    private static float PartUntilTouch(PosedShape shape, IColliderProxy other, Vector3 way)
    {
        // Ground that is touched already counts too, or the body would be moved on below it.
        Vector3 normal;
        float part;
        var meets = other is GroundTile tile
            ? tile.Sweep(shape, way, LeastClosing, out normal, out part)
            : Sweeping.TryMeet(shape, other, way, out normal, out part, LeastClosing);
        if (!meets)
            return 1;

        var closing = -Vector3.Dot(way, normal);
        return closing > LeastClosing ? part + (Overlap / closing) : 1;
    }
}
