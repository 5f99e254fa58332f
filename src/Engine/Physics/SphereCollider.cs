using Engine.Physics.Simulation;
using Jitter2.Collision.Shapes;

namespace Engine.Physics;

/// <summary>A ball in the space of its object; the largest scale of the three axes counts. The game has none yet.</summary>
public sealed class SphereCollider : Collider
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

    public float Radius
    {
        get;
        set
        {
            field = value;
            Rebuild();
        }
    } = 0.5f;

    public override Bounds Bounds =>
        Bounds.FromCenter(Transform.TransformPoint(Center), new Vector3(2 * Scaled(Transform.LossyScale)));

    internal override ColliderForm CreateForm(Vector3 scale, bool isCarried) =>
        new ConvexForm(this, new SphereShape(MathF.Max(Scaled(scale), 1e-3f)), Center * scale);

    private float Scaled(Vector3 scale) => Radius * Vector3.Abs(scale).Largest();
}
