/*
 * Passes contacts to the subscribers of an event, which may change normal, separation and
 * bounciness through Modify. Modify stores nothing itself: a bounciness that must last is kept by
 * contact key through SetBounciness, until BeginStep empties the table.
 */
using ArbiterKey = Jitter2.Dynamics.ArbiterKey;

namespace Engine.Physics.Simulation;

/// <summary>Shows contacts that are about to be solved to whoever wants to change them.</summary>
internal sealed class ContactModifiers
{
    private readonly Dictionary<ArbiterKey, float> bounciness = [];

    public event ContactModifier? Modifying;

    public void BeginStep() => bounciness.Clear();

    /// <summary>Keeps a changed value until the contact is solved.</summary>
    public void SetBounciness(ArbiterKey contact, float value) => bounciness[contact] = value;

    public float? BouncinessOf(ArbiterKey contact) =>
        bounciness.Count > 0 && bounciness.TryGetValue(contact, out var value) ? value : null;

    public bool Wants(Collider own, Collider other) =>
        Modifying is not null && (own.HasModifiableContacts || other.HasModifiableContacts);

    /// <param name="normal">Out of the other collider.</param>
    public void Modify(Collider own, Collider other, Vector3 position, ref Vector3 normal, ref float separation, ref float bounce)
    {
        if (!Wants(own, other))
            return;

        // Subscribers see the pair from a collider with modifiable contacts. If just the other one
        // has them, the two swap places and a normal of (0, 1, 0) is shown as (0, -1, 0), then
        // turned back after the call. If both have them, nothing is swapped.
        var isOwn = own.HasModifiableContacts;
        var contact = new ModifiableContact
        {
            Own = isOwn ? own : other,
            Other = isOwn ? other : own,
            Position = position,
            Normal = isOwn ? normal : -normal,
            Separation = separation,
            Bounciness = bounce,
        };
        Modifying!(ref contact);
        normal = isOwn ? contact.Normal : -contact.Normal;
        (separation, bounce) = (contact.Separation, contact.Bounciness);
    }

    public void Reset() => Modifying = null;
}
