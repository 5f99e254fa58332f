/*
 * Sends a top at a wall and checks which settings let it pass, fall or be found by queries. The
 * constructor prepares the same run for each test: a frictionless ground, a wall on layer 5 and a
 * top on layer 3 moving towards it. Each test changes one thing about the pair.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class CollisionRuleTests : IDisposable
{
    private readonly PhysicsScene scene = new();
    private readonly RigidBody top;
    private readonly Collider own;
    private readonly BoxCollider wall;

    public CollisionRuleTests()
    {
        scene.Ground(material: PhysicsScene.Frictionless);
        wall = scene.Box(new Vector3(0, 1, 20), new Vector3(4, 2, 1), layer: 5, name: "wall");
        top = scene.Top(new Vector3(0, 0.4f, 0), material: PhysicsScene.Frictionless);
        top.Object.Layer = 3;
        own = top.Object.Require<Collider>();
        top.Velocity = new Vector3(0, 0, 10);
    }

    public void Dispose() => scene.Dispose();

    /// <summary>
    /// The names have to match the cases of the switch below. "nothing" has no case there and
    /// leaves the wall solid.
    /// </summary>
    public static TheoryData<string, bool> Rules => new()
    {
        { "nothing", true }, { "exclude mask", false }, { "other exclude mask", false },
        { "wall off", false }, { "wall's object off", false }, { "trigger", false },
    };

    [Theory, MemberData(nameof(Rules))]
    public void A_top_stops_at_a_wall_unless_a_rule_lets_it_through(string rule, bool stops)
    {
        switch (rule)
        {
            // A mask on either of the two colliders is enough, so each side is tried alone.
            case "exclude mask": own.ExcludeLayers = LayerMask.Of(5); break;
            case "other exclude mask": wall.ExcludeLayers = LayerMask.Of(3); break;
            case "wall off": wall.Enabled = false; break;
            case "wall's object off": wall.Object.IsActiveSelf = false; break;
            case "trigger": wall.IsTrigger = true; break;
        }

        scene.Step(200);

        // The wall's front is at 19.5, less a radius of 0.4 gives 19.1. Unhindered, 200 steps at
        // 10 metres per second reach 40.
        Assert.Equal(stops ? 19.1f : 40, top.Position.Z, 0);
    }

    [Fact]
    public void A_destroyed_wall_is_gone_at_once_although_its_object_is_taken_apart_later()
    {
        wall.Object.Destroy();

        // No step or frame runs in between, so the queries themselves must leave out the destroyed
        // wall.
        Assert.False(scene.Physics.RayCast(new Vector3(0, 1, 10), Vector3.UnitZ, 20, out _));
        Assert.Equal(0, scene.Physics.Sweep(top, Vector3.UnitZ, 30, new SweepHit[1]));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void What_no_longer_carries_a_resting_top_lets_it_fall(bool isSwitchedOff)
    {
        // Turns the wall into a platform: its upper side is at 2, so the top rests at 2.4.
        wall.Transform.Position = new Vector3(50, 1, 50);
        top.Velocity = Vector3.Zero;
        top.Position = new Vector3(50, 2.4f, 50);
        scene.Step(50);
        Assert.Equal(2.4f, top.Position.Y, 2);

        if (isSwitchedOff)
            wall.Enabled = false;
        else
            own.ExcludeLayers = LayerMask.Of(wall.Object.Layer);

        scene.Step(25);

        // 25 steps of free fall are about 1.27 metres, which leads to 1.13. The narrow range
        // demands that the resting top starts falling at once.
        Assert.InRange(top.Position.Y, 1.1f, 1.2f);
    }
}
