using Engine.Content;
using Engine.Physics;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A traffic cone, light enough for everybody to knock over.</summary>
public sealed record Cone : CourseThing
{
    private const string Model = "props/Cone";

    /// <summary>Under which it stays gone. Without one it is a number, and a new cone before it changes that.</summary>
    public string ConeId { get; init; } = "";

    /// <summary>Metres from where it stood, after which it counts as knocked over; left out, as for all cones.</summary>
    [From(0)]
    public float? PositionThreshold { get; init; }

    /// <summary>The same for its tilt. With both 0 it is never taken away.</summary>
    [From(0, to: 180)]
    public float? RotationThresholdDeg { get; init; }

    /// <summary>Again in the next run, in place of staying away.</summary>
    public bool StandsAgain { get; init; }

    protected override string IdPrefix => "cone";

    protected override string OwnId => ConeId;

    public override void Prepare(ContentStore content) => Hold(content.Load<Model>(Model)).Find("Collider")!.Collision!.PrepareHull();

    public override void Build(SceneObject target, CourseLand land)
    {
        target.Layer = Layers.Loose;
        target.World.Get<ContentStore>().Load<Model>(Model).AddTo(target);
        var hull = target.GetInChildren<MeshCollider>(includeInactive: true)!;
        // The whirlix pushes it, and feels nothing.
        (hull.IsConvex, hull.Enabled, hull.ExcludeLayers) = (true, false, LayerMask.Of(Layers.Default));
        // Wider than the cone, as the blades of a whirlix are wider than what it collides with.
        target.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0, 0.36f, 0), Size = new Vector3(0.75f, 0.72f, 0.75f) });
        target.Add(new WhirlixTrafficCone(hull, this));
    }
}

/// <summary>Cones in a straight row; one stands alone.</summary>
public sealed record ConeLine : CourseEntry
{
    [From(1, to: CourseChecks.MostThings)]
    public int Count { get; init; } = 1;

    /// <summary>Metres between two cones.</summary>
    [From(0.1)]
    public float Step { get; init; } = 2;

    /// <summary>Where the row leads; left out, it keeps its side.</summary>
    [OnLand]
    public float? ToU { get; init; }

    /// <summary>Begins the <see cref="Cone.ConeId"/> of each, as in "gate.1".</summary>
    public string ConeId { get; init; } = "";

    /// <inheritdoc cref="Cone.PositionThreshold"/>
    [From(0)]
    public float? PositionThreshold { get; init; }

    /// <inheritdoc cref="Cone.RotationThresholdDeg"/>
    [From(0, to: 180)]
    public float? RotationThresholdDeg { get; init; }

    public override IEnumerable<CourseThing> Things(CourseLand land)
    {
        for (var i = 0; i < Count; i++)
        {
            var z = Z + (i * Step);
            yield return new Cone
            {
                Z = z,
                U = Numbers.Lerp(U, ToU ?? U, i / MathF.Max(1, Count - 1)),
                YawDegrees = z * 7 % 30,
                ConeId = CourseThing.OneOf(ConeId, i + 1),
                PositionThreshold = PositionThreshold,
                RotationThresholdDeg = RotationThresholdDeg,
            };
        }
    }
}
