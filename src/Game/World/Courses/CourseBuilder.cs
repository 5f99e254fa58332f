using Engine.Content;
using Engine.Graphics;
using Environment;
using Environment.Collectables;
using Environment.Props;
using Game.AssetLoading;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.Land;
using Game.World.Lighting;
using Game.World.Road;
using Game.World.Scenery;
using Game.World.Things;
using Kestrun.LevelDesign;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.World.Courses;

/// <summary>
/// Makes the object tree of a level from its course. <see cref="Prepare"/> computes what is known of all of it and the first tiles;
/// the others follow when the whirlix comes closer. Only <see cref="Instantiate"/> needs the main thread.
/// </summary>
public sealed class CourseBuilder
{
    private readonly CourseData data;
    private readonly ContentStore content;
    private readonly EnvironmentLighting lighting;
    private readonly AirLook air;
    private readonly Dictionary<string, SceneryModel?> models;
    private readonly LevelSegmentBundle[] tiles;
    private readonly SceneryModel[] foliage;
    private readonly Horizon? horizon;
    private readonly Pickup[] pickups;

    private CourseBuilder(CourseData data, SettingsStore settings, ContentStore content)
    {
        var palette = Palette = settings.Get<CoursePalette>(data.Palette);
        lighting = settings.Get<EnvironmentLighting>(data.Lighting);
        air = settings.Get<AirLook>(data.Air);
        (this.data, this.content) = (data, content);
        models = LoadModels(palette.Foliage);
        CheckMills();
        CheckTrees();
        horizon = MakeHorizon();
        Land = new CourseLand(data);
        CourseThing[] things = [.. data.Entries().SelectMany(line => Prepare(line.Field, line.Entry))];
        CourseThing.GiveIds(things, data.Edition);
        pickups = [.. things.OfType<Pickup>()];
        var placer = new PropPlacer(Land);
        Placement[] props = [.. data.Props.Select(placer.Place)];
        Surfaces = new CourseSurfaces(data, palette, Land, [.. Covers(props)]) { Painting = SurfaceMap.Of(data, settings, content.Index) };
        var scatter = new CourseScatter(data, Land, Surfaces, canStop: model => models[model] is { Shapes.Count: > 0 });
        Placement[] places = [.. scatter.Place(), .. data.Rows.SelectMany(placer.Place), .. props];
        TilePart[] parts =
        [
            .. from place in places where place.IsObstacle from shape in models[place.Model]?.Shapes ?? [] select TilePart.Obstacle(place, shape),
            .. places.Where(place => models[place.Model] is null).Select(place => TilePart.Scenery(place, content.Load<Model>(place.Model))),
            .. things.Where(static thing => thing is not Pickup).Select(thing => TilePart.Thing(thing, Land)),
        ];
        SceneryItem[] scenery = [.. from place in places let model = ModelOf(place) where model is not null select SceneryItem.At(model, place)];
        foliage = [.. places.Where(static place => IsPlant(place.Model)).Select(ModelOf).OfType<SceneryModel>().Distinct()];

        (float Z, GrassCell Grass)[] onThings = [.. Overgrow(scenery, props, settings)];
        var plants = CoursePlants.Of(data, palette.Land, Land.Line, settings, content);
        var painter = new GroundPainter(Surfaces, palette, plants.Fields);
        Picture = new GroundPicture(Land, painter, scenery.Where(item => item.Model.IsSolid).Select(item => item.Bounds));
        var stretches = new StretchBuilder(Land, Surfaces, painter, Picture, palette, content, data.TerrainPixelError);
        var grass = new CourseGrass(Land, Surfaces, Picture, plants);
        grass.WarnOfBarrenFields();
        var builder = new CourseTileBuilder(Land, stretches, new GateShadows(Land, lighting), grass, scenery, parts, onThings);
        var count = (int)MathF.Ceiling(Land.EndZ / CourseTile.Length);
        tiles = [.. Enumerable.Range(0, count).Select(index => new LevelSegmentBundle(index, builder.Build))];
        Brush = new GrassBrush(plants, Land.Line, painter, Picture, settings, tiles);
        // What a player sees from the launcher.
        Begin(3).Wait();
    }

    public CourseLand Land { get; }

    public FallRules Fall => data.Fall;

    public CourseSurfaces Surfaces { get; }

    public GroundPicture Picture { get; }

    public CoursePalette Palette { get; }

    public GrassBrush Brush { get; }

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
            throw new ContentException(fault.Message, fault) { Field = fault.Field };
        }
    }

    /// <summary>Computes the first tiles, as far as that hasn't been done.</summary>
    public Task Begin(int count) => Task.WhenAll(tiles.Take(count).Select(tile => tile.Begin()));

    /// <summary>The level as objects that still sleep.</summary>
    public SceneObject Instantiate(string name, Transform parent)
    {
        var root = new SceneObject(name, parent, active: false);
        var course = root.Add(new LevelCourse(this));
        root.Add(new SettledCover(Palette.Settled));
        var terrain = new SceneObject("Terrain", root.Transform);
        terrain.Add<GrassManager>();
        terrain.Add<GrassCutParticleEmitter>();
        terrain.Add(new TreeFoliageLowMaterialApplier(foliage));
        var tilesInView = terrain.Add(new SegmentStreamController(tiles));
        new SceneObject("Collectables", root.Transform).Add(new CollectableManager(pickups, Land, data.CoinWorth));
        if (horizon is not null)
            new SceneObject("Mountains", root.Transform).Add(horizon);

        var sun = new SceneObject("Directional Light", root.Transform);
        course.Light = sun.Add(new EnvironmentLightingApplier(lighting));
        sun.Add(new LevelViewDistanceQualityBinder(course.Light.Air, lighting) { Land = tilesInView });
        new SceneObject("Air", root.Transform).Add(new LevelAir(air));
        foreach (var look in data.Looks)
            look.AddTo(root, Land);

        return root;
    }

    private Dictionary<string, SceneryModel?> LoadModels(IReadOnlyList<Color> foliage)
    {
        IEnumerable<(string Field, string Name)> models =
        [
            .. data.Scatter.SelectMany((rule, i) => rule.Models.Select((model, number) => ($"scatter[{i}].models[{number}]", model))),
            .. data.Rows.Select((row, i) => ($"rows[{i}].model", row.Model)),
            .. data.Props.Select((prop, i) => ($"props[{i}].model", prop.Model)),
        ];
        return models.DistinctBy(static model => model.Name).Select((model, i) => (model.Field, model.Name, Paint: PaintFoliage(i))).AsParallel()
            .ToDictionary(kind => kind.Name, kind => LoadModel(kind.Field, kind.Name, kind.Paint));

        Converter<ModelNode, ModelNode>? PaintFoliage(int kind) =>
            foliage.Count == 0 ? null : node => Tint.Foliage(node, foliage[kind % foliage.Count]);
    }

    private SceneryModel? LoadModel(string field, string name, Converter<ModelNode, ModelNode>? change) =>
        CourseChecks.Load(field, name, () => SceneryModel.From(content.Load<Model>(name), change));

    private void CheckMills()
    {
        const string Blades = WindmillBladeIdleRotator.Blades;
        foreach (var (i, prop) in data.Props.Index())
        {
            if (prop.Mill is not null && content.Load<Model>(prop.Model).Find(Blades) is null)
                throw CourseChecks.Fault($"props[{i}].mill", $"can't turn '{prop.Model}', which has no '{Blades}'.");
        }
    }

    private void CheckTrees()
    {
        foreach (var (i, prop) in data.Props.Index().Where(static each => each.Item.TreeFoliageForceLowMaterial))
        {
            var field = $"props[{i}].treeFoliageForceLowMaterial";
            if (!IsPlant(prop.Model))
                throw CourseChecks.Fault(field, $"can't be done with '{prop.Model}', which is no plant.");

            Scenery(models, prop.Model, field);
        }
    }

    private static bool IsPlant(string model) => model.StartsWith("plants/", StringComparison.Ordinal);

    /// <summary>Null for those with parts of their own.</summary>
    private SceneryModel? ModelOf(Placement place) => place.IsForcedLow ? models[place.Model]!.ForcedLow : models[place.Model];

    private CourseThing[] Prepare(string field, CourseEntry line)
    {
        try
        {
            CourseThing[] things = [.. line.Things(Land).Take(CourseChecks.MostThings + 1)];
            if (things.Length > CourseChecks.MostThings)
                throw new ContentException($"There would be more than {CourseChecks.MostThings} things.");

            if (Array.Find(things, thing => thing.Z > Land.EndZ || MathF.Abs(thing.U) > CourseLand.LandWidth) is { } lost)
                throw new ContentException($"It leads to z {lost.Z} and u {lost.U}, where there is no land.");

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
        var kinds = data.Horizon.Select((landmark, i) => (Field: $"horizon[{i}].model", landmark.Model))
            .DistinctBy(static kind => kind.Model).AsParallel()
            .ToDictionary(kind => kind.Model, kind => LoadModel(kind.Field, kind.Model, node => Tint.Distance(node, lighting)));
        return kinds.Count == 0
            ? null
            : new Horizon(data.Horizon.Select((landmark, i) => (Scenery(kinds, landmark.Model, $"horizon[{i}].model"), landmark)));
    }

    private IEnumerable<GroundCover> Covers(Placement[] props) =>
        from pair in data.Props.Select((prop, i) => (Prop: prop, Index: i))
        where pair.Prop.Covers != WhirlixSurfaceType.Unknown
        let model = Scenery(models, pair.Prop.Model, $"props[{pair.Index}].covers")
        select GroundCover.Under(pair.Prop.Covers, model.Bounds, props[pair.Index].Matrix);

    private IEnumerable<(float Z, GrassCell Grass)> Overgrow(SceneryItem[] scenery, Placement[] props, SettingsStore settings)
    {
        foreach (var (i, prop) in data.Props.Index().Where(static each => each.Item.Plant is not null))
        {
            var (model, place) = (Scenery(models, prop.Model, $"props[{i}].plant"), props[i].Matrix);
            ref var thing = ref scenery[Array.FindIndex(scenery, item => item.Model.Finest == model.Finest && item.Matrix == place)];
            var grass = new ThingGrass(settings.Get<PlantKind>(prop.Plant!), Palette.Grass, thing);
            thing = thing with { Model = model.Paint(grass.PaintTurf) };
            yield return (place.Translation.Z, grass.Plant());
        }
    }

    private static SceneryModel Scenery(Dictionary<string, SceneryModel?> models, string name, string field) =>
        models[name] ?? throw CourseChecks.Fault(field, $"can't be done with '{name}', which has parts of its own.");
}
