using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>What a ray met.</summary>
public readonly record struct RayHit : IHit
{
    public required Collider Collider { get; init; }

    public required Vector3 Position { get; init; }

    public required Vector3 Normal { get; init; }

    public required float Distance { get; init; }
}

/// <summary>What a body would meet on its way.</summary>
public readonly record struct SweepHit : IHit
{
    public required Collider Collider { get; init; }

    /// <summary>Points out of the other collider.</summary>
    public required Vector3 Normal { get; init; }

    /// <summary>How far the body gets.</summary>
    public required float Distance { get; init; }
}
