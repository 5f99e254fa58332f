using Engine.Content;
using Engine.Graphics;
using Game.World;
using Game.World.Ground;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

/// <summary>What fills a lake: the surface that is seen, and what happens to a whirlix in it.</summary>
internal sealed record Water : CourseThing
{
    public required Lake Lake { get; init; }

    public required WaterSurface Surface { get; init; }

    public override void Build(SceneObject target, CourseLand land)
    {
        // The surface lies where it was computed.
        target.Transform.SetPose(Vector3.Zero, Quaternion.Identity);
        target.Layer = Layers.Water;
        var palette = target.GetInParents<LevelCourse>()?.Palette ?? new CoursePalette();
        var surface = target.Add(Surface.Renderer(target.World.Get<ContentStore>().Load<Material>(palette.Water)));
        var drops = target.Add(WaterSplash.Drops());
        target.Add(new WhirlixFailZone(land, Lake, target.Add(new WaterSplash(surface, drops))));
    }
}
