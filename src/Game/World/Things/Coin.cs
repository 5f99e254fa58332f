using Engine.Content;
using Environment.Collectables;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A coin to run into.</summary>
public sealed record Coin : Pickup
{
    /// <summary>Above the asphalt, and above the grass that grows beside it.</summary>
    private const float OnRoad = 0.28f;
    private const float OnLand = 0.42f;

    public override string Model => "props/Coin";

    protected override string IdPrefix => "c";

    /// <summary>The next of a row, each turned a little further than the last.</summary>
    public static Coin Standing(CourseLand land, float z, float u, int number) => new()
    {
        Z = z,
        U = u,
        Lift = land.FromEdge(land.Line.At(z).X + u, z) < 0 ? OnRoad : OnLand,
        YawDegrees = TurnOf(number),
        PlaceInRow = number,
    };

    /// <summary>The same in the air.</summary>
    /// <param name="place">In the world.</param>
    public static Coin Flying(CourseLand land, Vector3 place, int number) => new()
    {
        Z = place.Z,
        U = place.X - land.Line.At(place.Z).X,
        Lift = place.Y - land.Level(place.X, place.Z),
        YawDegrees = TurnOf(number),
        PlaceInRow = number,
    };

    private static float TurnOf(int number) => 24 * number;
}

/// <summary>A row of coins that leads from one side of the road to another, straight or in a curve.</summary>
public sealed record CoinLine : CourseEntry
{
    [From(1, to: CourseChecks.MostThings)]
    public int Count { get; init; } = 10;

    /// <summary>Metres between two coins.</summary>
    [From(0.1)]
    public float Step { get; init; } = 1.4f;

    /// <summary>Where it leads; left out, it keeps its side.</summary>
    [OnLand]
    public float? ToU { get; init; }

    /// <summary>Metres that it swings to the right first and then to the left.</summary>
    public float Wave { get; init; }

    /// <summary>Metres that its middle bends to the right.</summary>
    public float Bow { get; init; }

    /// <summary>How much higher the coins hang than usual, for those who fly.</summary>
    public float Lift { get; init; }

    /// <summary>Of each coin, see <see cref="Pickup.Worth"/>. What is worth much belongs where it is hard to get.</summary>
    [From(Pickup.LeastWorth)]
    public double? Worth { get; init; }

    /// <inheritdoc cref="Pickup.CollectTarget"/>
    public WhirlixRunCollectTarget? CollectTarget { get; init; }

    /// <inheritdoc cref="Pickup.Reach"/>
    [From(0.1, to: Pickup.LongestReach)]
    public float? Reach { get; init; }

    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        for (var i = 0; i < Count; i++)
        {
            var t = i / MathF.Max(1, Count - 1);
            var u = Numbers.Lerp(U, ToU ?? U, Numbers.SmoothStep(t)) + (Wave * MathF.Sin(t * MathF.Tau)) + (Bow * MathF.Sin(t * MathF.PI));
            var coin = Coin.Standing(land, Z + (i * Step), u, i);
            yield return coin with { Lift = coin.Lift + Lift, Worth = Worth, CollectTarget = CollectTarget, Reach = Reach };
        }
    }
}
