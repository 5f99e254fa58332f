namespace Engine.Physics;

/// <summary>How the values of two touching materials become one. Where they disagree, the later one in this list decides.</summary>
public enum CombineMode
{
    Average,
    Minimum,
    Multiply,
    Maximum,
}

/// <summary>
/// How a surface slides and bounces. Colliders share it: a change counts for all of them from the next physics step on.
/// </summary>
public sealed class PhysicsMaterial
{
    /// <summary>What colliders without a material use. Leave it as it is; give a collider its own instead.</summary>
    public static readonly PhysicsMaterial Default = new();

    /// <summary>The coefficient between the surfaces, moving or not.</summary>
    public float DynamicFriction { get; set; } = 0.6f;

    /// <summary>The part of the closing speed that comes back, 0 to 1.</summary>
    public float Bounciness { get; set; }

    public CombineMode FrictionCombine { get; set; }

    public CombineMode BounceCombine { get; set; }

    internal static float Friction(PhysicsMaterial a, PhysicsMaterial b) =>
        Combine(a.DynamicFriction, b.DynamicFriction, a.FrictionCombine, b.FrictionCombine);

    internal static float Bounce(PhysicsMaterial a, PhysicsMaterial b) =>
        Combine(a.Bounciness, b.Bounciness, a.BounceCombine, b.BounceCombine);

    private static float Combine(float a, float b, CombineMode first, CombineMode second) =>
        (first > second ? first : second) switch
        {
            CombineMode.Minimum => MathF.Min(a, b),
            CombineMode.Multiply => a * b,
            CombineMode.Maximum => MathF.Max(a, b),
            _ => (a + b) * 0.5f,
        };
}
