namespace Engine.Physics;

/// <summary>
/// Hears of contacts of the colliders on its object, or of all colliders of the body on its object. The calls come after
/// the step: velocities are those after the impact. Everything may be moved, switched and destroyed in them.
/// </summary>
public interface IContactListener
{
    void ContactBegan(in Contact contact);

    /// <summary>In every further step with contact, as long as the body is awake.</summary>
    void ContactStayed(in Contact contact)
    {
    }

    /// <summary>Without points. Doesn't come when one of the two was destroyed.</summary>
    void ContactEnded(in Contact contact)
    {
    }
}

/// <summary>Hears of what enters and leaves trigger colliders, on either side.</summary>
public interface ITriggerListener
{
    void TriggerEntered(Collider own, Collider other);

    /// <summary>Comes for switched-off colliders too, but not when one of the two was destroyed.</summary>
    void TriggerExited(Collider own, Collider other)
    {
    }
}

/// <summary>Two colliders that touch, seen from one of them.</summary>
public readonly ref struct Contact
{
    public required Collider Own { get; init; }

    public required Collider Other { get; init; }

    /// <summary>How the own body moved towards the other before the impact, in metres per second.</summary>
    public Vector3 ApproachVelocity { get; init; }

    public ReadOnlySpan<ContactPoint> Points { get; init; }
}

/// <param name="Normal">Points out of the other collider: up when it is the ground.</param>
/// <param name="Impulse">Newton seconds along the normal.</param>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal, float Impulse);
