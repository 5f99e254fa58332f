using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Road;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Environment.Props;

public enum RampKind
{
    /// <summary>On the road.</summary>
    Short,

    /// <summary>On the shoulder.</summary>
    Long,

    /// <summary>Fills the road, and is steep enough for a flip.</summary>
    Stunt,

    /// <summary>Its lip is the beginning of a rail.</summary>
    Rail,
}

/// <summary>Throws the whirlix up. Its foot is where it stands.</summary>
public sealed record Ramp : CourseThing
{
    private const float HalfWidth = 3.5f;
    private const string Support = "RampSupport";

    /// <summary>Of the normals of what is ridden on. The steepest lip has 0.87.</summary>
    private const float LeastUpright = 0.5f;

    /// <summary>What is ridden on, and the sides. Null while both are one.</summary>
    private (CollisionMesh Surface, CollisionMesh Walls)? split;

    public RampKind Kind { get; init; }

    /// <summary>How many coins lie in the flight of a whirlix that comes as fast as the ramp is made for.</summary>
    [From(0, to: CourseChecks.MostThings)]
    public int Coins { get; init; } = 9;

    /// <summary>Whether a diamond takes the place of the middle one.</summary>
    public bool HasDiamond { get; init; }

    /// <inheritdoc cref="Pickup.Worth"/>
    [From(Pickup.LeastWorth)]
    public double? CoinWorth { get; init; }

    /// <inheritdoc cref="Pickup.Worth"/>
    [From(Pickup.LeastWorth)]
    public double? DiamondWorth { get; init; }

    /// <summary>Slower ones roll over it and fall off its end. For 60 players read 30.</summary>
    [From(0)]
    public float MinPlanarSpeedKmh { get; init; }

    /// <summary>Otherwise it throws whoever comes back to it once more.</summary>
    public bool OneShotPerRun { get; init; } = true;

    /// <summary>Otherwise the whirlix is soon back at the top speed that its upgrades allow.</summary>
    public bool AllowExceedMaxSpeedCap { get; init; } = true;

    /// <summary>Left out, stunt ramps allow it and others don't.</summary>
    public bool? AllowFlip { get; init; }

    /// <summary>One needn't land on a road: it stands there for something else, such as a hidden place. Tests let others lead back.</summary>
    public bool LeadsAway { get; init; }

    /// <summary>Whoever comes up to it from the front touches only what one rides on, and passes through its sides.</summary>
    public bool SuppressRampPhysicsCollisions { get; init; }

    /// <summary>Of its lip, along the course.</summary>
    internal float EndZ => Z + Shape.Length;

    private RampShape Shape => RampShape.Of(Kind);

    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        yield return this;

        var lift = new Vector3(0, HeightAboveRoad(land), 0);
        for (var i = 0; i < Coins; i++)
        {
            var place = lift + Shape.FlightAt(land.Line, Z, U, (i + 0.6f) / (Coins + 0.5f), YawDegrees);
            yield return HasDiamond && i == Coins / 2
                ? Diamond.Flying(land, place + new Vector3(0, 0.5f, 0)) with { Worth = DiamondWorth }
                : Coin.Flying(land, place + new Vector3(0, 0.35f, 0), i) with { Worth = CoinWorth };
        }
    }

    public override IEnumerable<Clearing> Clearings(CourseLine road)
    {
        var landing = Shape.FlightAt(road, Z, U, 1, YawDegrees);
        var u = landing.X - road.At(landing.Z).X;
        yield return new Clearing(Z - 10, landing.Z + 8, MathF.Min(U, u) - HalfWidth, MathF.Max(U, u) + HalfWidth);
    }

    /// <summary>Beside the road it stands on trodden ground, or grass would grow through it. Null on the road.</summary>
    public GroundPatch? Footing(CourseLine road) => MathF.Abs(U) <= road.At(Z).HalfWidth ? null : new GroundPatch
    {
        Kind = WhirlixSurfaceType.Dirt,
        FromZ = Z - 8,
        ToZ = Z + 8,
        FromU = U - 2.4f,
        ToU = U + 2.4f,
    };

    public override void Prepare(ContentStore content)
    {
        var model = Hold(content.Load<Model>(Shape.Model));
        if (SuppressRampPhysicsCollisions && model.Find(Support)?.Collision is { } whole)
            split = (whole.Where(static normal => normal.Y > LeastUpright), whole.Where(static normal => normal.Y <= LeastUpright));
    }

    public override void Build(SceneObject target, CourseLand land)
    {
        LieOn(land, target.Transform);
        target.World.Get<ContentStore>().Load<Model>(Shape.Model).AddTo(target);
        foreach (var model in target.GetAllInChildren<LodGroup>(includeInactive: true))
            model.Fading = Fading.WhereItCovers;

        var support = target.Transform.Find(Support)!.Object;
        support.Layer = Layers.Ramp;
        var collider = support.Require<MeshCollider>();
        collider.Material = GroundMaterial.Of(target.World).Material;
        support.Add(new WhirlixSpeedRampZone(new RampJumpEffects(target, Kind == RampKind.Stunt ? 24 : 12))
        {
            AllowsFlip = AllowFlip ?? Kind == RampKind.Stunt,
            MinPlanarSpeedKmh = MinPlanarSpeedKmh,
            IsOneShotPerRun = OneShotPerRun,
            AllowsExceedingMaxSpeedCap = AllowExceedMaxSpeedCap,
        });
        if (split is var (surface, walls))
        {
            collider.Mesh = surface;
            WhirlixRampApproachZone.AddTo(target, collider, support.Add(new MeshCollider { Mesh = walls, Material = collider.Material }));
        }
    }

    /// <summary>Of its lip, on a second road.</summary>
    private float HeightAboveRoad(CourseLand land)
    {
        var road = land.Line.At(EndZ);
        return land.Roads.FromEdge(road.X + U, EndZ) < 0 ? land.Height(road.X + U, road) - road.Y : 0;
    }

    /// <summary>Beside the road things stand upright, but half of a ramp would then stick in a slope.</summary>
    private void LieOn(CourseLand land, Transform ramp)
    {
        var end = ramp.Position + (Vector3.Normalize(ramp.Forward.Planar()) * Shape.Length);
        ramp.Rotation = Rotations.Look((end with { Y = land.Height(end.X, end.Z) }) - ramp.Position);
    }
}

/// <summary>What a ramp measures, and how a whirlix flies that comes at 90 km/h, as most do.</summary>
/// <param name="Top">Height of the flight above the road.</param>
/// <param name="TopAt">Metres from the lip to there.</param>
/// <param name="Bend">How sharply the flight bends down on both sides of its top.</param>
internal sealed record RampShape(string Model, float Length, float Height, float Top, float TopAt, float Bend)
{
    private static readonly RampShape[] All =
    [
        new("props/Ramp", 3.6f, 1.15f, 5.8f, 17.1f, 0.0162f),
        new("props/Ramp_Long", 6.4f, 1.9f, 6.6f, 17.1f, 0.0164f),
        new("props/Ramp_Stunt", 9, 2.9f, 8.1f, 17.7f, 0.0169f),
        new("props/Ramp_Rail", 3.6f, 1.15f, 5.8f, 17.1f, 0.0162f),
    ];

    /// <summary>From the lip to the landing on level ground.</summary>
    private float Reach => TopAt + MathF.Sqrt(Top / Bend);

    public static RampShape Of(RampKind kind) => All[(int)kind];

    /// <param name="z">Of the ramp's foot.</param>
    /// <param name="u">The same.</param>
    /// <param name="part">0 at the lip, 1 at the landing.</param>
    /// <param name="yawDegrees">By which the ramp is turned from the way of the road.</param>
    public Vector3 FlightAt(CourseLine road, float z, float u, float part, float yawDegrees = 0)
    {
        var (lip, way, away) = (road.At(z + Length), road.DirectionAt(z + (Length / 2)), Reach * part);
        way = Vector3.Transform(way, Rotations.FromEuler(0, yawDegrees, 0));
        way /= way.Z;
        var rise = Top - (Bend * (away - TopAt) * (away - TopAt));
        return new Vector3(lip.X + u + (way.X * away), lip.Y + (way.Y * away * 0.9f) + rise, z + Length + away);
    }
}
