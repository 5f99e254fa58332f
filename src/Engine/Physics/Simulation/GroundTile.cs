using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using JBody = Jitter2.Dynamics.RigidBody;

namespace Engine.Physics.Simulation;

/// <summary>
/// A height field in the simulation: one entry in its tree instead of a shape for every triangle. Contacts come
/// from <see cref="GroundContacts"/>.
/// </summary>
internal sealed class GroundTile : IColliderProxy
{
    /// <summary>Bodies move up to this far in a step, and what moves fast must know the tile before it gets there.</summary>
    private const float Margin = 2;

    /// <summary>How far below the surface things are still pushed up.</summary>
    private const float Depth = 20;

    public GroundTile(Collider collider, HeightField field, JBody anchor, ulong contactId)
    {
        (Collider, Field, Anchor, ContactId) = (collider, field, anchor, contactId);
        Vector3 home = anchor.Position;
        Origin = home + field.Position;
        WorldBoundingBox = new JBoundingBox(
            home + field.Bounds.Min - new Vector3(Margin, Depth, Margin), home + field.Bounds.Max + new Vector3(Margin));
    }

    public Collider Collider { get; }

    public BodyMotion? Carrier => null;

    public HeightField Field { get; }

    /// <summary>Where the first height stands in the world.</summary>
    public Vector3 Origin { get; }

    /// <summary>The still body that contacts name as their other side.</summary>
    public JBody Anchor { get; }

    /// <summary>The first of two ids for contacts: one for what touches now, one for what is about to.</summary>
    public ulong ContactId { get; }

    public JVector Velocity => JVector.Zero;

    public JBoundingBox WorldBoundingBox { get; }

    public int NodePtr { get; set; }

    public int SetIndex { get; set; } = -1;

    /// <summary>Like <see cref="HeightField.TrySample"/>, in the world.</summary>
    public bool TrySample(Vector3 place, out float height, out Vector3 normal)
    {
        var found = Field.TrySampleLocal(place.X - Origin.X, place.Z - Origin.Z, out height, out normal);
        height += Origin.Y;
        return found;
    }

    public bool RayCast(Vector3 origin, Vector3 direction, float length, out float distance, out Vector3 normal) =>
        HeightFieldRay.Cast(Field, origin - Origin, direction, length, out distance, out normal);

    /// <summary>Whether a shape reaches the surface or lies below it.</summary>
    public bool Overlaps<T>(in T shape, Vector3 center, Quaternion rotation) where T : ISupportMappable
    {
        if (TrySample(center, out var height, out _) && center.Y <= height)
            return true;

        ShapeHelper.CalculateBoundingBox(shape, rotation, center, out var box);
        var cells = Field.Cells((Vector3)box.Min - Origin, (Vector3)box.Max - Origin);
        for (var row = cells.FromRow; row <= cells.ToRow; row++)
        {
            for (var column = cells.FromColumn; column <= cells.ToColumn; column++)
            {
                for (var half = 0; half < 2 && !Field.IsHole(column, row); half++)
                {
                    var face = Field.Triangle(column, row, half == 1).Move(Origin);
                    if (face.Highest >= box.Min.Y && NarrowPhase.Overlap(shape, face, rotation, JQuaternion.Identity, center, JVector.Zero))
                        return true;
                }
            }
        }

        return false;
    }

    /// <summary>The first face that a shape meets on its way.</summary>
    public bool Sweep(PosedShape shape, Vector3 way, float leastClosing, out Vector3 normal, out float part)
    {
        ref var body = ref shape.RigidBody.Data;
        shape.CalculateBoundingBox(body.Orientation, body.Position, out var box);
        var cells = Field.Cells(
            Vector3.Min(box.Min, box.Min + way) - Origin, Vector3.Max(box.Max, box.Max + way) - Origin);
        (normal, part) = (default, float.MaxValue);
        for (var row = cells.FromRow; row <= cells.ToRow; row++)
        {
            for (var column = cells.FromColumn; column <= cells.ToColumn; column++)
            {
                for (var half = 0; half < 2 && !Field.IsHole(column, row); half++)
                {
                    var face = Field.Triangle(column, row, half == 1).Move(Origin);
                    var up = Field.FaceNormal(column, row, half == 1);
                    if (Sweeping.PassesOver(shape, face.A, up, way, deepest: float.MaxValue, leastClosing) || !NarrowPhase.Sweep(
                            shape, face, body.Orientation, JQuaternion.Identity, body.Position, JVector.Zero, way, JVector.Zero,
                            out _, out _, out _, out var reached) || reached >= part)
                    {
                        continue;
                    }

                    (normal, part) = (up, reached);
                }
            }
        }

        return part < float.MaxValue;
    }
}
