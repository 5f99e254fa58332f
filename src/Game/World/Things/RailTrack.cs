using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Engine.Physics;
using Game.World.Courses;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Environment.Props;

/// <summary>A rail as it stands there: the line that is ridden, and what is seen of it.</summary>
internal sealed record RailTrack : CourseThing
{
    private const string Mouth = "props/Rail_Start";
    private const string Ramp = "props/Ramp_Rail";
    private const string End = "props/Rail_End";

    /// <summary>Parts of the picture's height that a stretch fills before it gets coarser.</summary>
    private static readonly float[] LevelHeights = [0.5f, 0.2f, 0];

    private readonly SplineTable line = new();
    private ModelNode[] stretches = [];

    /// <summary>In the world. The first of them lead to the rail.</summary>
    public required Vector3[] Points { get; init; }

    /// <summary>Which of the points is the rail's first.</summary>
    public required int Start { get; init; }

    public required bool HasRamp { get; init; }

    public required CourseGround Ground { get; init; }

    private SplinePoint[] SplinePoints => Array.ConvertAll(Points, static point => new SplinePoint(point));

    public override void Prepare(ContentStore content)
    {
        line.Build(SplinePoints);
        content.Load<Model>(HasRamp ? Ramp : Mouth);
        content.Load<Model>(End);
        stretches = [.. new RailMeshes(content, line, Ground).Build(line.Nearest(Points[Start]))];
    }

    public override void Build(SceneObject target, CourseGround ground)
    {
        target.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        target.Add(new Spline { Points = SplinePoints });
        var start = line.Nearest(Points[Start]);
        target.Add(new SpinnerSplinePath { RampLength = HasRamp ? start : 0 });
        foreach (var stretch in stretches)
        {
            var levels = stretch.Instantiate(target.Transform).Require<LodGroup>();
            levels.SetLevels([.. levels.Levels.Zip(LevelHeights, static (level, height) => level with { ScreenHeight = height })]);
        }

        if (HasRamp)
            AddRamp(target, start);
        else
            Place(target, Mouth, start);

        Place(target, End, line.Length);
    }

    private void Place(SceneObject target, string model, float distance)
    {
        var place = line.At(distance);
        target.World.Get<ContentStore>().Load<Model>(model).Instantiate(target.Transform)
            .Transform.SetPose(place.Position, Rotations.Look(place.Tangent, place.Up));
    }

    /// <summary>Its lip lies where the rail begins. Who isn't led onto the rail drives over it, or past.</summary>
    private void AddRamp(SceneObject target, float start)
    {
        var model = target.World.Get<ContentStore>().Load<Model>(Ramp);
        var ramp = model.Instantiate(target.Transform);
        var rotation = Rotations.Look(line.At(start - 1).Tangent.Planar());
        ramp.Transform.SetPose(Points[Start] - Vector3.Transform(model.Find("LipAnchor")!.Position, rotation), rotation);
        foreach (var collider in ramp.GetAllInChildren<MeshCollider>(includeInactive: true))
        {
            collider.Object.Layer = Layers.Ramp;
            collider.Material = GroundMaterial.Of(target.World).Material;
        }
    }
}
