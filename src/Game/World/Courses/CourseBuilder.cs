using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.Grass;
using Game.World.Lighting;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.World.Courses;

/// <summary>
/// Makes the object tree of a level from its course. All computing happens in <see cref="Prepare"/>, on worker threads;
/// only <see cref="Instantiate"/> needs the main one.
/// </summary>
public sealed class CourseBuilder
{
    public const float TileLength = 256;

    /// <summary>Half of the width that can be driven on.</summary>
    private const int HalfWidth = 160;

    private readonly CourseData data;
    private readonly ContentStore content;
    private readonly EnvironmentLighting lighting;
    private readonly Dictionary<string, SceneryModel?> models;
    private readonly Placement[] things;
    private readonly SceneryItem[] scenery;
    private readonly Tile[] tiles;
    private readonly Horizon? horizon;

    private CourseBuilder(CourseData data, SettingsStore settings, ContentStore content)
    {
        var palette = settings.Get<CoursePalette>(data.Palette);
        lighting = settings.Get<EnvironmentLighting>(data.Lighting);
        (this.data, this.content) = (data, content);
        models = LoadModels(palette.Foliage);
        horizon = MakeHorizon();
        Ground = new CourseGround(data);
        var placer = new PropPlacer(Ground);
        Placement[] props = [.. data.Props.Select(placer.Place)];
        Surfaces = new CourseSurfaces(data, palette, Ground, [.. Covers(props)]);
        Placement[] places = [.. new CourseScatter(data, Ground, Surfaces).Place(), .. data.Rows.SelectMany(placer.Place), .. props];
        things = [.. places.Where(place => models[place.Model] is null)];
        scenery = [.. from place in places let model = models[place.Model] where model is not null select SceneryItem.At(model, place)];

        var painter = new GroundPainter(Surfaces, palette);
        Picture = new GroundPicture(Ground, painter, scenery.Where(item => item.Model.IsSolid).Select(item => item.Bounds));
        var grass = new CourseGrass(Ground, Surfaces, Picture);
        var stretches = new StretchBuilder(Ground, Surfaces, painter, Picture, palette, content.Load<Material>("matte"));
        tiles = [.. Enumerable.Range(0, (int)MathF.Ceiling(Ground.EndZ / TileLength)).AsParallel().AsOrdered().Select(tile => PrepareTile(tile, stretches, grass))];
    }

    public CourseGround Ground { get; }

    public CourseSurfaces Surfaces { get; }

    public GroundPicture Picture { get; }

    /// <summary>Takes a while; run it on a worker thread.</summary>
    public static CourseBuilder Prepare(CourseData data, SettingsStore settings, ContentStore content) => new(data, settings, content);

    /// <summary>The level as objects that still sleep.</summary>
    public SceneObject Instantiate(string name, Transform parent)
    {
        var root = new SceneObject(name, parent, active: false);
        root.Add(new LevelCourse(this));
        var terrain = new SceneObject("Terrain", root.Transform);
        terrain.Add<GrassManager>();
        SceneObject[] segments = [.. tiles.Select(tile => AddTile(terrain.Transform, tile))];
        root.Add(new LevelSegmentVisibilityController(segments, TileLength));

        var props = new SceneObject("Props", root.Transform);
        foreach (var thing in things)
            AddThing(props.Transform, thing);

        if (horizon is not null)
            new SceneObject("Mountains", root.Transform).Add(horizon);

        new SceneObject("Directional Light", root.Transform).Add(new EnvironmentLightingApplier(lighting));
        return root;
    }

    private Dictionary<string, SceneryModel?> LoadModels(IReadOnlyList<Color> foliage)
    {
        IEnumerable<string> names =
            [.. data.Scatter.SelectMany(rule => rule.Models), .. data.Rows.Select(row => row.Model), .. data.Props.Select(prop => prop.Model)];
        return names.Distinct().AsParallel().Select((name, i) => (name, Paint: PaintFoliage(i)))
            .ToDictionary(kind => kind.name, kind => SceneryModel.From(content.Load<Model>(kind.name), kind.Paint));

        Converter<ModelNode, ModelNode>? PaintFoliage(int kind) =>
            foliage.Count == 0 ? null : node => Tint.Foliage(node, foliage[kind % foliage.Count]);
    }

    private Horizon? MakeHorizon()
    {
        var kinds = data.Horizon.Select(landmark => landmark.Model).Distinct().AsParallel()
            .ToDictionary(name => name, name => SceneryModel.From(content.Load<Model>(name), node => Tint.Distance(node, lighting)));
        return kinds.Count == 0 ? null : new Horizon(data.Horizon.Select(landmark => (kinds[landmark.Model]!, landmark)));
    }

    private IEnumerable<GroundCover> Covers(Placement[] props) =>
        from pair in data.Props.Zip(props)
        where pair.First.Covers != WhirlixSurfaceType.Unknown
        select GroundCover.Under(pair.First.Covers, models[pair.First.Model]!.Bounds, pair.Second.Matrix);

    /// <summary>The first tile also carries the land behind the launcher.</summary>
    private Tile PrepareTile(int index, StretchBuilder builder, CourseGrass grass)
    {
        var from = index == 0 ? CourseGround.StartZ : index * TileLength;
        var to = MathF.Min((index + 1) * TileLength, Ground.EndZ);
        var renderers = new List<Renderer>();
        for (var z = from; z < to; z += StretchBuilder.Length)
        {
            var end = MathF.Min(z + StretchBuilder.Length, to);
            renderers.AddRange(builder.Build(z, end));
            var items = Array.FindAll(scenery, item => item.Matrix.M43 >= z && item.Matrix.M43 < end);
            if (items.Length > 0)
                renderers.Add(new SceneryRenderer(items));
        }

        return new Tile(index, MakeField(from, to), MakeSolid(from, to, isRamp: false), MakeSolid(from, to, isRamp: true), renderers, grass.Plant(from, to));
    }

    private HeightField MakeField(float from, float to)
    {
        const int columns = (2 * HalfWidth) + 1;
        var rows = (int)(to - from) + 1;
        var heights = new float[columns * rows];
        for (var i = 0; i < heights.Length; i++)
            heights[i] = Ground.Height((i % columns) - HalfWidth, from + (i / columns));

        return new HeightField(heights, columns, new Vector2(2 * HalfWidth, rows - 1), new Vector3(-HalfWidth, 0, from));
    }

    private CollisionMesh? MakeSolid(float from, float to, bool isRamp)
    {
        var parts = scenery.Where(item => item.Collision is not null && item.Model.IsRamp == isRamp && item.Matrix.M43 >= from && item.Matrix.M43 < to)
            .Select(item => (item.Collision!, item.Matrix)).ToArray();
        return parts.Length > 0 ? CollisionMesh.Join(parts) : null;
    }

    private SceneObject AddTile(Transform terrain, Tile tile)
    {
        var target = new SceneObject($"terrain_{tile.Index * TileLength}_{(tile.Index + 1) * TileLength}", terrain) { Layer = Layers.Environment };
        target.Add(new HeightFieldCollider { Field = tile.Field, Material = GroundMaterial.Of(terrain.Object.World).Material });
        if (tile.Grass.Length > 0)
            target.Add(new GrassSystem(tile.Grass, content.Load<Material>("grass")));

        foreach (var renderer in tile.Renderers)
            target.Add(renderer);

        if (tile.Obstacles is not null)
            new SceneObject("Obstacles", target.Transform) { Layer = Layers.Obstacle }.Add(new MeshCollider { Mesh = tile.Obstacles });

        if (tile.Ramps is not null)
        {
            var material = GroundMaterial.Of(terrain.Object.World).Material;
            new SceneObject("Ramps", target.Transform) { Layer = Layers.Ramp }.Add(new MeshCollider { Mesh = tile.Ramps, Material = material });
        }

        return target;
    }

    private void AddThing(Transform props, Placement place)
    {
        var thing = content.Load<Model>(place.Model).Instantiate(props);
        thing.Transform.SetPose(place.Position, place.Rotation);
        thing.Transform.LocalScale = new Vector3(place.Scale);
        if (place.Cloth is not { } color)
            return;

        foreach (var cloth in thing.GetAllInChildren<Renderer>(includeInactive: true).Where(part => part.Material?.Name == "Mat_Flag"))
            cloth.Overrides.Set("_BaseColor", color);
    }

    private sealed record Tile(
        int Index, HeightField Field, CollisionMesh? Obstacles, CollisionMesh? Ramps, List<Renderer> Renderers, GrassCell[] Grass);
}
