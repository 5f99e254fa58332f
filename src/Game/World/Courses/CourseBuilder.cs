using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.Grass;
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
    private readonly Dictionary<string, SceneryModel?> models;
    private readonly Placement[] things;
    private readonly SceneryItem[] scenery;
    private readonly Tile[] tiles;

    private CourseBuilder(CourseData data, CoursePalette palette, ContentStore content)
    {
        (this.data, this.content) = (data, content);
        models = LoadModels(palette.Foliage);
        Ground = new CourseGround(data);
        Placement[] props = [.. data.Props.Select(PlaceProp)];
        Surfaces = new CourseSurfaces(data, palette, Ground, [.. Covers(props)]);
        Placement[] places = [.. new CourseScatter(data, Ground, Surfaces).Place(), .. props];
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
    public static CourseBuilder Prepare(CourseData data, CoursePalette palette, ContentStore content) => new(data, palette, content);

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

        var horizon = new SceneObject("Mountains", root.Transform);
        horizon.Add<Horizon>();
        foreach (var landmark in data.Horizon)
            AddLandmark(horizon.Transform, landmark);

        return root;
    }

    private Dictionary<string, SceneryModel?> LoadModels(Color? foliage)
    {
        var names = data.Scatter.SelectMany(rule => rule.Models).Concat(data.Props.Select(prop => prop.Model)).Distinct();
        return names.AsParallel().ToDictionary(name => name, name => SceneryModel.From(content.Load<Model>(name), foliage));
    }

    private Placement PlaceProp(CourseProp prop)
    {
        var (position, rotation) = Ground.PoseAt(prop.Z, prop.U);
        return new Placement(
            prop.Model, position + new Vector3(0, prop.Lift, 0), rotation * Rotations.FromEuler(0, prop.YawDegrees, 0), prop.Scale);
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

        return new Tile(index, MakeField(from, to), MakeObstacles(from, to), renderers, grass.Plant(from, to));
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

    private CollisionMesh? MakeObstacles(float from, float to)
    {
        var parts = scenery.Where(item => item.Model.Collision is not null && item.Matrix.M43 >= from && item.Matrix.M43 < to)
            .Select(item => (item.Model.Collision!, item.Matrix)).ToArray();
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

        return target;
    }

    private void AddThing(Transform props, Placement place)
    {
        var thing = content.Load<Model>(place.Model).Instantiate(props);
        thing.Transform.SetPose(place.Position, place.Rotation);
        thing.Transform.LocalScale = new Vector3(place.Scale);
    }

    private void AddLandmark(Transform horizon, Landmark landmark)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(landmark.AzimuthDegrees));
        var model = content.Load<Model>(landmark.Model).Instantiate(horizon);
        model.Transform.SetLocalPose(
            new Vector3(sin * landmark.Distance, landmark.Height, cos * landmark.Distance), Rotations.FromEuler(0, landmark.YawDegrees, 0));
        model.Transform.LocalScale = new Vector3(landmark.Scale);
    }

    private sealed record Tile(int Index, HeightField Field, CollisionMesh? Obstacles, List<Renderer> Renderers, GrassCell[] Grass);
}
