using Environment.Props;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Collectables;

/// <summary>A coin or a diamond at its place on the level.</summary>
/// <param name="usualWorth">Of its kind.</param>
internal sealed class Collectable(Pickup pickup, Vector3 place, double usualWorth)
{
    /// <summary>What is worth still more than so many of its kind is no larger, or it would hide the road.</summary>
    private const double LargestWorth = 27;

    /// <summary>From its foot to its middle, at its usual size.</summary>
    private const float HalfHeight = 0.34f;

    /// <summary>What is worth eight times as much is twice as high.</summary>
    private readonly float size = MathF.Cbrt((float)Math.Clamp((pickup.Worth ?? usualWorth) / usualWorth, 1 / LargestWorth, LargestWorth));

    private ReturningCoins? returning;

    public string Id => pickup.Id;

    public string Model => pickup.Model;

    public float Scale => pickup.Scale * size * (IsSmall ? returning!.Size : 1);

    public float YawDegrees => pickup.YawDegrees;

    public bool IsDiamond { get; } = pickup is Diamond;

    /// <summary>In diamonds, or in coins of the first level.</summary>
    public double Worth => (pickup.Worth ?? usualWorth) * (IsSmall ? returning!.Worth : 1);

    /// <summary>Where it flies, if that was said of it.</summary>
    public WhirlixRunCollectTarget? Target => pickup.CollectTarget;

    /// <inheritdoc cref="Pickup.Reach"/>
    public float? Reach => pickup.Reach;

    /// <inheritdoc cref="Diamond.IsPlain"/>
    public bool IsPlain { get; } = pickup is Diamond { IsPlain: true };

    /// <summary>It pays at each touch.</summary>
    public bool StaysWhenTaken { get; } = pickup is Diamond { IsPlain: true, DisableOnCollect: false };

    public bool IsAboveRail => pickup.IsAboveRail;

    public bool IsOnGround => pickup.Lift < HalfHeight * 2;

    /// <summary>Of its foot.</summary>
    public Vector3 Place { get; } = place;

    public Vector3 Middle => Place + new Vector3(0, HalfHeight * size, 0);

    public bool IsCollected { get; set; }

    /// <summary>The large one was taken in an earlier run.</summary>
    public bool IsSmall => returning is not null;

    /// <summary>The last physics step in which the whirlix was so near that it takes it.</summary>
    public long TouchedInStep { get; set; } = long.MinValue;

    /// <summary>This player's level doesn't have it.</summary>
    public bool IsHidden { get; set; }

    /// <summary>It stands there to be taken.</summary>
    public bool IsLeft => !IsCollected && !IsHidden;

    /// <summary>For the next run: what was taken stands there again as a small coin, if it is one of those that return.</summary>
    public void Return(ReturningCoins coins)
    {
        if (!IsCollected || IsDiamond || coins.OneOf == 0 || pickup.PlaceInRow % coins.OneOf != 0)
            return;

        (returning, IsCollected) = (coins, false);
    }

    /// <summary>As on a new level.</summary>
    public void Renew() => (returning, IsCollected) = (null, false);
}

/// <summary>All of a level in their order along the course, so that nobody even looks at those far away.</summary>
internal sealed class CollectableRow
{
    private readonly float[] places;

    public CollectableRow(IEnumerable<Pickup> pickups, CourseLand land, double coinWorth)
    {
        All = [.. pickups.Select(At).OrderBy(static thing => thing.Place.Z)];
        places = Array.ConvertAll(All, static thing => thing.Place.Z);
        LongestReach = All.Max(static thing => thing.Reach) ?? 0;

        Collectable At(Pickup pickup) => new(pickup, pickup.PlaceOn(land), pickup is Diamond ? 1 : coinWorth);
    }

    public Collectable[] All { get; }

    /// <summary>Of those that say it themselves.</summary>
    public float LongestReach { get; }

    public ReadOnlySpan<Collectable> Between(float fromZ, float toZ)
    {
        var first = FirstFrom(fromZ);
        return All.AsSpan(first, FirstFrom(toZ) - first);
    }

    private int FirstFrom(float z)
    {
        var found = Array.BinarySearch(places, z);
        return found < 0 ? ~found : found;
    }
}
