using Engine.Motion;
using Game.World.Courses;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A rail that leaves the road, crosses what lies beside it, and comes back to the road.</summary>
public sealed record Rail : CourseThing
{
    private const float CoinEvery = 2.8f;
    private const float HalfWidth = 3;

    /// <summary>Where it comes back.</summary>
    public required float ToZ { get; init; }

    public float ToU { get; init; }

    /// <summary>Metres that its middle lies higher than its ends.</summary>
    public float Rise { get; init; } = 3;

    /// <summary>It begins at the lip of a ramp of its own.</summary>
    public bool HasRamp { get; init; }

    public bool HasCoins { get; init; } = true;

    private float Way => ToZ - Z;

    /// <summary>Its line in the world, with a point every 4 m.</summary>
    public IEnumerable<Vector3> Points(CourseLine road)
    {
        var count = Math.Max(6, (int)(Way / 4));
        return Enumerable.Range(0, count + 1).Select(i => PointAt(road, i / (float)count));
    }

    /// <summary>The rail, then a coin every few metres and a diamond half way.</summary>
    public override IEnumerable<CourseThing> Things(CourseGround ground)
    {
        yield return this;

        var count = HasCoins ? (int)(Way / CoinEvery) - 3 : 0;
        for (var i = 0; i < count; i++)
        {
            var place = PointAt(ground.Line, (i + 2) / (count + 3f));
            yield return i == count / 2
                ? Diamond.Flying(ground, place + new Vector3(0, 0.7f, 0))
                : Coin.Flying(ground, place + new Vector3(0, 0.4f, 0), i);
        }
    }

    public override IEnumerable<Clearing> Clearings(CourseLine road)
    {
        var sides = Points(road).Select(point => point.X - road.At(point.Z).X).ToList();
        yield return new Clearing(Z - 4, ToZ + 4, sides.Min() - HalfWidth, sides.Max() + HalfWidth);
    }

    public override void Build(SceneObject target, CourseGround ground)
    {
        target.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        target.Add(new Spline { Points = [.. Points(ground.Line).Select(point => new SplinePoint(point))] });
    }

    /// <param name="t">0 at its start, 1 at its end.</param>
    private Vector3 PointAt(CourseLine road, float t)
    {
        // Low enough at its start to catch whoever comes along the road; from a ramp, as high as its lip.
        var (start, hop, steep) = HasRamp ? (1.25f, 0f, 0.25f) : (-0.02f, 1.3f, 0f);
        var (from, to) = (road.At(Z), road.At(ToZ));
        var (leave, arrive) = (road.DirectionAt(Z), road.DirectionAt(ToZ));
        (leave, arrive) = (leave / leave.Z, arrive / arrive.Z);
        var x = Hermite(from.X + U, to.X + ToU, leave.X, arrive.X);
        var y = Hermite(from.Y + start, to.Y + 0.45f, leave.Y + steep, arrive.Y);
        var middle = MathF.Sin(MathF.PI * t);
        y += (Rise * middle * middle)
            + (hop * Numbers.SmoothStep((t - 0.02f) * Way / 9) * Numbers.SmoothStep((0.985f - t) * Way / 12));
        return new Vector3(x, y, Z + (Way * t));

        float Hermite(float a, float b, float slopeA, float slopeB)
        {
            var (t2, t3) = (t * t, t * t * t);
            return (((2 * t3) - (3 * t2) + 1) * a) + ((t3 - (2 * t2) + t) * slopeA * Way)
                + (((3 * t2) - (2 * t3)) * b) + ((t3 - t2) * slopeB * Way);
        }
    }
}
