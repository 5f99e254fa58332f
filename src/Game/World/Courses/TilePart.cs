using Engine.Content;
using Engine.Physics;
using Environment.Props;
using Game.World.LandShape;
using Game.World.Scenery;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Game.World.Courses;

/// <summary>Something that stands on a tile and is made on its own.</summary>
/// <param name="Z">Along the course.</param>
/// <param name="PutOn">Makes it below the tile's object.</param>
internal readonly record struct TilePart(float Z, Func<SceneObject, SceneObject> PutOn)
{
    /// <summary>
    /// Stops a whirlix. It is a collider of its own, so that each hit counts, and convex: a long level has thousands of trunks and rocks,
    /// which triangle by triangle would hold up the step in which they come.
    /// </summary>
    public static TilePart Obstacle(Placement place, CollisionMesh shape) => new(place.Position.Z, tile =>
    {
        var obstacle = new SceneObject("Obstacle", tile.Transform) { Layer = Layers.Obstacle };
        obstacle.Transform.SetPose(place.Position, place.Rotation);
        obstacle.Transform.LocalScale = new Vector3(place.Scale);
        // Scraping along a rock brakes no more than the road does.
        obstacle.Add(new MeshCollider { Mesh = shape, IsConvex = true, Material = GroundMaterial.Of(tile.World).Material });
        return obstacle;
    });

    /// <summary>Scenery with parts of its own, such as the blades of a mill.</summary>
    public static TilePart Scenery(Placement place, Model source) => new(place.Position.Z, tile =>
    {
        var model = source.Instantiate(tile.Transform);
        model.Transform.SetPose(place.Position, place.Rotation);
        model.Transform.LocalScale = new Vector3(place.Scale);
        if (model.Transform.Find(WindmillBladeIdleRotator.Blades) is { } blades)
            model.Add(new WindmillBladeIdleRotator(blades, place.Mill));

        return model;
    });

    public static TilePart Thing(CourseThing thing, CourseLand land) => new(thing.Z, tile => thing.PutOn(tile.Transform, land));
}
