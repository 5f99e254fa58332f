namespace Engine.Physics.Simulation;

/// <summary>Keeps overlaps from throwing things out faster than their bodies allow.</summary>
internal static class Depenetration
{
    /// <summary>The solver parts surfaces by this part of their overlap in a step...</summary>
    private const float PartPerStep = 0.2f;

    /// <summary>...but for this rest.</summary>
    private const float Allowed = 0.01f;

    /// <summary>The overlap at which the solver works at the body's limit; deeper ones must be shown to it as this.</summary>
    public static float DeepestFor(RigidBody? body) =>
        body is null ? float.MaxValue : Allowed + (body.MaxDepenetrationSpeed * Clock.FixedDelta / PartPerStep);
}
