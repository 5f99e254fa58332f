using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JWorld = Jitter2.World;

namespace Engine.Physics.Simulation;

/// <summary>
/// Finds where convex shapes touch height fields. It looks at the lowest points of a shape instead of testing it against
/// triangles, so there are no edges to catch on, neither within a tile nor between two.
/// </summary>
internal sealed class GroundContacts(JWorld simulation)
{
    private const int MostPoints = 24;

    /// <summary>Closer points would say the same.</summary>
    private const float LeastDistance = 0.02f;

    /// <summary>The upward part of a face's normal, below which it is a wall.</summary>
    private const float WallNormalY = 0.3f;

    /// <summary>So near the upper edge of a wall it may be a ledge. Must be further than things touch.</summary>
    private const float EdgeReach = 0.05f;

    /// <summary>Slower touches don't bounce, in metres per second.</summary>
    private const float LeastBounceSpeed = 2;

    /// <summary>Tilts that find the corners of a flat bottom.</summary>
    private static readonly Vector2[] Ring = [.. Enumerable.Range(0, 6).Select(static i => AtAngle(i * MathF.Tau / 6) * 0.02f)];

    private readonly Vector3[] points = new Vector3[MostPoints];
    private int count;
    private long step;

    public void BeginStep() => step++;

    public void Collide(GroundTile tile, PosedShape shape)
    {
        ref var body = ref shape.RigidBody.Data;
        FindLowestPoints(tile, shape, body);
        for (var i = 0; i < count; i++)
        {
            var point = points[i];
            var isAbove = TrySample(tile, point, out var height, out var normal);
            var gap = isAbove ? (point.Y - height) * normal.Y : float.MaxValue;

            // Whoever fell through a hole is not pushed up again from far below.
            if (tile.Field.Holes is not null && gap < -1)
                continue;

            var touches = gap < shape.Collider.ContactOffset;
            if (touches)
                Register(tile, shape, point, normal, gap, isAhead: false);

            if (gap > -0.05f && FindAhead(tile, body, point, out var aheadNormal, out gap)
                && !(touches && Vector3.Dot(normal, aheadNormal) > 0.9999f))
            {
                Register(tile, shape, point, aheadNormal, gap, isAhead: true);
            }
        }
    }

    private static Vector2 AtAngle(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    private void FindLowestPoints(GroundTile tile, PosedShape shape, in RigidBodyData body)
    {
        count = 0;
        tile.TrySample(body.Position, out _, out var ground);
        AddLowest(shape, body, Vector3.UnitY);
        Vector3 side = MathHelper.CreateOrthonormal(ground);
        var front = Vector3.Cross(ground, side);
        foreach (var tilt in Ring)
            AddLowest(shape, body, ground + (side * tilt.X) + (front * tilt.Y));

        // Every clearly different slope below the shape may touch it elsewhere.
        var box = shape.WorldBoundingBox;
        var cells = tile.Field.Cells((Vector3)box.Min - tile.Origin, (Vector3)box.Max - tile.Origin);
        for (var row = cells.FromRow; row <= cells.ToRow; row++)
        {
            for (var column = cells.FromColumn; column <= cells.ToColumn; column++)
            {
                AddIfDifferent(shape, body, ground, tile.Field.FaceNormal(column, row, upper: false));
                AddIfDifferent(shape, body, ground, tile.Field.FaceNormal(column, row, upper: true));
            }
        }
    }

    private void AddIfDifferent(PosedShape shape, in RigidBodyData body, Vector3 ground, Vector3 normal)
    {
        if (Vector3.Dot(normal, ground) < 0.99f)
            AddLowest(shape, body, normal);
    }

    private void AddLowest(PosedShape shape, in RigidBodyData body, Vector3 up)
    {
        if (count == MostPoints)
            return;

        Vector3 point = shape.FarthestPoint(-up, body);
        for (var i = 0; i < count; i++)
        {
            if (Vector3.DistanceSquared(points[i], point) < LeastDistance * LeastDistance)
                return;
        }

        points[count++] = point;
    }

    /// <summary>
    /// The ground at a place. A wall that ends no more than a ledge above it is left out, or its plane would stop what comes
    /// along on a bridge at the same height as its upper edge.
    /// </summary>
    private static bool TrySample(GroundTile tile, Vector3 place, out float height, out Vector3 normal)
    {
        var found = tile.TrySample(place, out height, out normal);
        if (normal.Y < WallNormalY && tile.TrySample(place - (Vector3.Normalize(normal with { Y = 0 }) * EdgeReach), out var top, out var up)
            && up.Y >= WallNormalY && top - place.Y <= JointWelder.HighestLedge)
        {
            (height, normal) = (top, up);
        }

        return found;
    }

    /// <summary>The first face under which a point would dive in this step. It may be reached, but not passed.</summary>
    private static bool FindAhead(GroundTile tile, in RigidBodyData body, Vector3 point, out Vector3 normal, out float gap)
    {
        Vector3 way = (body.Velocity + (body.AngularVelocity % (point - body.Position))) * Clock.FixedDelta;
        var parts = Math.Clamp((int)(way.Length() * 2 * tile.Field.CellsPerMetre) + 1, 1, 6);
        for (var i = 1; i <= parts; i++)
        {
            var next = point + (way * (i / (float)parts));
            if (!TrySample(tile, next, out var height, out normal) || next.Y >= height)
                continue;

            gap = Vector3.Dot(point - (next with { Y = height }), normal);
            return gap > 0;
        }

        (normal, gap) = (Vector3.UnitY, 0);
        return false;
    }

    private void Register(GroundTile tile, PosedShape shape, Vector3 point, Vector3 normal, float gap, bool isAhead)
    {
        var own = shape.Collider;
        var bounciness = PhysicsMaterial.Bounce(own.Surface, tile.Collider.Surface);
        gap = MathF.Max(gap, -Depenetration.DeepestFor(own.Body));

        simulation.GetOrCreateArbiter(tile.ContactId + (isAhead ? 1u : 0u), shape.ShapeId, tile.Anchor, shape.RigidBody, out var arbiter);
        ref var data = ref arbiter.Handle.Data;
        data.Restitution = 0;
        data.CcdRelaxationFactor = 1;
        simulation.RegisterContact(arbiter, point - (normal * gap), point, normal);

        // Without the first, a body would hover up to 2 cm above the ground.
        var speed = gap > 0 ? -gap / Clock.FixedDelta : 0;
        if (bounciness > 0 && own.Body is { } body)
            speed = Bounce(body.Motion, point, normal, gap, bounciness) ?? speed;

        if (speed != 0)
            SetSpeed(ref arbiter.Handle.Data, point - shape.RigidBody.Position, speed);
    }

    /// <summary>The speed away from the ground, if the touch is hard enough.</summary>
    private float? Bounce(BodyMotion motion, Vector3 point, Vector3 normal, float gap, float bounciness)
    {
        ref var body = ref motion.Handle.Data;
        var closing = -Vector3.Dot(body.Velocity + (body.AngularVelocity % (point - body.Position)), normal);
        if (gap > 0.0199f)
        {
            // This contact takes the speed a step before the touch.
            if (closing > gap / Clock.FixedDelta)
                motion.ClosingOnGround = (closing, step);

            return null;
        }

        if (motion.ClosingOnGround.Step == step - 1)
            closing = MathF.Max(closing, motion.ClosingOnGround.Speed);

        return closing > LeastBounceSpeed ? bounciness * closing : null;
    }

    /// <summary>What the solver aims at along the normal: negative may still close, positive parts.</summary>
    private static void SetSpeed(ref ContactData data, JVector place, float speed)
    {
        for (var i = 0; i < ContactSlots.Count; i++)
        {
            ref var slot = ref ContactSlots.Slot(ref data, i);
            if (!ContactSlots.IsUsed(data, i) || (slot.RelativePosition2 - place).LengthSquared() > 1e-9f)
                continue;

            // Only new contacts may bring a speed of their own.
            slot.Flag |= ContactData.Contact.Flags.NewContact;
            slot.Bias = speed;
        }
    }
}
