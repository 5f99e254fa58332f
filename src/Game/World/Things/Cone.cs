using Engine.Content;
using Game.World.Courses;
using Game.World.Things;

namespace Environment.Props;

/// <summary>A traffic cone.</summary>
public sealed record Cone : CourseThing
{
    private const string Model = "props/Cone";

    protected override string IdPrefix => "cone";

    public override void Prepare(ContentStore content) => content.Load<Model>(Model);

    public override void Build(SceneObject target, CourseGround ground) =>
        target.World.Get<ContentStore>().Load<Model>(Model).AddTo(target);
}

/// <summary>Cones in a straight row; one stands alone.</summary>
public sealed record ConeLine : CourseEntry
{
    public int Count { get; init; } = 1;

    /// <summary>Metres between two cones.</summary>
    public float Step { get; init; } = 2;

    /// <summary>Where the row leads; left out, it keeps its side.</summary>
    public float? ToU { get; init; }

    public override IEnumerable<CourseThing> Things(CourseGround ground)
    {
        for (var i = 0; i < Count; i++)
        {
            var z = Z + (i * Step);
            yield return new Cone { Z = z, U = Numbers.Lerp(U, ToU ?? U, i / MathF.Max(1, Count - 1)), YawDegrees = z * 7 % 30 };
        }
    }
}
