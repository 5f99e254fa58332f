using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>
/// Moves a fast body up to the first thing that it would hit within the step. The solver then sees the touch at full speed,
/// whereas otherwise it would see it late, half inside or not at all.
/// </summary>
internal sealed class TouchAdvance(CollisionRules rules, Candidates candidates)
{
    /// <summary>Metres that a body must close in on an obstacle in one step to be worth the look.</summary>
    private const float LeastClosing = 0.1f;

    /// <summary>How deep the body goes into the obstacle, so that the solver surely finds the contact.</summary>
    private const float Overlap = 0.004f;

    public void Advance(BodyMotion body, float delta)
    {
        body.PartOfStepUsed = 0;
        var way = body.VelocityBefore * delta;
        if (!body.IsDynamic || way.LengthSquared() < LeastClosing * LeastClosing)
            return;

        var part = 1f;
        foreach (var collider in body.Colliders)
        {
            if (collider.Collider is { IsRunning: true, IsTrigger: false } own && collider.Form?.Convex is { } shape)
                part = MathF.Min(part, PartUntilTouch(own, shape, way));
        }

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

    private float PartUntilTouch(Collider own, PosedShape shape, Vector3 way)
    {
        var part = 1f;
        foreach (var proxy in candidates.OnTheWay(shape, way))
        {
            // Ground looks ahead by itself.
            if (proxy is GroundTile || proxy.Collider.IsTrigger || proxy.Collider.Body == own.Body || !rules.MayTouch(own, proxy.Collider))
                continue;

            if (!Sweeping.TryMeet(shape, proxy, way, out _, out var normal, out var reached, LeastClosing))
                continue;

            var closing = -Vector3.Dot(way, normal);
            if (closing > LeastClosing)
                part = MathF.Min(part, reached + (Overlap / closing));
        }

        return part;
    }
}
