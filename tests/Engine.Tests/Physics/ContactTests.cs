/*
 * Checks what contact listeners are told and what the contacts do to the bodies. ContactLog is
 * attached to an object and copies each call into an entry, which the tests compare after stepping
 * the scene. CrateBreaker instead changes the scene from inside the call. The friction and bounce
 * tests use no listener and read the result from the body's velocity, on the ground and on a box
 * alike.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class ContactTests : IDisposable
{
    private readonly PhysicsScene scene = new();

    public void Dispose() => scene.Dispose();

    [Theory, InlineData(0.05f), InlineData(0.3f), InlineData(0.5f)]
    public void A_wall_hit_at_100_kmh_shows_the_speed_before_and_after(float gap)
    {
        scene.Ground(material: PhysicsScene.Frictionless);
        // Puts the wall's front 0.4, the top's radius, beyond 20 + gap, so the two touch when the
        // top's centre is at 20 + gap.
        var wall = scene.Box(new Vector3(0, 1, 20 + gap + 0.55f), new Vector3(6, 2, 0.3f), name: "wall");
        // Ten steps before 20. The following step is 27.8 * 0.02 = 0.56 metres long, more than
        // each gap, so the hit falls early, midway or late within it.
        var top = scene.Top(new Vector3(0, 0.4f, 20 - (100 / 3.6f * 0.02f * 10)), material: PhysicsScene.Frictionless);
        var log = top.Object.Add(new ContactLog { Only = wall });
        top.Velocity = new Vector3(0, 0, 100 / 3.6f);

        scene.Step(40);

        var hit = log.Seen[0];
        Assert.Equal("began", hit.Phase);
        Assert.Equal(100, hit.Approach.Z * 3.6f, 1);
        // The velocity was read inside the call and already shows the stop, while Approach keeps
        // the speed before the hit.
        Assert.Equal(0, hit.VelocityNow.Z * 3.6f, 0);
        Assert.InRange(Vector3.Dot(hit.Normal, -Vector3.UnitZ), 0.99f, 1);
        // The impulse is mass times change of speed: 5 * 27.8, about 139, pointing away from the
        // wall.
        Assert.Equal(-5 * 100 / 3.6f, hit.Impulse.Z, 0);
        Assert.InRange(top.Position.Z, 15, 20 + gap + 0.01f);
    }

    [Fact]
    public void A_hop_ends_the_contact_with_the_ground_and_begins_a_new_one()
    {
        var ground = scene.Ground();
        var top = scene.Top(new Vector3(0, 0.4f, 0));
        var log = top.Object.Add(new ContactLog { IgnoresStays = true });
        scene.Step(20);
        // The flight lasts about 2 * 3 / 9.81 = 0.61 seconds, or 31 steps, so 60 steps include the
        // landing.
        top.Velocity = new Vector3(0, 3, 0);
        scene.Step(60);

        Assert.Equal(["began", "ended", "began"], log.Seen.Select(entry => entry.Phase));
        Assert.All(log.Seen, entry => Assert.Equal(ground, entry.Other));
        Assert.Equal(Vector3.UnitY, log.Seen[0].Normal);
    }

    [Fact]
    public void Contacts_reach_both_objects_and_those_of_their_bodies_and_nobody_else()
    {
        var ground = scene.Ground();
        var top = scene.Top(new Vector3(0, 1, 0));
        var part = scene.Object("part", new Vector3(0, -0.4f, 0), top.Object);
        // Reaches below the top's own collider, so this part is what meets the ground.
        part.Add(new SphereCollider { Radius = 0.2f });
        var sibling = scene.Object("sibling", parent: top.Object);
        var logs = new[] { top.Object, part, ground.Object, sibling }.Select(each => each.Add(new ContactLog { IgnoresStays = true })).ToArray();

        scene.Step(30);

        // The top hears of it through its body, the part through its collider and the ground as
        // the other side. The sibling belongs to the same body but has no share in the contact.
        Assert.Equal([1, 1, 1, 0], logs.Select(log => log.Seen.Count));
        Assert.Equal(Vector3.UnitY, logs[0].Seen[0].Normal);
        // The normal points towards the listener's own side, so the ground sees it reversed.
        Assert.Equal(-Vector3.UnitY, logs[2].Seen[0].Normal);
        Assert.Equal(part, logs[2].Seen[0].Other!.Object);
    }

    [Fact]
    public void Everything_may_be_destroyed_switched_and_held_within_a_contact_call()
    {
        scene.Ground();
        var top = scene.Top(new Vector3(0, 0.4f, 0), material: PhysicsScene.Frictionless);
        var breaker = top.Object.Add(new CrateBreaker());
        for (var i = 0; i < 20; i++)
            scene.Crate(new Vector3(0, 0.5f, 4 + (i * 3)));

        for (var i = 0; i < 250; i++)
        {
            // The breaker makes the body kinematic at each crate, so it is released and brought
            // back to speed before each step. Y is kept, so gravity and the ground still act.
            top.IsKinematic = false;
            top.Velocity = top.Velocity with { Z = 20 };
            scene.Step();
        }

        // 250 steps of up to 0.4 metres pass the last crate at z = 61. Exactly 20 means that none
        // was missed or reported as begun twice.
        Assert.Equal(20, breaker.Broken);
        Assert.InRange(top.Position.Y, 0.38f, 0.42f);
    }

    /// <summary>
    /// When the modes differ, one of them decides for both: Minimum beats Average, Multiply beats
    /// Minimum and Maximum beats Multiply. The third case gives 0.2 * 0.6 = 0.12.
    /// </summary>
    [Theory]
    [InlineData(0.2f, CombineMode.Average, 0.6f, CombineMode.Average, 0.4f)]
    [InlineData(0.2f, CombineMode.Minimum, 0.6f, CombineMode.Average, 0.2f)]
    [InlineData(0.2f, CombineMode.Multiply, 0.6f, CombineMode.Minimum, 0.12f)]
    [InlineData(0.2f, CombineMode.Maximum, 0.6f, CombineMode.Multiply, 0.6f)]
    public void A_sliding_top_slows_by_the_combined_friction(float own, CombineMode ownMode, float other, CombineMode otherMode, float friction)
    {
        foreach (var isGround in new[] { true, false })
        {
            var material = new PhysicsMaterial { DynamicFriction = other, FrictionCombine = otherMode };
            using var place = new PhysicsScene();
            if (isGround)
                place.Ground(material: material);
            else
                place.Box(new Vector3(0, -0.5f, 0), new Vector3(200, 1, 200)).Material = material;

            var top = place.Top(new Vector3(0, 0.4f, 0), material: new PhysicsMaterial { DynamicFriction = own, FrictionCombine = ownMode });
            place.Step(20);
            top.Velocity = new Vector3(0, 0, 20);
            place.Step(50);
            // The 50 steps are one second, so the speed lost is friction * 9.81, and dividing by
            // 9.81 gives the friction back.
            Assert.Equal(friction, (20 - top.Velocity.Z) / 9.81f, 3);

            // The game changes one shared material while the top slides.
            material.DynamicFriction = 0;
            material.FrictionCombine = CombineMode.Maximum;
            // Both sides now have the same friction, and Maximum wins over the top's mode, so the
            // result is that value in each case. The top is not touched, so the change has to
            // reach a contact that already exists.
            material.DynamicFriction = own;
            var speed = top.Velocity.Z;
            place.Step(50);
            Assert.Equal(own, (speed - top.Velocity.Z) / 9.81f, 3);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Half_of_the_speed_comes_back_from_half_bouncy_things(bool isGround)
    {
        var material = new PhysicsMaterial { Bounciness = 0.5f, BounceCombine = CombineMode.Maximum };
        if (isGround)
            scene.Ground(material: material);
        else
            scene.Box(new Vector3(0, -0.5f, 0), new Vector3(20, 1, 20)).Material = material;

        var top = scene.Top(new Vector3(0, 1, 0));
        top.Velocity = new Vector3(0, -6, 0);
        var (down, up) = (0f, 0f);
        for (var i = 0; i < 20; i++)
        {
            scene.Step();
            // Keeps the fastest fall and the fastest rise over the whole bounce, so the test need
            // not know in which step the hit falls. The small range around 0.5 allows for gravity
            // within a step.
            down = MathF.Min(down, top.Velocity.Y);
            up = MathF.Max(up, top.Velocity.Y);
        }

        Assert.InRange(up / -down, 0.47f, 0.53f);
    }

    private sealed class CrateBreaker : Component, IContactListener
    {
        public int Broken { get; private set; }

        public void ContactBegan(in Contact contact)
        {
            // The ground reports contacts as well and must not be counted or destroyed.
            if (contact.Other.Object.Name != "crate")
                return;

            Broken++;
            // Off and on again within the call takes the collider out of the very contact that is
            // being reported.
            contact.Own.Enabled = false;
            contact.Own.Enabled = true;
            contact.Own.Body!.IsKinematic = true;
            // Takes turns so that both kinds of destruction occur inside the call: the second
            // crate goes at once, the first and third are deferred.
            if (Broken % 2 == 0)
                contact.Other.Object.DestroyNow();
            else
                contact.Other.Object.Destroy();
        }
    }
}

internal sealed class ContactLog : Component, IContactListener
{
    /// <summary>
    /// Limits the log to contacts with this collider. Null lets everything in.
    /// </summary>
    public Collider? Only { get; init; }

    public bool IgnoresStays { get; init; }

    public List<Entry> Seen { get; } = [];

    public void ContactBegan(in Contact contact) => Add("began", contact);

    public void ContactStayed(in Contact contact)
    {
        if (!IgnoresStays)
            Add("stayed", contact);
    }

    public void ContactEnded(in Contact contact) => Add("ended", contact);

    private void Add(string phase, in Contact contact)
    {
        if (Only is null || contact.Other == Only)
        {
            // Reads the body's velocity during the call, which may differ from the approach
            // velocity. A collider without a body gives zero, and so does the normal of a contact
            // without points.
            Seen.Add(new Entry(
                phase, contact.Other, contact.ApproachVelocity, contact.Own.Body?.Velocity ?? default,
                contact.Points.Length > 0 ? contact.Points[0].Normal : default, ImpulseOf(contact)));
        }
    }

    /// <summary>What pushed the body, friction left out.</summary>
    private static Vector3 ImpulseOf(in Contact contact)
    {
        // Adds each point's normal times its impulse: two points with an upward normal and an
        // impulse of 2 each give (0, 4, 0).
        var sum = Vector3.Zero;
        foreach (var point in contact.Points)
            sum += point.Normal * point.Impulse;

        return sum;
    }

    public sealed record Entry(string Phase, Collider? Other, Vector3 Approach, Vector3 VelocityNow, Vector3 Normal, Vector3 Impulse);
}
