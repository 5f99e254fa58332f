/*
 * Keeps hits sorted by insertion: a farther hit on the same collider is taken out first, then the
 * new one goes in behind those at the same distance, and a full buffer loses its last.
 */
namespace Engine.Physics.Simulation;

internal interface IHit
{
    Collider Collider { get; }

    float Distance { get; }
}

/// <summary>Fills a caller's buffer with the nearest hits in order, one for each collider.</summary>
internal ref struct HitList<T>(Span<T> hits) where T : struct, IHit
{
    private readonly Span<T> hits = hits;

    public int Count { get; private set; }

    public void Add(in T hit)
    {
        for (var i = 0; i < Count; i++)
        {
            if (hits[i].Collider != hit.Collider)
                continue;

            if (hits[i].Distance <= hit.Distance)
                return;

            hits[(i + 1)..Count].CopyTo(hits[i..]);
            Count--;
            break;
        }

        var at = Count;
        while (at > 0 && hits[at - 1].Distance > hit.Distance)
            at--;

        if (at == hits.Length)
            return;

        Count = Math.Min(Count + 1, hits.Length);
        // With 1, 4 and 6 in a full buffer of three, adding 3 moves 4 to the end, and 6 drops out.
        hits[at..(Count - 1)].CopyTo(hits[(at + 1)..]);
        hits[at] = hit;
    }
}
