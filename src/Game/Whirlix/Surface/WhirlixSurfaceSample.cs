using System.Runtime.CompilerServices;
using Engine.Physics;

namespace Kestrun.Whirlix.Surface;

/// <summary>The ground at one place. The default value stands for nothing sampled.</summary>
public readonly struct WhirlixSurfaceSample
{
    public WhirlixSurfaceType Type { get; init; }

    /// <summary>How much of each surface lies there.</summary>
    public WhirlixSurfaceWeightSet Weights { get; init; }

    public Vector3 HitPoint { get; init; }

    public Collider? Collider { get; init; }
}

/// <summary>A weight for each surface type, as painted; they need not add up to 1.</summary>
public struct WhirlixSurfaceWeightSet
{
    private Slots slots;

    public static WhirlixSurfaceWeightSet Single(WhirlixSurfaceType type)
    {
        var set = default(WhirlixSurfaceWeightSet);
        set.Add(type, 1);
        return set;
    }

    public readonly float WeightOf(WhirlixSurfaceType type) => slots[(int)type];

    public void Add(WhirlixSurfaceType type, float weight) => slots[(int)type] += weight;

    /// <summary>Lays a surface over the others, which keep what it leaves of them.</summary>
    public void Cover(WhirlixSurfaceType type, float share)
    {
        if (share <= 0)
            return;

        foreach (ref var weight in (Span<float>)slots)
            weight *= 1 - share;

        slots[(int)type] += share;
    }

    /// <summary>As in "Grass 0.8, Sand 0.2".</summary>
    public override readonly string ToString()
    {
        var weights = this;
        return string.Join(", ", Enum.GetValues<WhirlixSurfaceType>().Where(type => weights.WeightOf(type) > 0)
            .Select(type => string.Create(CultureInfo.InvariantCulture, $"{type} {weights.WeightOf(type):0.##}")));
    }

    [InlineArray(WhirlixSurfaceFamilies.TypeSlotCount)]
    private struct Slots
    {
        private float first;
    }
}
