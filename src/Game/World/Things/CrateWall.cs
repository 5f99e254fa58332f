using Engine.Physics;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Environment.Props;

/// <summary>
/// Makes a crate solid for those who are too slow to break it. The others never touch it: they lose no speed, and don't break apart at it.
/// </summary>
/// <param name="wall">What one runs into.</param>
internal sealed class CrateWall(Collider wall, float minSpeedKmh) : Component, IPhysicsStep
{
    /// <summary>The fastest need three steps for this way.</summary>
    private const float WatchedMetres = 6;

    private WhirlixController? guest;

    /// <param name="shell">The whole crate. It takes the wall along when it breaks.</param>
    public static void AddTo(SceneObject shell, float minSpeedKmh)
    {
        var middle = new Vector3(0, Crate.Size / 2, 0);
        var solid = new SceneObject("Wall", shell.Transform) { Layer = Layers.Obstacle };
        var wall = solid.Add(new BoxCollider
        {
            Center = middle, Size = new Vector3(Crate.Size), Material = GroundMaterial.Of(shell.World).Material,
        });
        var watch = new SceneObject("Watch", shell.Transform) { Layer = Layers.Loose };
        watch.Add(new BoxCollider { IsTrigger = true, Center = middle, Size = new Vector3(2 * WatchedMetres) });
        watch.Add(new Watch(solid.Add(new CrateWall(wall, minSpeedKmh) { Enabled = false })));
    }

    public void PhysicsStep()
    {
        if (guest.OrNull() is { } whirlix && Vector3.Distance(whirlix.Transform.Position, Transform.Position) < 2 * WatchedMetres)
            wall.Enabled = !whirlix.Phase.IsMoving() || whirlix.GetPlanarSpeedKmh() < minSpeedKmh;
        else
            Enabled = false;
    }

    protected override void OnDisabled() => wall.Enabled = true;

    /// <summary>Wakes the other when somebody comes near. Until then it costs nothing.</summary>
    private sealed class Watch(CrateWall wall) : Component, ITriggerListener
    {
        public void TriggerEntered(Collider own, Collider other)
        {
            if (other.Body?.Object.Get<WhirlixController>() is { } whirlix)
                (wall.guest, wall.Enabled) = (whirlix, true);
        }
    }
}
