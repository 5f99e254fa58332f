using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>One tile of ground. It follows the position of its object, but neither rotation nor scale, and is never carried by a body.</summary>
public sealed class HeightFieldCollider : Collider
{
    public HeightField? Field
    {
        get;
        set
        {
            field = value;
            Rebuild();
        }
    }

    public override Bounds Bounds
    {
        get
        {
            var bounds = Field?.Bounds ?? default;
            return new Bounds(bounds.Min + Transform.Position, bounds.Max + Transform.Position);
        }
    }

    /// <summary>
    /// Height and slope of the ground at a place in the world; false beside the tile and over a hole. Works while the object
    /// is switched off, too.
    /// </summary>
    public bool TrySample(float x, float z, out float height, out Vector3 normal)
    {
        var origin = Transform.Position;
        (height, normal) = (0, Vector3.UnitY);
        var found = Field is not null && Field.TrySample(x - origin.X, z - origin.Z, out height, out normal);
        height += origin.Y;
        return found;
    }

    internal override ColliderForm? CreateForm(Vector3 scale, bool isCarried) =>
        Field is null || isCarried ? null : new GroundForm(this, Field);
}
