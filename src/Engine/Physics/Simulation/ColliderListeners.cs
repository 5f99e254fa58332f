/*
 * Finds the contact and trigger listeners among the components of a collider's object and of its
 * body's object. Both lists are refilled together when either is read, but only if one of the
 * objects or its component version differs from the last time.
 */
namespace Engine.Physics.Simulation;

/// <summary>Who hears of a collider: the components of its own object and of its body's.</summary>
internal sealed class ColliderListeners(Collider collider)
{
    private readonly List<IContactListener> contacts = [];
    private readonly List<ITriggerListener> triggers = [];
    private SceneObject? own;
    private SceneObject? carrier;
    private int ownVersion;
    private int carrierVersion;

    public List<IContactListener> Contacts
    {
        get
        {
            Refresh();
            return contacts;
        }
    }

    public List<ITriggerListener> Triggers
    {
        get
        {
            Refresh();
            return triggers;
        }
    }

    private void Refresh()
    {
        var (newOwn, newCarrier) = (collider.Object, collider.Body?.Object);
        if (newOwn == own && newCarrier == carrier && own.ComponentsVersion == ownVersion
            && (carrier?.ComponentsVersion ?? 0) == carrierVersion)
        {
            return;
        }

        (own, carrier) = (newOwn, newCarrier);
        (ownVersion, carrierVersion) = (own.ComponentsVersion, carrier?.ComponentsVersion ?? 0);
        // Callers hold these very lists, so a later read may change what they were given.
        contacts.Clear();
        triggers.Clear();
        Add(own);
        // With the body on the collider's own object, its listeners would otherwise be listed
        // twice and hear everything twice.
        if (carrier is not null && carrier != own)
            Add(carrier);
    }

    private void Add(SceneObject target)
    {
        foreach (var component in target.Components)
        {
            if (component is IContactListener contact)
                contacts.Add(contact);
            if (component is ITriggerListener trigger)
                triggers.Add(trigger);
        }
    }
}
