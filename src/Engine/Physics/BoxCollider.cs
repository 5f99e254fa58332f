/*
 * Turns a centre and a size into a convex box for the simulation; setting either rebuilds the form
 * through the base class, which does nothing before the binding exists.
 */
using Engine.Physics.Simulation;
using Jitter2.Collision.Shapes;

namespace Engine.Physics;

/// <summary>A box in the space of its object.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Center
    {
        get;
        set
        {
            field = value;
            Rebuild();
        }
    }

    public Vector3 Size
    {
        get;
        set
        {
            field = value;
            Rebuild();
        }
    } = Vector3.One;

    public override Bounds Bounds => Bounds.FromCenter(Center, Size).Transform(Transform.LocalToWorld);

    internal override ColliderForm CreateForm(Vector3 scale, bool isCarried)
    {
        // The simulation refuses boxes without thickness.
        var extent = Vector3.Max(Vector3.Abs(Size * scale), new Vector3(1e-3f));
        // The centre keeps the sign of the scale, the extent doesn't: at -2 along x, centre 1 goes
        // to -2 and size 1 becomes 2.
        return new ConvexForm(this, new BoxShape(extent), Center * scale);
    }
}
