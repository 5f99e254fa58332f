using Engine.Content;
using Environment;
using Environment.Collectables;
using Environment.Props;
using Game.World.Grass;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Lighting;
using Game.World.Road;
using Game.World.Scenery;
using Game.World.Things;
using Kestrun.LevelDesign;
using TheOrvanel;

namespace Game.World.Courses;

/// <summary>
/// A level as <see cref="CourseBuilder"/> has computed it. Nothing that happens in a run changes it, so it can stand as often as one likes:
/// <see cref="Instantiate"/> makes all objects anew.
/// </summary>
internal sealed class PreparedCourse
{
    /// <summary>The colours of the land.</summary>
    public required CoursePalette Palette { get; init; }

    /// <summary>Heights, and where the road runs.</summary>
    public required CourseLand Land { get; init; }

    /// <summary>What lies on the ground: asphalt, grass, sand, …</summary>
    public required CourseSurfaces Surfaces { get; init; }

    public required GroundPicture Picture { get; init; }

    public required EnvironmentLighting Lighting { get; init; }

    public required AirLook Air { get; init; }

    public FallRules Fall => Data.Fall;

    public required CourseData Data { get; init; }

    /// <summary>From which it was made.</summary>
    public required SettingsStore Settings { get; init; }

    public required GroundPainter Painter { get; init; }

    public required CoursePlants Plants { get; init; }

    public required IReadOnlyList<SceneryModel> Foliage { get; init; }

    public required IReadOnlyList<(SceneryModel Model, Landmark Landmark)> Horizon { get; init; }

    public required Pickup[] Pickups { get; init; }

    public required CourseTiles Tiles { get; init; }

    /// <summary>Whether somebody has painted plants on it with a <see cref="GrassBrush"/>: the only thing that changes a course.</summary>
    public bool IsPainted { get; set; }

    /// <summary>Computes the first tiles, as far as that hasn't been done.</summary>
    public Task Begin(int count) => Task.WhenAll(Enumerable.Range(0, Math.Min(count, Tiles.Count)).Select(Tiles.Begin));

    /// <summary>The level as objects that still sleep.</summary>
    public SceneObject Instantiate(string name, Transform parent)
    {
        var segments = new SegmentStreamController(Tiles);
        var root = new SceneObject(name, parent, active: false);
        var course = root.Add(new LevelCourse(this, new GrassBrush(this, segments.Bundles)));
        root.Add(new SettledCover(Palette.Settled));
        var terrain = new SceneObject("Terrain", root.Transform);
        terrain.Add<GrassManager>();
        terrain.Add<GrassCutParticleEmitter>();
        terrain.Add(new TreeFoliageLowMaterialApplier(Foliage));
        terrain.Add(segments);
        new SceneObject("Collectables", root.Transform).Add(new CollectableManager(Pickups, Land, Data.CoinWorth));
        if (Horizon.Count > 0)
            new SceneObject("Mountains", root.Transform).Add(new Horizon(Horizon));

        var sun = new SceneObject("Directional Light", root.Transform);
        course.Light = sun.Add(new EnvironmentLightingApplier(Lighting));
        sun.Add(new LevelViewDistanceQualityBinder(course.Light.Air, Lighting) { Land = segments });
        new SceneObject("Air", root.Transform).Add(new LevelAir(Air));
        foreach (var look in Data.Looks)
            look.AddTo(root, Land);

        return root;
    }
}
