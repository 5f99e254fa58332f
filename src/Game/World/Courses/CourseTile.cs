using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Environment.Props;
using Game.World.Things;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.World.Courses;

/// <summary>A part of a course, from its borders to the last blade, that wakes and sleeps as one.</summary>
internal sealed record CourseTile
{
    public const float Length = 256;

    public required int Index { get; init; }

    /// <summary>What can be driven on.</summary>
    public required HeightField Field { get; init; }

    /// <summary>What stops a whirlix. Each is a collider of its own, so that each hit counts.</summary>
    public required IReadOnlyList<CollisionMesh> Obstacles { get; init; }

    public required IReadOnlyList<Renderer> Renderers { get; init; }

    public required GrassCell[] Grass { get; init; }

    /// <summary>Scenery with parts of its own, such as the blades of a mill.</summary>
    public required IReadOnlyList<Placement> Models { get; init; }

    public required IReadOnlyList<CourseThing> Things { get; init; }

    public SceneObject Instantiate(Transform terrain, ContentStore content, CourseGround course)
    {
        var ground = GroundMaterial.Of(terrain.Object.World).Material;
        var target = new SceneObject($"terrain_{Index * Length}_{(Index + 1) * Length}", terrain) { Layer = Layers.Environment };
        target.Add(new HeightFieldCollider { Field = Field, Material = ground });
        if (Grass.Length > 0)
            target.Add(new GrassSystem(Grass, content.Load<Material>("grass")));

        foreach (var renderer in Renderers)
            target.Add(renderer);

        // Who scrapes along a rock is braked no more than on the road.
        var obstacles = new SceneObject("Obstacles", target.Transform) { Layer = Layers.Obstacle };
        foreach (var mesh in Obstacles)
            obstacles.Add(new MeshCollider { Mesh = mesh, Material = ground });

        foreach (var place in Models)
        {
            var model = content.Load<Model>(place.Model).Instantiate(target.Transform);
            model.Transform.SetPose(place.Position, place.Rotation);
            model.Transform.LocalScale = new Vector3(place.Scale);
            if (model.Transform.Find(WindmillBladeIdleRotator.Blades) is { } blades)
                model.Add(new WindmillBladeIdleRotator(blades));
        }

        foreach (var thing in Things)
            thing.PutOn(target.Transform, course);

        return target;
    }
}
