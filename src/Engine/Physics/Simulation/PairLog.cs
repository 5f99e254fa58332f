using System.Runtime.InteropServices;

namespace Engine.Physics.Simulation;

/// <summary>Two colliders, always in the same order, so that events come in the same order in every run.</summary>
internal readonly record struct ColliderPair(Collider First, Collider Second) : IComparable<ColliderPair>
{
    public bool Exists => First.Exists() && Second.Exists();

    public static ColliderPair Of(Collider a, Collider b) => a.Id < b.Id ? new ColliderPair(a, b) : new ColliderPair(b, a);

    public int CompareTo(ColliderPair other)
    {
        var order = First.Id.CompareTo(other.First.Id);
        return order != 0 ? order : Second.Id.CompareTo(other.Second.Id);
    }
}

/// <summary>Remembers from step to step which colliders are together, to tell what is new and what has ended.</summary>
internal sealed class PairLog
{
    private readonly Dictionary<(int First, int Second), Entry> entries = [];
    private long step;

    public void BeginStep() => step++;

    /// <returns>Whether the two were apart before.</returns>
    public bool Note(ColliderPair pair)
    {
        ref var entry = ref CollectionsMarshal.GetValueRefOrAddDefault(entries, (pair.First.Id, pair.Second.Id), out var isKnown);
        entry = new Entry(pair, step);
        return !isKnown;
    }

    /// <summary>Adds the pairs that were not noted in this step, in no order.</summary>
    public void TakeEnded(List<ColliderPair> ended)
    {
        foreach (var (key, entry) in entries)
        {
            if (entry.Step == step || (entry.Pair.Exists && AreAsleep(entry.Pair)))
                continue;

            entries.Remove(key);
            if (entry.Pair.Exists)
                ended.Add(entry.Pair);
        }
    }

    /// <summary>The simulation says nothing about things at rest: they are still together.</summary>
    private static bool AreAsleep(ColliderPair pair) =>
        pair.First.IsRunning && pair.Second.IsRunning && !pair.First.Binding!.IsAwake && !pair.Second.Binding!.IsAwake;

    private readonly record struct Entry(ColliderPair Pair, long Step);
}
