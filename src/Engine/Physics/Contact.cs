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

    /// <summary>What pushed the own body during the step, in newton seconds, friction left out.</summary>
    public Vector3 Impulse
    {
        get
        {
            var sum = Vector3.Zero;
            foreach (var point in Points)
                sum += point.Normal * point.Impulse;

            return sum;
        }
    }
}

/// <param name="Normal">Points out of the other collider: up when it is the ground.</param>
/// <param name="Impulse">Newton seconds along the normal.</param>
/// <param name="Separation">Metres between the surfaces, negative where they overlap.</param>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal, float Impulse, float Separation);

/// <summary>A contact before it is solved. Whatever is changed here counts in this step.</summary>
public struct ModifiableContact
{
    /// <summary>The collider that asked for it by <see cref="Collider.HasModifiableContacts"/>.</summary>
    public required Collider Own { get; init; }

    public required Collider Other { get; init; }

    public required Vector3 Position { get; init; }

    /// <summary>Points out of the other collider.</summary>
    public Vector3 Normal { get; set; }

    /// <summary>Raise it to 0 to keep an overlap from pushing.</summary>
    public float Separation { get; set; }

    public float Bounciness { get; set; }
}

public delegate void ContactModifier(ref ModifiableContact contact);
