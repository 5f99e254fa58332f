using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix.Surface;

namespace Kestrun.LevelDesign;

/// <summary>A bridge as it stands on the course. The whirlix rolls over one even strip, not over single planks.</summary>
internal sealed record Bridge : CourseThing
{
    public required BridgeMeshes Meshes { get; init; }

    public required BridgeDeck Deck { get; init; }

    public required WhirlixSurfaceType SurfaceType { get; init; }

    public override void Build(SceneObject target, CourseLand land)
    {
        // Everything lies where it was computed.
        target.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        var material = target.World.Get<ContentStore>().Load<Material>("swept");
        target.Add(new StretchRenderer(Meshes.Levels, mustFit: true) { Material = material, HangsOver = true });
        var road = new SceneObject("RoadFlatCollider", target.Transform) { Layer = Layers.Environment };
        road.Add(new MeshCollider { Mesh = Meshes.Collision, Material = GroundMaterial.Of(target.World).Material });
        road.Add(new WhirlixSurfaceProvider { SurfaceType = SurfaceType });
        target.Add(new BeamGuide(Deck));
    }
}
