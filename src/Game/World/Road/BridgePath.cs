using Engine.Content;
using Environment.Props;
using Game.World.LandShape;
using Game.World.Road;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Kestrun.LevelDesign;

/// <summary>
/// A road of its own: a bridge that leaves the course's road, crosses what lies beside it on pillars, and comes back. Its ends lie
/// within the road, so that nobody feels where it begins. One that stays on the road is only there where that has broken off: planks over a chasm.
/// </summary>
public sealed record BridgePath : CourseEntry
{
    private const float CoinEvery = 2.8f;
    private const float CoinLift = 0.28f;

    /// <summary>Where it comes back, at most 256 m further.</summary>
    public required float ToZ { get; init; }

    [OnLand]
    public float ToU { get; init; }

    /// <summary>What it passes on its way, in order of Z. It bends smoothly from one to the next.</summary>
    public IReadOnlyList<Waypoint> Waypoints { get; init; } = [];

    [From(1, to: 20)]
    public float RoadWidthMeters { get; init; } = 3.4f;

    /// <summary>How much higher than the course's road its middle lies.</summary>
    [From(-50, to: 50)]
    public float HeightOffsetMeters { get; init; }

    /// <summary>What lies on its planks: it drives and sounds like that, and has its colour.</summary>
    public WhirlixSurfaceType SurfaceType { get; init; } = WhirlixSurfaceType.Asphalt_2;

    public bool HasCoins { get; init; } = true;

    /// <inheritdoc cref="Pickup.Worth"/>
    [From(Pickup.LeastWorth)]
    public double? CoinWorth { get; init; }

    /// <inheritdoc cref="Pickup.Worth"/>
    [From(Pickup.LeastWorth)]
    public double? DiamondWorth { get; init; }

    /// <summary>The bridge, then a coin every few metres and a diamond half way.</summary>
    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        var deck = land.Bridges.DeckOf(this);
        yield return new Bridge { Z = Z, U = U, Deck = deck, Meshes = new BridgeMeshes(deck, land, SurfaceType), SurfaceType = SurfaceType };

        var count = HasCoins ? (int)((deck.FreeTo - deck.FreeFrom) / CoinEvery) : 0;
        for (var i = 0; i < count; i++)
        {
            var place = deck.At(deck.FreeFrom + ((i + 0.5f) * CoinEvery)).Middle + new Vector3(0, CoinLift, 0);
            yield return i == count / 2
                ? Diamond.Flying(land, place + new Vector3(0, 0.22f, 0)) with { Worth = DiamondWorth }
                : Coin.Flying(land, place, i) with { Worth = CoinWorth };
        }
    }

    /// <summary>Its middle line, at the height of the course's road.</summary>
    internal CourseLine Line(CourseLine road)
    {
        // Beyond its ends it runs on within the road, which makes it leave and come back at a small angle.
        const float within = 24;
        Waypoint[] way = [new(Z - within, U), new(Z, U), .. Waypoints, new(ToZ, ToU), new(ToZ + within, ToU)];
        return new CourseLine([.. way.Select(point => road.At(point.Z) with { X = road.At(point.Z).X + point.U })]);
    }
}

/// <summary>A place beside the course's road: U from its centre line, positive to the right.</summary>
public readonly record struct Waypoint(float Z, [property: OnLand] float U);
