/*
 * Checks when trigger zones report that a body enters and leaves: at high speed, on teleporting,
 * when the zone is switched off and when the body falls asleep. Each test gets its zones from
 * Zone, adds a TriggerLog to the objects whose messages it wants, steps the scene and compares the
 * logged words, whose order and number both count.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class TriggerTests : IDisposable
{
    private readonly PhysicsScene scene = new();

    public void Dispose() => scene.Dispose();

    [Theory, InlineData(0.1f), InlineData(1f)]
    public void A_top_at_45_metres_per_second_enters_and_leaves_even_thin_zones(float thickness)
    {
        scene.Physics.Gravity = Vector3.Zero;
        var logs = new List<TriggerLog>();
        for (var i = 0; i < 50; i++)
        {
            Zone(new Vector3(i * 4, 0.4f, 20), new Vector3(2, 2, thickness));
            // Each start is 0.019 m further on, so the fifty tops meet their zones at different
            // points within a step. Lanes 4 m apart keep each top out of its neighbours' zones,
            // which are 2 m wide.
            var top = scene.Top(new Vector3(i * 4, 0.4f, i * 0.019f));
            top.Velocity = new Vector3(0, 0, 45);
            logs.Add(top.Object.Add(new TriggerLog()));
        }

        scene.Step(40);

        Assert.All(logs, log => Assert.Equal(["entered", "exited"], log.Seen));
    }

    [Fact]
    public void Both_sides_hear_of_entering_teleporting_away_and_a_zone_that_is_switched_off()
    {
        var zone = Zone(new Vector3(0, 0.5f, 0), new Vector3(4, 2, 4));
        scene.Ground();
        var top = scene.Top(new Vector3(0, 0.4f, 0));
        var logs = new[] { zone.Object.Add(new TriggerLog()), top.Object.Add(new TriggerLog()) };
        scene.Step(10);
        top.Position = new Vector3(30, 0.4f, 0);
        scene.Step(2);
        top.Position = new Vector3(0, 0.4f, 0);
        scene.Step(2);
        // The top is inside and doesn't move, so the last "exited" has to come from switching the
        // zone off.
        zone.Enabled = false;
        scene.Step(2);

        Assert.All(logs, log => Assert.Equal(["entered", "exited", "entered", "exited"], log.Seen));
    }

    [Fact]
    public void What_falls_asleep_in_a_zone_is_still_inside()
    {
        Zone(new Vector3(0, 0.5f, 0), new Vector3(4, 2, 4));
        scene.Ground();
        var crate = scene.Crate(new Vector3(0, 0.5f, 0));
        var log = crate.Object.Add(new TriggerLog());

        scene.Step(400);

        // Without this, a crate that stayed awake would pass the test and prove nothing about
        // sleep.
        Assert.True(crate.IsSleeping);
        Assert.Equal(["entered"], log.Seen);
    }

    private BoxCollider Zone(Vector3 position, Vector3 size)
    {
        var zone = scene.Box(position, size, name: "zone");
        zone.IsTrigger = true;
        return zone;
    }

    private sealed class TriggerLog : Component, ITriggerListener
    {
        public List<string> Seen { get; } = [];

        public void TriggerEntered(Collider own, Collider other) => Seen.Add("entered");

        public void TriggerExited(Collider own, Collider other) => Seen.Add("exited");
    }
}
