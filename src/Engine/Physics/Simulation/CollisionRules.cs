/*
 * Answers whether two colliders may collide, from a matrix of 32 layers, the exclude mask of each
 * collider and the pairs set to ignore each other. Matrix and ignored pairs are always written
 * from both sides, so the order of the two colliders doesn't matter. The pairs are stored on the
 * colliders; the set here only remembers which colliders have them, so that Forget and Reset can
 * find them.
 */
namespace Engine.Physics.Simulation;

/// <summary>Who may touch whom: the layer matrix, exclude masks and ignored pairs.</summary>
internal sealed class CollisionRules
{
    private readonly int[] matrix = new int[32];
    private readonly HashSet<Collider> withIgnoredPairs = [];

    public CollisionRules() => Array.Fill(matrix, LayerMask.All);

    public void SetLayersCollide(int first, int second, bool collide)
    {
        SetBit(ref matrix[first], second, collide);
        SetBit(ref matrix[second], first, collide);
    }

    /// <returns>Whether this changed anything.</returns>
    public bool Ignore(Collider first, Collider second, bool ignore)
    {
        if (ignore)
        {
            withIgnoredPairs.Add(first);
            withIgnoredPairs.Add(second);
            (second.IgnoredColliders ??= []).Add(first);
            return (first.IgnoredColliders ??= []).Add(second);
        }

        // Both stay in withIgnoredPairs, perhaps with empty sets, so Forget can still count on a
        // set being there.
        second.IgnoredColliders?.Remove(first);
        return first.IgnoredColliders?.Remove(second) ?? false;
    }

    public void Forget(Collider collider)
    {
        if (!withIgnoredPairs.Remove(collider))
            return;

        foreach (var other in collider.IgnoredColliders!)
            other.IgnoredColliders!.Remove(collider);

        collider.IgnoredColliders = null;
    }

    public void Reset()
    {
        Array.Fill(matrix, LayerMask.All);
        foreach (var collider in withIgnoredPairs)
            collider.IgnoredColliders = null;

        withIgnoredPairs.Clear();
    }

    public bool MayCollide(Collider a, Collider b)
    {
        var (first, second) = (a.Object.Layer, b.Object.Layer);
        return LayerMask.Contains(matrix[first], second)
            && !LayerMask.Contains(a.ExcludeLayers, second)
            && !LayerMask.Contains(b.ExcludeLayers, first)
            && !IsIgnored(a, b);
    }

    public bool MayTouch(Collider a, Collider b) => a.IsPresent && b.IsPresent && MayCollide(a, b);

    public static bool IsIgnored(Collider a, Collider b) => a.IgnoredColliders?.Contains(b) ?? false;

    /// <summary>
    /// For example, mask 0b0101 becomes 0b0111 with bit 1 on, and 0b0001 with bit 2 off.
    /// </summary>
    private static void SetBit(ref int mask, int bit, bool on) => mask = on ? mask | 1 << bit : mask & ~(1 << bit);
}
