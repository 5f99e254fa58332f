using Engine.Physics;

namespace Kestrun.Whirlix.Surface;

/// <summary>
/// The one material of all ground. Terrain and roads take it when they are made; during a run the whirlix sets its
/// friction to that of the surface it is on.
/// </summary>
public sealed class GroundMaterial
{
    private GroundMaterial()
    {
    }

    public PhysicsMaterial Material { get; } = new() { DynamicFriction = 0.4f };

    public static GroundMaterial Of(GameWorld world) => world.Find<GroundMaterial>() ?? world.AddModule(new GroundMaterial());
}
