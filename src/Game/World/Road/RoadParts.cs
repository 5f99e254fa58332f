using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Game.World.Road;

/// <summary>What the road is made of, from one place to another. It looks, sounds and brakes like that.</summary>
public sealed record RoadStretch
{
    public float FromZ { get; init; } = float.NegativeInfinity;

    public float ToZ { get; init; } = float.PositiveInfinity;

    public WhirlixSurfaceType SurfaceType { get; init; } = WhirlixSurfaceType.Asphalt;
}

/// <summary>
/// Here the road has broken off, and a chasm leads across it. Coins hang over it as high as they would over the road. Rails and bridges cross it, but
/// no second road leads around it.
/// </summary>
public sealed record RoadGap
{
    /// <summary>Shallower it would be a ditch, in which a run goes on.</summary>
    internal const float LeastDepth = 4;

    /// <summary>A shorter one would close beside the road, a longer one nobody gets over.</summary>
    internal const float Shortest = 4;
    internal const float Longest = 60;

    /// <summary>The part of its <see cref="Reach"/> in which it is as wide and as deep as on the road.</summary>
    internal const float WidePart = 0.25f;

    /// <summary>The launcher needs room.</summary>
    [From(10)]
    public required float Z { get; init; }

    /// <summary>4 to 60 m further. A ramp before it throws most runs over 20 m.</summary>
    public required float ToZ { get; init; }

    /// <summary>Metres down to its bottom.</summary>
    [From(LeastDepth, to: 100)]
    public float Depth { get; init; } = 12;

    /// <summary>Metres from the road's edge at which it has come to its end. Who is farther aside passes by a small one.</summary>
    [From(8, to: 80)]
    public float Reach { get; init; } = 56;

    /// <summary>Whether something between two places along the road would stand in it.</summary>
    internal bool Contains(float fromZ, float toZ, float u) => fromZ < ToZ && toZ > Z && MathF.Abs(u) < Reach * WidePart;
}

/// <summary>
/// The road runs high up here, and the land falls away on both sides. Whoever leaves it slides down and goes on below, on slower ground, which comes
/// back to the road where the ridge ends.
/// </summary>
public sealed record RoadRidge
{
    public required float FromZ { get; init; }

    public required float ToZ { get; init; }

    /// <summary>Metres down to the land.</summary>
    [From(0, to: 40)]
    public float Depth { get; init; } = 7;

    /// <summary>The same where it ends, if the road comes down or climbs on the way.</summary>
    [From(0, to: 40)]
    public float? EndDepth { get; init; }

    /// <summary>Metres over which the land sinks at its beginning, and rises again at its end.</summary>
    [From(5)]
    public float Ends { get; init; } = 30;
}

/// <summary>How low a run may fall on this level. Where nothing says it, it ends a little below the land.</summary>
public sealed record FallRules
{
    /// <summary>A height in the world below which every run ends; left out, it follows the land.</summary>
    public float? FailWorldY { get; init; }

    /// <summary>Other heights on some stretches. The first that fits counts.</summary>
    public IReadOnlyList<FailZRange> FailZRanges { get; init; } = [];

    /// <summary>Null where the level doesn't say it.</summary>
    internal float? FailWorldYAt(float z)
    {
        // Asked in every step of a run: the list's enumerator would be garbage.
        for (var i = 0; i < FailZRanges.Count; i++)
        {
            if (FailZRanges[i] is var range && z >= range.MinDistanceFromLaunchMeters && z < range.MaxDistanceFromLaunchMeters)
                return range.FailWorldY;
        }

        return FailWorldY;
    }
}

/// <summary>From one distance to another, both in metres from the launcher.</summary>
public sealed record FailZRange
{
    public float MinDistanceFromLaunchMeters { get; init; }

    public float MaxDistanceFromLaunchMeters { get; init; } = float.PositiveInfinity;

    public required float FailWorldY { get; init; }
}
