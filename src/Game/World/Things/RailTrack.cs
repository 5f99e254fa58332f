using Engine.Content;
using Engine.Graphics;
using Engine.Motion;
using Engine.Physics;
using Game.Levels;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>A rail as it stands there: the line that is ridden, and what is seen of it.</summary>
internal sealed record RailTrack : CourseThing
{
    private const string End = "props/Rail_End";

    /// <summary>Parts of the picture's height that a stretch fills before it gets coarser.</summary>
    private static readonly float[] LevelHeights = [0.6f, 0.3f, 0.15f, 0];

    private readonly SplineTable line = new();
    private ModelNode[] stretches = [];
    private Vector3[] posts = [];
    private RailStartAlignmentProfile alignment;

    /// <summary>In the world. The first of them lead to the rail.</summary>
    public required Vector3[] Points { get; init; }

    /// <summary>Which of the points is the rail's first.</summary>
    public required int Start { get; init; }

    /// <summary>That leads onto the rail; without one it begins with a mouth on the road.</summary>
    public required Ramp? Ramp { get; init; }

    public required CourseLand Land { get; init; }

    /// <summary>As its level has it.</summary>
    public required Rail Rail { get; init; }

    private SplinePoint[] SplinePoints => Array.ConvertAll(Points, static point => new SplinePoint(point));

    public override void Prepare(ContentStore content)
    {
        line.Build(SplinePoints);
        if (Ramp is null)
            alignment = RailStartAlignmentProfile.Analyze(Hold(content.Load<Model>(Rail.StartModel)), Rail.StartDeformYawOffsetDegrees);

        Hold(content.Load<Model>(End));
        Ramp?.Prepare(content);
        var meshes = new RailMeshes(content, line, Land, Rail.PathBendMaxSegmentLength);
        var start = line.Nearest(Points[Start]);
        (stretches, posts) = ([.. meshes.Build(start)], meshes.Posts(start));
    }

    public override void Build(SceneObject target, CourseLand land)
    {
        target.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        var rail = new SceneObject("Rail", target.Transform);
        BuildRail(rail, land);
        // Where there are no services, as in a test scene, all rails stand.
        if (target.World.Serve is not null)
            target.Add(new RailAbObjectVisibility { TargetObject = rail });
    }

    private void BuildRail(SceneObject target, CourseLand land)
    {
        target.Add(new Spline { Points = SplinePoints });
        var start = line.Nearest(Points[Start]);
        target.Add(new SpinnerSplinePath
        {
            Ramp = Ramp?.PutOn(target.Transform, land).GetInChildren<ISpeedRamp>(includeInactive: true),
            RailStart = start,
            MinSpeedKmh = Rail.MinSpeedKmh,
            AccelerationKmhPerSec = Rail.AccelerationKmhPerSec,
            Posts = posts,
        });
        foreach (var stretch in stretches)
        {
            var levels = stretch.Instantiate(target.Transform).Require<LodGroup>();
            levels.SetLevels([.. levels.Levels.Zip(LevelHeights, static (level, height) => level with { ScreenHeight = height })]);
        }

        if (Ramp is null)
            Place(target, Rail.StartModel, start + Rail.JunctionForwardOffsetMeters, alignment);

        Place(target, End, line.Length);
        foreach (var part in target.GetAllInChildren<LodGroup>(includeInactive: true))
            part.Fading = Fading.WhereItCovers;
    }

    private void Place(SceneObject target, string model, float distance, RailStartAlignmentProfile alignment = default)
    {
        var place = line.At(distance);
        var part = target.World.Get<ContentStore>().Load<Model>(model).Instantiate(target.Transform);
        var (position, rotation) = alignment.PoseAt(place.Position, Rotations.Look(place.Tangent, place.Up));
        part.Transform.SetPose(position, rotation);
        // Whoever misses the rail passes through its ends.
        foreach (var collider in part.GetAllInChildren<Collider>(includeInactive: true))
            collider.Enabled = false;
    }
}
