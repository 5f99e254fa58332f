using Engine.Content;
using Engine.Graphics;
using Environment.Props;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Scenery;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Game.World.Courses;

/// <summary>
/// Computes a level from its data, in this order: models, land, things on the road, what the ground is made of, scenery, plants and the ground's
/// colours. The tiles follow one by one, the first of them at once.
/// </summary>
internal sealed class CourseBuilder
{
    /// <summary>What a player sees from the launcher.</summary>
    private const int FirstTiles = 3;

    private readonly CourseData data;
    private readonly SettingsStore settings;
    private readonly ContentStore content;
    private readonly CoursePalette palette;
    private readonly EnvironmentLighting lighting;
    private readonly CourseModels models;
    private readonly IReadOnlyList<(SceneryModel Model, Landmark Landmark)> horizon;
    private readonly CourseLand land;

    private CourseBuilder(CourseData data, SettingsStore settings, ContentStore content)
    {
        (this.data, this.settings, this.content) = (data, settings, content);
        (palette, lighting) = (settings.Get<CoursePalette>(data.Palette), settings.Get<EnvironmentLighting>(data.Lighting));
        models = new CourseModels(data, content, palette.Foliage);
        horizon = models.LoadHorizon();
        land = new CourseLand(data);
    }

    /// <summary>Takes a while; run it on a worker thread. Slips in the data are a <see cref="ContentException"/> that names the field.</summary>
    public static PreparedCourse Prepare(CourseData data, SettingsStore settings, ContentStore content)
    {
        CourseChecks.Check(data, settings);
        try
        {
            var course = new CourseBuilder(data, settings, content).Build();
            course.Begin(FirstTiles);
            return course;
        }
        catch (AggregateException failures) when (failures.Flatten().InnerExceptions.OfType<ContentException>().FirstOrDefault() is { } fault)
        {
            // Models load side by side, which wraps what went wrong.
            throw new ContentException(fault.Message, fault) { Field = fault.Field };
        }
    }

    private PreparedCourse Build()
    {
        CourseThing[] things = [.. data.Entries().SelectMany(line => Prepare(line.Field, line.Entry))];
        CourseThing.GiveIds(things, data.Edition);
        var placer = new PropPlacer(land);
        Placement[] props = [.. data.Props.Select(placer.Place)];
        var surfaces = new CourseSurfaces(data, palette, land, [.. Covers(props)]) { Painting = SurfaceMap.Of(data, settings, content.Index) };
        var scatter = new CourseScatter(data, land, surfaces, canStop: model => models[model] is { Shapes.Count: > 0 });
        Placement[] places = [.. scatter.Place(), .. data.Rows.SelectMany(placer.Place), .. props];
        SceneryItem[] scenery = [.. from place in places let model = models.Of(place) where model is not null select SceneryItem.At(model, place)];

        (float Z, GrassPlot Grass)[] onThings = [.. Overgrow(scenery, props)];
        var plants = CoursePlants.Of(data, palette.Land, land.Line, settings, content);
        var painter = new GroundPainter(surfaces, palette, plants.Fields);
        var picture = new GroundPicture(land, painter, scenery.Where(static item => item.Model.IsSolid).Select(static item => item.Bounds));
        var grass = new CourseGrass(land, surfaces, picture, plants);
        grass.WarnOfBarrenFields();

        var stretches = new StretchBuilder(land, surfaces, painter, picture, palette, content, data.TerrainPixelError);
        var tiles = new CourseTileBuilder(land, stretches, new GateShadows(land, lighting), grass, scenery, [.. Parts(places, things)], onThings);
        return new PreparedCourse
        {
            Data = data,
            Settings = settings,
            Palette = palette,
            Land = land,
            Surfaces = surfaces,
            Painter = painter,
            Picture = picture,
            Lighting = lighting,
            Air = settings.Get<AirLook>(data.Air),
            Plants = plants,
            Foliage = [.. places.Where(static place => CourseModels.IsPlant(place.Model)).Select(models.Of).OfType<SceneryModel>().Distinct()],
            Horizon = horizon,
            Pickups = [.. things.OfType<Pickup>()],
            Tiles = new CourseTiles((int)MathF.Ceiling(land.EndZ / CourseTile.Length), tiles.Build),
        };
    }

    private CourseThing[] Prepare(string field, CourseEntry line)
    {
        try
        {
            CourseThing[] things = [.. line.Things(land).Take(CourseChecks.MostThings + 1)];
            if (things.Length > CourseChecks.MostThings)
                throw new ContentException($"There would be more than {CourseChecks.MostThings} things.");

            if (Array.Find(things, thing => thing.Z > land.EndZ || MathF.Abs(thing.U) > CourseLand.LandWidth) is { } lost)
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

    /// <summary>All that must be objects.</summary>
    private IEnumerable<TilePart> Parts(Placement[] places, CourseThing[] things) =>
    [
        .. from place in places where place.IsObstacle from shape in models[place.Model]?.Shapes ?? [] select TilePart.Obstacle(place, shape),
        .. places.Where(place => models[place.Model] is null).Select(place => TilePart.Scenery(place, content.Load<Model>(place.Model))),
        .. things.Where(static thing => thing is not Pickup).Select(thing => TilePart.Thing(thing, land)),
    ];

    private IEnumerable<GroundCover> Covers(Placement[] props) =>
        from pair in data.Props.Select((prop, i) => (Prop: prop, Index: i))
        where pair.Prop.Covers != WhirlixSurfaceType.Unknown
        let model = models.Get(pair.Prop.Model, $"props[{pair.Index}].covers")
        select GroundCover.Under(pair.Prop.Covers, model.Bounds, props[pair.Index].Matrix);

    /// <summary>Lets plants grow on rocks and roofs, whose colours change below them.</summary>
    private IEnumerable<(float Z, GrassPlot Grass)> Overgrow(SceneryItem[] scenery, Placement[] props)
    {
        foreach (var (i, prop) in data.Props.Index().Where(static each => each.Item.Plant is not null))
        {
            var (model, place) = (models.Get(prop.Model, $"props[{i}].plant"), props[i].Matrix);
            ref var thing = ref scenery[Array.FindIndex(scenery, item => item.Model.Finest == model.Finest && item.Matrix == place)];
            var grass = new ThingGrass(settings.Get<PlantKind>(prop.Plant!), palette.Grass, thing);
            thing = thing with { Model = model.Paint(grass.PaintTurf) };
            yield return (place.Translation.Z, grass.Plant());
        }
    }
}
