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
    private WhirlixSurfaceType heaviestLayer;

    /// <summary>How much of the painted ground shows.</summary>
    private float painted;

    /// <summary>What there is most of. Of painted ground it is the heaviest layer, though two others may be the same surface.</summary>
    public readonly WhirlixSurfaceType Heaviest
    {
        get
        {
            if (painted > 0.5f)
                return heaviestLayer;

            var most = WhirlixSurfaceType.Unknown;
            for (var i = 0; i < WhirlixSurfaceFamilies.TypeSlotCount; i++)
            {
                if (slots[i] > slots[(int)most])
                    most = (WhirlixSurfaceType)i;
            }

            return most;
        }
    }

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
        painted *= 1 - share;
    }

    /// <summary>Lays painted layers over the others, which are one more layer where these leave room.</summary>
    /// <param name="layers">How much of each surface was painted, in all up to 1 or more.</param>
    /// <param name="heaviest">The surface of the layer that weighs most.</param>
    /// <param name="most">What that one weighs.</param>
    public void Paint(in WhirlixSurfaceWeightSet layers, WhirlixSurfaceType heaviest, float most)
    {
        var total = 0f;
        for (var i = 0; i < WhirlixSurfaceFamilies.TypeSlotCount; i++)
            total += layers.slots[i];

        var rest = MathF.Max(0, 1 - total);
        (heaviestLayer, painted) = (rest > most ? Heaviest : heaviest, 1);
        for (var i = 0; i < WhirlixSurfaceFamilies.TypeSlotCount; i++)
            slots[i] = (slots[i] * rest) + (layers.slots[i] / MathF.Max(1, total));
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
