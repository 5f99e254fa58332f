using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>Where the weight of a body lies when all its solid colliders weigh the same for their size.</summary>
internal readonly record struct MassDistribution(Vector3 Center, JSymmetricMatrix UnitInertia)
{
    /// <summary>Counts the colliders that are switched on, or all when none is.</summary>
    public static MassDistribution Of(List<ColliderBinding> colliders)
    {
        var solid = colliders.Where(static each => each.Form?.Convex is not null && !each.Collider.IsTrigger).ToList();
        var running = solid.Where(static each => each.Collider.IsRunning).ToList();
        var (mass, moment, inertia) = (0f, JVector.Zero, JSymmetricMatrix.Zero);
        foreach (var collider in running.Count > 0 ? running : solid)
        {
            collider.Form!.Convex!.CalculateMassInertia(out var part, out var center, out var partMass);
            mass += partMass;
            moment += center * partMass;
            inertia += part;
        }

        if (mass <= 0)
            return new MassDistribution(Vector3.Zero, JSymmetricMatrix.Identity);

        var middle = moment * (1 / mass);
        var shift = (JSymmetricMatrix.Identity * middle.LengthSquared()) - JSymmetricMatrix.Outer(middle);
        return new MassDistribution(middle, (inertia * (1 / mass)) - shift);
    }
}
