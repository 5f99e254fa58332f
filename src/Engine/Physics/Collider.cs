using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>
/// A shape that things touch. It belongs to the nearest <see cref="RigidBody"/> on its object or above and follows its
/// own transform there; without one it is part of the still world. Switching the component on and off costs nothing.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Reports what enters and leaves instead of stopping it.</summary>
    public bool IsTrigger
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Rebuild();
        }
    }

    /// <summary>Null uses <see cref="PhysicsMaterial.Default"/>.</summary>
    public PhysicsMaterial? Material { get; set; }

    /// <summary>A mask of layers that this collider passes through.</summary>
    public int ExcludeLayers { get; set; }

    /// <summary>From this distance on, in metres, ground counts as touched.</summary>
    public float ContactOffset { get; set; } = 0.03f;

    /// <summary>The body that carries the collider, or null.</summary>
    public RigidBody? Body => Binding?.Carrier?.Owner;

    /// <summary>The box around the collider in the world, at its transform's pose.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Switched on, and not about to be taken apart at the end of the frame.</summary>
    internal bool IsPresent => IsRunning && !IsDestroyed;

    internal ColliderBinding? Binding { get; private set; }

    internal ColliderListeners Listeners => field ??= new ColliderListeners(this);

    internal PhysicsMaterial Surface => Material ?? PhysicsMaterial.Default;

    /// <summary>Whether both are there, and neither passes through the other.</summary>
    internal static bool MayTouch(Collider a, Collider b) =>
        a.IsPresent && b.IsPresent
        && !LayerMask.Contains(a.ExcludeLayers, b.Object.Layer) && !LayerMask.Contains(b.ExcludeLayers, a.Object.Layer);

    /// <summary>Null while there is nothing to collide with.</summary>
    internal abstract ColliderForm? CreateForm(Vector3 scale, bool isCarried);

    protected override void OnCreated() => Binding = new ColliderBinding(this, World.Get<PhysicsWorld>());

    protected override void OnEnabled()
    {
        // While it was off, nobody looked where it went.
        Binding!.Update();
        Binding.WakeNeighbours();
    }

    protected override void OnDisabled() => Binding!.WakeNeighbours();

    protected override void OnDestroyed() => Binding!.Unbind();

    /// <summary>To be called when something that the shape is made from has changed.</summary>
    private protected void Rebuild() => Binding?.Rebuild();
}
