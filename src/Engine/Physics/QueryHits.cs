using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>What a ray met.</summary>
public readonly record struct RayHit : IHit
{
    public required Collider Collider { get; init; }

    public RigidBody? Body => Collider.Body;

    public required Vector3 Position { get; init; }

    public required Vector3 Normal { get; init; }

    public required float Distance { get; init; }

    /// <summary>Of the place that was hit, for meshes that have texture coordinates; else zero.</summary>
    public Vector2 TextureCoordinate { get; init; }
}

/// <summary>What a body would meet on its way.</summary>
public readonly record struct SweepHit : IHit
{
    public required Collider Collider { get; init; }

    /// <summary>The collider of the moving body that touches first.</summary>
    public required Collider Own { get; init; }

    public required Vector3 Position { get; init; }

    /// <summary>Points out of the other collider.</summary>
    public required Vector3 Normal { get; init; }

    /// <summary>How far the body gets.</summary>
    public required float Distance { get; init; }
}
