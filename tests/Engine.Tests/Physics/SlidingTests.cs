/*
 * Sends fast tops over hills, joints, ledges and ramps and against walls, and checks that they
 * don't hop, sink, lose speed or pass through. The first three tests share Slide, which runs one
 * top and records the extremes of its gap to a ground function; that function has to describe the
 * ground colliders of the scene. The others place their own tops and check positions or
 * velocities. Several tests repeat a collision from slightly shifted starts, so that it falls at
 * different moments within a step.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>What players feel most: a fast top slides over ground, roads and ramps without a hop that isn't in the course.</summary>
public sealed class SlidingTests
{
    public static TheoryData<float, bool> Tops => new()
    {
        { 30, true }, { 30, false }, { 60, true }, { 60, false }, { 90, true }, { 90, false },
    };

    [Theory, MemberData(nameof(Tops))]
    public void A_fast_top_stays_on_gentle_hills_over_five_tiles(float speed, bool isBall)
    {
        using var scene = new PhysicsScene();
        // The tiles reach from 0 to 1280, and the run covers 1200 from z 5 on at each speed: at 30
        // that takes 40 seconds or 2000 steps.
        for (var i = 0; i < 5; i++)
            scene.Ground(Hills, z: i * 256);

        var run = Slide(scene, Hills, speed, isBall, steps: (int)(1200 / speed / Clock.FixedDelta));

        Assert.InRange(run.HighestHop, -0.02f, 0.003f);
        Assert.InRange(run.Deepest, -0.02f, 0.003f);
        Assert.Equal(0, run.StepsWithoutContact);
    }

    [Theory, MemberData(nameof(Tops))]
    public void Joints_between_road_meshes_and_to_the_ground_below_dont_throw_a_fast_top(float speed, bool isBall)
    {
        using var scene = new PhysicsScene();
        scene.Ground(z: 0, size: 400);
        // The roads lie 0.005 above the ground from z 30 to 330, and the run goes on to about 365.
        // The top so climbs on, crosses five joints and drops off again. Gaps are measured to the
        // ground, so the limit for hops includes the 0.005.
        for (var i = 0; i < 6; i++)
            scene.Mesh(new Vector3(0.3f, 0.005f, 30 + (i * 50)), Shapes.Strip(8, 50, _ => 0, across: 4));

        var run = Slide(scene, static (_, _) => 0, speed, isBall, steps: (int)(360 / speed / Clock.FixedDelta));

        Assert.InRange(run.HighestHop, 0, 0.0075f);
        Assert.InRange(run.Deepest, -0.015f, 0.003f);
        Assert.Equal(0, run.StepsWithoutContact);
        Assert.Equal(speed, run.EndSpeed, 0.1f);
    }

    [Theory]
    [InlineData(0.01f, true), InlineData(0.01f, false), InlineData(0.05f, true), InlineData(0.05f, false)]
    public void A_low_ledge_is_no_ramp(float ledge, bool isBall)
    {
        // At a speed of 30 a step covers 0.6. Twenty shifts of 0.03 spread the ledge over that
        // way, so it is met at different points within a step.
        for (var i = 0; i < 20; i++)
        {
            using var scene = new PhysicsScene();
            scene.Ground(z: 0);
            scene.Mesh(new Vector3(0.3f, ledge, 30 + (i * 0.03f)), Shapes.Strip(4, 12, _ => 0));

            var run = Slide(scene, static (_, _) => 0, 30, isBall, steps: 100);

            Assert.InRange(run.HighestHop, 0, ledge + 0.003f);
            Assert.Equal(30, run.EndSpeed, 0.5f);
        }
    }

    [Theory]
    [InlineData(8, 15, true), InlineData(15, 30, false), InlineData(15, 45, true), InlineData(25, 15, false), InlineData(25, 45, false)]
    public void A_ramp_turns_speed_into_height_and_nothing_else(float degrees, float speed, bool isBall)
    {
        using var scene = new PhysicsScene();
        scene.Ground(z: 0, material: PhysicsScene.Frictionless);
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(degrees));
        // Begins 0.02 below the ground, so that the ramp rises out of it without an edge.
        scene.Mesh(new Vector3(0, -0.02f, 40), Shapes.Strip(4, 12, z => z * sine / cosine), PhysicsScene.Frictionless);
        var foot = isBall ? PhysicsScene.BallFoot : PhysicsScene.TipFoot;
        var top = scene.Top(new Vector3(0.3f, foot, 20), isBall, PhysicsScene.Frictionless);
        top.Velocity = new Vector3(0, 0, speed);
        var away = 0f;
        while (top.Position.Z < 51)
        {
            scene.Step();
            // The vector is the normal of the ramp, so this is the speed with which the top leaves
            // it. Measuring starts at 43, when the foot at 40 is well behind.
            if (top.Position.Z is > 43 and < 51)
                away = MathF.Max(away, Vector3.Dot(top.Velocity, new Vector3(0, cosine, -sine)));
        }

        // Only the part of the speed along the ramp survives its foot, and height costs the rest.
        var atLip = MathF.Sqrt((speed * speed * cosine * cosine) - (2 * 9.81f * 11 * sine / cosine));
        // Measured at z 51, which is 11 past the foot. At 8 degrees and a speed of 15, the foot
        // leaves 14.85, and climbing 1.55 brings that down to about 13.8.
        Assert.Equal(atLip, top.Velocity.Length(), 0.5f);
        Assert.Equal(degrees, float.RadiansToDegrees(MathF.Atan2(top.Velocity.Y, top.Velocity.Z)), 1f);
        Assert.InRange(away, -1, 0.05f);
    }

    [Theory, InlineData(28), InlineData(45), InlineData(90)]
    public void Thin_walls_stop_a_fast_top_from_wherever_it_comes(float speed)
    {
        using var scene = new PhysicsScene();
        scene.Physics.Gravity = Vector3.Zero;
        var tops = new List<RigidBody>();
        var wall = new CollisionMesh([new(-3, -2, 0), new(3, -2, 0), new(3, 2, 0), new(-3, 2, 0)], [0, 2, 1, 0, 3, 2]);
        // Two mesh walls and two box walls take turns, with ball and mesh tops alternating, so
        // four neighbours cover each pairing. The starts spread over nearly 1.8, the way of one
        // step at 90.
        for (var i = 0; i < 40; i++)
        {
            if (i % 4 < 2)
                scene.Mesh(new Vector3(i * 6, 0, 10), wall, PhysicsScene.Frictionless);
            else
                scene.Box(new Vector3(i * 6, 0, 10), new Vector3(5.9f, 4, 0.05f)).Material = PhysicsScene.Frictionless;

            tops.Add(scene.Top(new Vector3(i * 6, 0, i * 0.045f), isBall: i % 2 == 0, PhysicsScene.Frictionless));
            tops[i].Velocity = new Vector3(0, 0, speed);
        }

        scene.Step(40);

        // A ball of radius 0.4 stops at about 9.6 before the mesh at 10, and a little earlier
        // before the box.
        Assert.All(tops, top => Assert.InRange(top.Position.Z, 9, 9.7f));
    }

    [Theory, InlineData(30), InlineData(90)]
    public void No_fall_is_fast_enough_to_get_through_the_ground(float speed)
    {
        using var scene = new PhysicsScene();
        scene.Ground(static (x, z) => z > 60 ? z - 60 : z > 40 ? 2 : 0, material: PhysicsScene.Frictionless);
        var tops = new List<RigidBody>();
        // The three rows start at z 20, 41 and 62, over the flat part, the plateau and the slope.
        // Heights shifted by 0.04 vary the moment of impact within a step.
        for (var i = 0; i < 60; i++)
        {
            tops.Add(scene.Top(new Vector3((i % 20 * 4) - 40, 6 + (i * 0.04f), (i / 20 * 21) + 20), i % 2 == 0, PhysicsScene.Frictionless));
            tops[i].Velocity = new Vector3(0, -speed, 20);
        }

        for (var i = 0; i < 60; i++)
        {
            scene.Step();
            // Checked after each step, so a dip that is pushed out again later counts too. The
            // lowest ground is at 0, which leaves the tip 0.05 of play.
            Assert.All(tops, top => Assert.InRange(top.Position.Y, 0.3f, 60));
        }
    }

    [Fact]
    public void No_touch_slips_through_between_near_and_next()
    {
        // What is nearer than the contact offset counts as touching, what is farther as coming. Rounding must leave no gap.
        using var scene = new PhysicsScene();
        scene.Ground(static (x, z) => (0.13f * x) + (0.17f * z));
        var up = Vector3.Normalize(new Vector3(-0.13f, 1, -0.17f));
        var tops = new List<RigidBody>();
        for (var i = 0; i < 400; i++)
        {
            var place = new Vector3((i % 20 * 2) - 20, 0, (i / 20 * 2) - 20);
            place.Y = (0.13f * place.X) + (0.17f * place.Z);
            // The tips start between 0.02998 and 0.03002 above the slope, on both sides of the
            // offset of 0.03. At 4.5 a step covers 0.09, so a missed touch would end about 0.06
            // deep, far beyond the 0.01 allowed.
            var tip = place + (up * (0.03f + ((i - 200) * 1e-7f)));
            tops.Add(scene.Top(tip + new Vector3(0, PhysicsScene.TipFoot, 0), isBall: false));
            tops[i].Velocity = up * -4.5f;
        }

        scene.Step();

        Assert.All(tops, top => Assert.InRange(Vector3.Dot(top.Position - new Vector3(0, PhysicsScene.TipFoot, 0), up), -0.01f, 0.03f));
    }

    /// <summary>
    /// Gentle enough to stay on: at 90 the crests of the long wave need a downward acceleration of
    /// about 7.3, less than the 9.81 of gravity.
    /// </summary>
    private static float Hills(float x, float z) =>
        (4 * MathF.Sin(z * MathF.Tau / 420)) + (0.5f * MathF.Sin(x * MathF.Tau / 90));

    private static SlideResult Slide(PhysicsScene scene, Func<float, float, float> ground, float speed, bool isBall, int steps)
    {
        var foot = isBall ? PhysicsScene.BallFoot : PhysicsScene.TipFoot;
        var start = new Vector3(0, ground(0, 5) + foot + 0.002f, 5);
        var top = scene.Top(start, isBall, PhysicsScene.Frictionless);
        var contacts = top.Object.Add(new ContactCounter());
        // Starts along the slope, taken over one metre around z 5, so that the run doesn't begin
        // with an impact.
        top.Velocity = Vector3.Normalize(new Vector3(0, ground(0, 5.5f) - ground(0, 4.5f), 1)) * speed;

        var result = new SlideResult(float.MinValue, float.MaxValue, 0, speed);
        for (var i = 0; i < steps; i++)
        {
            // The counter only sets this flag, so without clearing it a single touch would count
            // for all later steps.
            contacts.Touched = false;
            scene.Step();
            var place = top.Position;
            var slope = (ground(place.X, place.Z + 0.5f) - ground(place.X, place.Z - 0.5f));
            var upright = 1 / MathF.Sqrt(1 + (slope * slope));
            // A ball touches where the slope's normal meets it, so its centre's distance is tilted
            // first and the radius taken off after. The tip stays straight below the middle, as
            // the top can't tilt, so its foot comes off first. On a slope of 0.06 a resting ball
            // has its centre 0.4007 above the ground, and the wrong order would report that as a
            // hop.
            var gap = isBall
                ? ((place.Y - ground(place.X, place.Z)) * upright) - foot
                : (place.Y - foot - ground(place.X, place.Z)) * upright;
            result = new SlideResult(
                MathF.Max(result.HighestHop, gap), MathF.Min(result.Deepest, gap), result.StepsWithoutContact + (contacts.Touched ? 0 : 1),
                top.Velocity.Length());
        }

        return result;
    }

    private readonly record struct SlideResult(float HighestHop, float Deepest, int StepsWithoutContact, float EndSpeed);
}

/// <summary>
/// Belongs on the object whose contacts matter. Begins counts each new contact, while Touched stays
/// true until the caller clears it.
/// </summary>
internal sealed class ContactCounter : Component, IContactListener
{
    public bool Touched { get; set; }

    public int Begins { get; private set; }

    public void ContactBegan(in Contact contact)
    {
        Begins++;
        Touched = true;
    }

    public void ContactStayed(in Contact contact) => Touched = true;
}
