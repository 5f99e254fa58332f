using Engine.Content;
using Game.World.Grass;
using Game.World.Lighting;
using Game.World.Things;
using Kestrun.Whirlix.Surface;
using MirelleAPI.Scripts.Utils;
using TheOrvanel;

namespace Game.World.Courses;

/// <summary>
/// Makes the object tree of a level from its course. All computing happens in <see cref="Prepare"/>, on worker threads;
/// only <see cref="Instantiate"/> needs the main one.
/// </summary>
public sealed class CourseBuilder
{
    private readonly CourseData data;
    private readonly ContentStore content;
    private readonly EnvironmentLighting lighting;
    private readonly Dictionary<string, SceneryModel?> models;
    private readonly CourseTile[] tiles;
    private readonly Horizon? horizon;

    private CourseBuilder(CourseData data, SettingsStore settings, ContentStore content)
    {
        var palette = Palette = settings.Get<CoursePalette>(data.Palette);
        lighting = settings.Get<EnvironmentLighting>(data.Lighting);
        (this.data, this.content) = (data, content);
        models = LoadModels(palette.Foliage);
        horizon = MakeHorizon();
        Ground = new CourseGround(data);
        CourseThing[] things = [.. data.Entries().SelectMany(line => Prepare(line.Field, line.Entry))];
        var placer = new PropPlacer(Ground);
        Placement[] props = [.. data.Props.Select(placer.Place)];
        Surfaces = new CourseSurfaces(data, palette, Ground, [.. Covers(props)]);
        Placement[] places = [.. new CourseScatter(data, Ground, Surfaces).Place(), .. data.Rows.SelectMany(placer.Place), .. props];
        Placement[] parts = [.. places.Where(place => models[place.Model] is null)];
        SceneryItem[] scenery = [.. from place in places let model = models[place.Model] where model is not null select SceneryItem.At(model, place)];

        var painter = new GroundPainter(Surfaces, palette);
        Picture = new GroundPicture(Ground, painter, scenery.Where(item => item.Model.IsSolid).Select(item => item.Bounds));
        var stretches = new StretchBuilder(Ground, Surfaces, painter, Picture, palette, content);
        var builder = new CourseTileBuilder(Ground, stretches, new CourseGrass(Ground, Surfaces, Picture), scenery, parts, things);
        var count = (int)MathF.Ceiling(Ground.EndZ / CourseTile.Length);
        tiles = [.. Enumerable.Range(0, count).AsParallel().AsOrdered().Select(builder.Build)];
    }

    public CourseGround Ground { get; }

    public CourseSurfaces Surfaces { get; }

    public GroundPicture Picture { get; }

    public CoursePalette Palette { get; }

    /// <summary>Takes a while; run it on a worker thread. Slips in the data are a <see cref="ContentException"/> that names the field.</summary>
    public static CourseBuilder Prepare(CourseData data, SettingsStore settings, ContentStore content)
    {
        CourseChecks.Check(data, settings);
        try
        {
            return new CourseBuilder(data, settings, content);
        }
        catch (AggregateException failures) when (failures.Flatten().InnerExceptions.OfType<ContentException>().FirstOrDefault() is { } fault)
        {
            // Models load side by side, which wraps what went wrong.
            throw new ContentException(fault.Message, fault);
        }
    }

    /// <summary>The level as objects that still sleep.</summary>
    public SceneObject Instantiate(string name, Transform parent)
    {
        var root = new SceneObject(name, parent, active: false);
        root.Add(new LevelCourse(this));
        var terrain = new SceneObject("Terrain", root.Transform);
        terrain.Add<GrassManager>();
        SceneObject[] segments = [.. tiles.Select(tile => tile.Instantiate(terrain.Transform, content, Ground))];
        root.Add(new LevelSegmentVisibilityController(segments, CourseTile.Length));

        if (horizon is not null)
            new SceneObject("Mountains", root.Transform).Add(horizon);

        new SceneObject("Directional Light", root.Transform).Add(new EnvironmentLightingApplier(lighting));
        return root;
    }

    private Dictionary<string, SceneryModel?> LoadModels(IReadOnlyList<Color> foliage)
    {
        IEnumerable<string> names =
            [.. data.Scatter.SelectMany(rule => rule.Models), .. data.Rows.Select(row => row.Model), .. data.Props.Select(prop => prop.Model)];
        return names.Distinct().Select((name, i) => (name, Paint: PaintFoliage(i))).AsParallel()
            .ToDictionary(kind => kind.name, kind => SceneryModel.From(content.Load<Model>(kind.name), kind.Paint));

        Converter<ModelNode, ModelNode>? PaintFoliage(int kind) =>
            foliage.Count == 0 ? null : node => Tint.Foliage(node, foliage[kind % foliage.Count]);
    }

    private CourseThing[] Prepare(string field, CourseEntry line)
    {
        try
        {
            CourseThing[] things = [.. line.Things(Ground)];
            foreach (var thing in things)
                thing.Prepare(content);

            return things;
        }
        catch (ContentException fault)
        {
            throw CourseChecks.Fault(field, $"can't be made: {fault.Message}");
        }
    }

    private Horizon? MakeHorizon()
    {
        var kinds = data.Horizon.Select(landmark => landmark.Model).Distinct().AsParallel()
            .ToDictionary(name => name, name => SceneryModel.From(content.Load<Model>(name), node => Tint.Distance(node, lighting)));
        return kinds.Count == 0 ? null : new Horizon(data.Horizon.Select((landmark, i) => (Scenery(kinds, landmark.Model, $"horizon[{i}].model"), landmark)));
    }

    private IEnumerable<GroundCover> Covers(Placement[] props) =>
        from pair in data.Props.Select((prop, i) => (Prop: prop, Index: i))
        where pair.Prop.Covers != WhirlixSurfaceType.Unknown
        let model = Scenery(models, pair.Prop.Model, $"props[{pair.Index}].covers")
        select GroundCover.Under(pair.Prop.Covers, model.Bounds, props[pair.Index].Matrix);

    private static SceneryModel Scenery(Dictionary<string, SceneryModel?> models, string name, string field) =>
        models[name] ?? throw CourseChecks.Fault(field, $"can't be done with '{name}', which has parts of its own.");
}
