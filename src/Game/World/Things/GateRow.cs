using Engine.Content;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

/// <summary>
/// Gates of two cones with a coin in each, in turn on the right and on the left of the road, so that one swings from one to the next. A flag at the
/// road's edge shows from afar on which side each is. All stand again in each run, and whoever comes through a whole row is cheered.
/// </summary>
public sealed record GateRow : CourseEntry
{
    private const float FlagFromEdge = 0.7f;

    [From(1, to: CourseChecks.MostThings)]
    public int Count { get; init; } = 3;

    /// <summary>Metres between two gates. Whoever takes the next one within a second hears the row climb.</summary>
    [From(1)]
    public float Step { get; init; } = 13;

    /// <summary>Metres from the row's middle to each gate. The first stands on the right, or on the left if this is below 0.</summary>
    [OnLand]
    public float Swing { get; init; } = 1.5f;

    /// <summary>Between its cones.</summary>
    [From(1)]
    public float Width { get; init; } = 2.8f;

    /// <summary>Of each coin, see <see cref="Pickup.Worth"/>.</summary>
    [From(Pickup.LeastWorth)]
    public double? Worth { get; init; }

    /// <summary>In place of the last coin.</summary>
    public bool HasDiamond { get; init; }

    public bool HasFlags { get; init; } = true;

    public Color RightCloth { get; init; } = Color.FromHex("FF2D46");

    public Color LeftCloth { get; init; } = Color.FromHex("2C7BFF");

    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        var passed = new PassedGates(Count);
        for (var i = 0; i < Count; i++)
        {
            var (z, swing) = (Z + (i * Step), i % 2 == 0 ? Swing : -Swing);
            var u = U + swing;
            yield return new Cone { Z = z, U = u - (Width / 2), YawDegrees = z * 7 % 30, StandsAgain = true };
            yield return new Cone { Z = z, U = u + (Width / 2), YawDegrees = z * 11 % 30, StandsAgain = true };
            yield return new Gate(passed, i, Width) { Z = z, U = u };
            yield return HasDiamond && i == Count - 1
                ? new Diamond { Z = z, U = u }
                : Coin.Standing(land, z, u, i) with { Worth = Worth, PlaceInRow = 0 };
            if (HasFlags)
                yield return FlagOf(land.Line.At(z).HalfWidth + FlagFromEdge, z, isRight: swing > 0);
        }
    }

    /// <summary>Its cloth points away from the road.</summary>
    private Flag FlagOf(float fromMiddle, float z, bool isRight) => new()
    {
        Z = z,
        U = isRight ? fromMiddle : -fromMiddle,
        YawDegrees = isRight ? 0 : 180,
        Cloth = isRight ? RightCloth : LeftCloth,
    };
}
