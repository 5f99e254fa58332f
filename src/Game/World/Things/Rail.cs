using Engine.Content;
using Game.World.LandShape;
using Game.World.Road;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A rail that leaves the road, crosses what lies beside it, and comes back to the road.</summary>
public sealed record Rail : CourseEntry
{
    internal const string UsualStart = "props/Rail_Start";

    private const float CoinEvery = 2.8f;

    /// <summary>The part of a circle in which it begins to bend, and the same where it ends. Sudden bends would jerk whoever rides.</summary>
    private const float CircleEase = 0.25f;

    private const float HalfWidth = 3;

    /// <summary>Metres of road before the rail or its ramp on which whoever comes is led in.</summary>
    private const float RunUp = 5;

    /// <summary>Of the ramp that belongs to rails; it gets ever steeper.</summary>
    private const float RampLength = 3.6f;
    private const float RampHeight = 1.15f;
    private const float RampPower = 1.4f;

    /// <summary>Below the asphalt, so that whoever drives on it is on the rail too.</summary>
    private const float Sunk = 0.02f;

    /// <summary>Where it comes back.</summary>
    public required float ToZ { get; init; }

    [OnLand]
    public float ToU { get; init; }

    /// <summary>Metres that its middle lies higher than its ends.</summary>
    [From(0, to: 50)]
    public float Rise { get; init; } = 3;

    /// <summary>Metres that its middle swings out to the right, over a lake for example.</summary>
    [OnLand]
    public float Bow { get; init; }

    /// <summary>
    /// Metres across of the full circle that it makes in its middle, to the right, or to the left below 0. It comes down on the way around, so that
    /// it passes below itself: that takes a <see cref="Rise"/> of 7 m or more, and a way that is longer than the circle is wide.
    /// </summary>
    [OnLand]
    public float Circle { get; init; }

    /// <summary>It begins at the lip of a ramp of its own.</summary>
    public bool HasRamp { get; init; }

    public bool HasCoins { get; init; } = true;

    /// <summary>In the middle of its coins.</summary>
    public bool HasDiamond { get; init; } = true;

    /// <inheritdoc cref="Pickup.Worth"/>
    [From(Pickup.LeastWorth)]
    public double? CoinWorth { get; init; }

    /// <inheritdoc cref="Pickup.Worth"/>
    [From(Pickup.LeastWorth)]
    public double? DiamondWorth { get; init; }

    /// <summary>
    /// What a whirlix gains on it in each second; left out, as on all rails. After a long ride the next upgrade would else lead far beyond the last.
    /// </summary>
    [From(0)]
    public float? AccelerationKmhPerSec { get; init; }

    /// <summary>Slower ones don't get onto it; left out, as for all rails.</summary>
    [From(0)]
    public float? MinSpeedKmh { get; init; }

    /// <summary>
    /// What leads onto it, if no ramp does. Any model will do, wherever its origin is: its wide or low end becomes the mouth, and the rail goes on
    /// at the other one.
    /// </summary>
    public string StartModel { get; init; } = UsualStart;

    /// <summary>By which that model turns about itself; left out, its shape says it.</summary>
    public float? StartDeformYawOffsetDegrees { get; init; }

    /// <summary>How far it reaches into the rail, which hides a gap between them.</summary>
    [From(-2, to: 2)]
    public float JunctionForwardOffsetMeters { get; init; }

    /// <summary>Whom the rail doesn't take passes through the sides of its ramp, if he comes from the front.</summary>
    public bool SuppressRampPhysicsCollisions { get; init; }

    /// <summary>Longer edges would show as corners in its bends. From 2 m on all are as its pieces have them.</summary>
    [From(0.05)]
    public float PathBendMaxSegmentLength { get; init; } = 0.35f;

    private float Way => ToZ - Z;

    private float Length => Way + (MathF.PI * MathF.Abs(Circle));

    /// <summary>The part of its length that the circle takes, in the middle.</summary>
    private (float From, float To) CircleSpan
    {
        get
        {
            var half = (Length - Way) / (1 - CircleEase) / Length / 2;
            return (0.5f - half, 0.5f + half);
        }
    }

    private Ramp? RampBefore => HasRamp ? new Ramp
    {
        Kind = RampKind.Rail, Z = Z - RampLength, U = U, SuppressRampPhysicsCollisions = SuppressRampPhysicsCollisions,
    } : null;

    /// <summary>Its line in the world, with a point every 4 m.</summary>
    public IEnumerable<Vector3> Points(CourseLine road)
    {
        var count = Math.Max(6, (int)(Length / 4));
        return Enumerable.Range(0, count + 1).Select(i => PointAt(road, i / (float)count));
    }

    /// <summary>The rail, then a coin every few metres and a diamond half way.</summary>
    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        Vector3[] approach = [.. Approach(land.Line)];
        yield return new RailTrack
        {
            Z = Z, Rail = this, Points = [.. approach, .. Points(land.Line)], Start = approach.Length, Ramp = RampBefore, Land = land,
        };

        var count = HasCoins ? (int)(Way / CoinEvery) - 3 : 0;
        for (var i = 0; i < count; i++)
        {
            var place = PointAt(land.Line, (i + 2) / (count + 3f));
            yield return HasDiamond && i == count / 2
                ? Diamond.Flying(land, place + new Vector3(0, 0.7f, 0)) with { Worth = DiamondWorth, IsAboveRail = true }
                : Coin.Flying(land, place + new Vector3(0, 0.4f, 0), i) with { Worth = CoinWorth, IsAboveRail = true };
        }
    }

    public override IEnumerable<Clearing> Clearings(CourseLine road)
    {
        var sides = Points(road).Select(point => point.X - road.At(point.Z).X).ToList();
        yield return new Clearing(Z - 4, ToZ + 4, sides.Min() - HalfWidth, sides.Max() + HalfWidth);
    }

    /// <summary>The way to its first point: along the road and, if there is one, up the ramp.</summary>
    private IEnumerable<Vector3> Approach(CourseLine road)
    {
        var foot = HasRamp ? Z - RampLength : Z;
        yield return OnRoad(foot - RunUp, -Sunk);

        for (var i = -1; HasRamp && i < 3; i++)
            yield return OnRoad(foot + (i * RampLength / 3), (RampHeight * MathF.Pow(MathF.Max(i, 0) / 3f, RampPower)) - Sunk);

        Vector3 OnRoad(float z, float height)
        {
            var (x, y) = (road.At(z).X + U, road.At(z).Y + height);
            return new Vector3(x, y, z);
        }
    }

    /// <param name="t">0 at its start, 1 at its end.</param>
    private Vector3 PointAt(CourseLine road, float t)
    {
        var (along, turned) = Around(t);
        // Low enough at its start to catch whoever comes along the road; from a ramp, as high as its lip.
        var (start, hop, steep) = HasRamp ? (RampHeight, 0f, 0.25f) : (-Sunk, 1.3f, 0f);
        var (from, to) = (road.At(Z), road.At(ToZ));
        var (leave, arrive) = (road.DirectionAt(Z), road.DirectionAt(ToZ));
        (leave, arrive) = (leave / leave.Z, arrive / arrive.Z);
        var x = CourseLine.Hermite(from.X + U, to.X + ToU, leave.X * Way, arrive.X * Way, along);
        var y = CourseLine.Hermite(from.Y + start, to.Y + 0.45f, (leave.Y + steep) * Way, arrive.Y * Way, along);
        var middle = MathF.Sin(MathF.PI * along);
        x += Bow * middle * middle;
        y += (Rise * (Circle == 0 ? middle * middle : Descent(t)))
            + (hop * Numbers.SmoothStep((along - 0.02f) * Way / 12) * Numbers.SmoothStep((0.985f - along) * Way / 12));
        var (sin, cos) = MathF.SinCos(MathF.Tau * turned);
        return new Vector3(x + (Circle / 2 * (1 - cos)), y, Z + (Way * along) + (MathF.Abs(Circle) / 2 * sin));
    }

    /// <summary>How far it has come along the road, and how much of its circle it has made. The more it bends, the less it goes on.</summary>
    private (float Along, float Turned) Around(float t)
    {
        if (Circle == 0)
            return (t, 0);

        var (from, to) = CircleSpan;
        var part = Numbers.InverseLerp(from, to, t);
        var bent = part < 0.5f ? BentAfter(part) : 1 - CircleEase - BentAfter(1 - part);
        var turned = bent / (1 - CircleEase);
        return (((t * Length) - ((Length - Way) * turned)) / Way, turned);
    }

    private static float BentAfter(float part)
    {
        var ease = MathF.Min(part / CircleEase, 1);
        return (CircleEase * ease * ease * ease * (1 - (ease / 2))) + MathF.Max(part - CircleEase, 0);
    }

    /// <summary>How much of its rise is left: up to the circle, and down on the way around.</summary>
    private float Descent(float t)
    {
        var (from, to) = CircleSpan;
        return Numbers.SmoothStep(0, from, t) * (1 - Numbers.SmoothStep(from, to + 0.1f, t));
    }
}
