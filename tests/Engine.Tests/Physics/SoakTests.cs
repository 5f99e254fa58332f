/*
 * Throws a hundred tops, one after another, down a course built from a seeded random sequence, and
 * checks that none sinks into the ground. All throws share one scene, so crates that an earlier
 * top pushed stay where they ended. For each throw Launch makes a top, then Drive, scene.Step and
 * HeightAboveGround take turns until it stops, leaves the course or runs out of steps. BuildCourse
 * has to come first: it fills the tiles that the height check samples, and it draws from the same
 * random sequence as the launches.
 */
using System.Diagnostics;
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>A small course with hills, a road, a ramp, walls and crates, and a hundred throws in every direction.</summary>
public sealed class SoakTests(ITestOutputHelper output) : IDisposable
{
    private const int Throws = 100;

    private readonly PhysicsScene scene = new();
    /// <summary>
    /// The fixed seed repeats the same numbers in each run. Adding or moving a draw changes the
    /// course and the throws after it.
    /// </summary>
    private readonly Random random = new(7);
    private readonly List<HeightFieldCollider> tiles = [];
    private readonly PhysicsMaterial ground = new() { DynamicFriction = 0.2f, Bounciness = 0.3f };

    public void Dispose() => scene.Dispose();

    [Fact]
    public void None_of_a_hundred_throws_ends_below_the_ground()
    {
        BuildCourse();
        var lengths = new List<float>();
        // The lowest height starts at 0 and can only fall, so it stays 0 if no top sinks.
        var (steps, lowest) = (0, 0f);
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < Throws; i++)
        {
            var top = Launch(isBall: i % 5 == 0);
            // Speed counts only from step 20, so that a top still slow after its launch isn't
            // given up.
            for (var step = 0; step < 600 && IsOnCourse(top.Position) && (step < 20 || top.Velocity.Length() > 0.3f); step++, steps++)
            {
                Drive(top, step);
                scene.Step();
                lowest = MathF.Min(lowest, HeightAboveGround(top));
                // A NaN here would make IsOnCourse false and end the throw quietly, so it has to
                // fail at once.
                Assert.True(float.IsFinite(top.Position.X));
            }

            lengths.Add(top.Position.Z);
            top.Object.DestroyNow();
        }

        output.WriteLine(
            $"{steps} steps, {watch.Elapsed.TotalMilliseconds * 1000 / steps:F0} us each; lowest {lowest:F3} m; "
            + $"lengths {lengths.Min():F0} to {lengths.Max():F0} m, {lengths.Average():F0} on average");
        Assert.InRange(lowest, -0.1f, 0);
        Assert.InRange(lengths.Max(), 150, 500);
    }

    private static float Hills(float x, float z) =>
        (2 * MathF.Sin(z * MathF.Tau / 90)) + (0.8f * MathF.Sin((x * MathF.Tau / 40) + (z * 0.05f)));

    private static bool IsOnCourse(Vector3 place) => MathF.Abs(place.X) < 60 && place.Z is > -120 and < 500;

    /// <summary>Of the lowest point that the top has when it stands upright.</summary>
    private float HeightAboveGround(RigidBody top)
    {
        foreach (var tile in tiles)
        {
            // Multiplying by normal.Y turns the height above a slope into the distance from it: 1
            // m above a slope of 45 degrees is about 0.71 m away. A freed top may lie any way
            // round, so a flat 0.15 is taken off instead of the upright foot.
            if (tile.TrySample(top.Position.X, top.Position.Z, out var height, out var normal))
                return (top.Position.Y - height) * normal.Y - (top.FrozenAxes == BodyAxes.None ? 0.15f : PhysicsScene.TipFoot * normal.Y);
        }

        return 0;
    }

    private void BuildCourse()
    {
        // The tiles span z from -128 to 512, a little more than IsOnCourse allows, so a top on the
        // course has a tile below it.
        for (var i = 0; i < 5; i++)
            tiles.Add(scene.Ground(Hills, z: (i * 128) - 128, size: 128, x: -64, material: ground));

        for (var i = 0; i < 6; i++)
        {
            var start = i * 50;
            // The strip counts z from its own start, so the start is added to find the hill: z 10
            // of the third strip takes the height at 110.
            scene.Mesh(new Vector3(0, 0.05f, start), Shapes.Strip(4, 50, z => Hills(0, start + z), across: 4), ground);
        }

        scene.Mesh(new Vector3(0, Hills(0, 80) - 0.1f, 80), Shapes.Strip(3, 10, z => z * 0.4f), ground);
        for (var i = 0; i < 20; i++)
            scene.Box(new Vector3(random.Next(-60, 60), 0, random.Next(20, 400)), new Vector3(6, 8, 0.3f));

        for (var i = 0; i < 80; i++)
        {
            var (x, z) = (random.Next(-20, 20), random.Next(15, 300));
            scene.Crate(new Vector3(x, Hills(x, z) + 1, z), mass: random.Next(1, 20));
        }
    }

    private RigidBody Launch(bool isBall)
    {
        var top = scene.Top(new Vector3(0, Hills(0, 2) + 0.8f, 2), isBall, ground);
        var direction = Rotations.AngleAxis(random.Next(-35, 36), Vector3.UnitY);
        top.Accelerate(Vector3.Transform(Vector3.UnitZ, direction) * random.Next(500, 2300));
        return top;
    }

    /// <summary>Steers, turns and finally lets go, as a run does.</summary>
    private void Drive(RigidBody top, int step)
    {
        // From here the top may tip over and is no longer steered, for up to 200 more steps.
        if (step == 400)
            top.FrozenAxes = BodyAxes.None;

        if (step >= 400)
            return;

        top.Accelerate(new Vector3(MathF.Sin(step * 0.05f) * 10, step % 100 < 50 ? -10 : 0, 0));
        // Turns by 11 degrees a step; step 33 gives 363, which wraps to 3. The angular velocity is
        // cleared so that no spin from contacts adds to this.
        top.MoveRotation(Rotations.AngleAxis(step * 11 % 360, Vector3.UnitY));
        top.AngularVelocity = Vector3.Zero;
    }
}
