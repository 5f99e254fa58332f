/*
 * Drives a scripted run of a top over hills and checks that it repeats bit for bit and that its
 * steps allocate nothing. Populate builds the course, Pilot steers and queries in each step, and
 * RunHash folds the poses into one number. That number must come out the same twice in this
 * process and once in another, which is this test program started again for the explicit test. The
 * other process hands its number back through a file named by an environment variable.
 */
using System.Diagnostics;
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>A recorded run must end where it ended, on every start of the game, and steps must not leave garbage behind.</summary>
public sealed class RepeatabilityTests
{
    private const string HashFile = "PHYSICS_HASH_FILE";

    [Fact]
    public void The_same_run_ends_the_same_to_the_last_bit_in_another_world_and_another_process()
    {
        var hash = RunHash();
        Assert.Equal(hash, RunHash());

        var file = Path.GetTempFileName();
        try
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, Environment = { [HashFile] = file } };
            foreach (var argument in new[] { "-explicit", "only", "-method", $"*.{nameof(Writes_the_hash_of_a_run)}" })
                start.ArgumentList.Add(argument);

            using var process = Process.Start(start)!;
            // Reads to the end before waiting, because a child that fills the pipe while nobody
            // reads would block and not exit. Should it not run the method, the file stays empty
            // and the comparison fails.
            process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            Assert.Equal(hash.ToString("x"), File.ReadAllText(file));
        }
        finally
        {
            File.Delete(file);
        }
    }

    /// <summary>The other process of the test above.</summary>
    [Fact(Explicit = true)]
    public void Writes_the_hash_of_a_run()
    {
        // A different past, as another start of the game has it.
        PhysicsWorld.WarmUp();
        File.WriteAllText(Environment.GetEnvironmentVariable(HashFile)!, RunHash().ToString("x"));
    }

    [Fact]
    public void Ten_thousand_steps_with_contacts_queries_and_turning_colliders_allocate_nothing()
    {
        using var scene = new PhysicsScene();
        var top = Populate(scene, crates: 0);
        top.Object.Add(new ContactCounter());
        var pilot = top.Object.Add(new Pilot());
        // Six laps come first, so that whatever grows or is created on first use has done so
        // before the counting starts.
        scene.Step(1500);

        Assert.Equal(0, Garbage.Of(() => scene.Step(10_000)));
        Assert.True(pilot.Hits > 10_000);
    }

    private static ulong RunHash()
    {
        using var scene = new PhysicsScene();
        Populate(scene, crates: 60).Object.Add(new Pilot());
        var crates = scene.World.FindAll<RigidBody>();
        var starts = crates.ConvertAll(crate => crate.Position);
        var hash = 14695981039346656037UL;
        for (var i = 0; i < 800; i++)
        {
            scene.Step();
            foreach (var crate in crates)
            {
                Mix(crate.Position.X);
                Mix(crate.Position.Y);
                Mix(crate.Rotation.Z);
            }
        }

        // Keeps the hash meaningful: a scene in which hardly anything moved would repeat too
        // easily.
        Assert.True(crates.Where((crate, i) => Vector3.Distance(crate.Position, starts[i]) > 1).Count() > 10);
        return hash;

        // Xors in the raw bits and multiplies, as FNV-1a does, but by words of 32 bits. Order
        // counts, and no tolerance hides a difference in the last bit.
        void Mix(float value) => hash = (hash ^ BitConverter.SingleToUInt32Bits(value)) * 1099511628211UL;
    }

    private static RigidBody Populate(PhysicsScene scene, int crates)
    {
        scene.Ground(Hills, z: -128);
        scene.Ground(Hills, z: 128);
        scene.Mesh(new Vector3(0, 0.1f, 0), Shapes.Strip(3, 100, z => Hills(0, z)));
        // Rows of three, 4 apart from z 20 on: crate 4 stands at x 0 and z 24. The integer
        // division has to come before the multiplication.
        for (var i = 0; i < crates; i++)
            scene.Crate(new Vector3((i % 3) - 1, Hills(0, 20 + (i / 3 * 4)) + 0.8f, 20 + (i / 3 * 4)), mass: 2);

        var top = scene.Top(new Vector3(0, Hills(0, 0) + 0.6f, 0), isBall: false);
        // Pilot turns the first child of the top, so nothing else may be attached before the
        // skirt.
        var skirt = scene.Object("skirt", parent: top.Object);
        skirt.Add(new BoxCollider { Size = new Vector3(0.5f, 0.2f, 0.9f) });
        return top;
    }

    private static float Hills(float x, float z) => MathF.Sin(z * 0.05f) + (0.3f * MathF.Sin(x * 0.1f));

    /// <summary>Drives laps and does in every step what the game does.</summary>
    private sealed class Pilot : Component, IPhysicsStep
    {
        private readonly RayHit[] rays = new RayHit[8];
        private readonly SweepHit[] sweeps = new SweepHit[8];
        private int step;

        public int Hits { get; private set; }

        public void PhysicsStep()
        {
            var body = Object.Require<RigidBody>();
            var physics = World.Get<PhysicsWorld>();
            // Starts a new lap every 250 steps. The counter is already increased for the lines
            // below, so the first step steers with 1.
            if (step++ % 250 == 0)
            {
                body.Position = new Vector3(0, Hills(0, 0) + 0.6f, 0);
                body.Velocity = new Vector3(0, 0, 25);
            }

            body.Accelerate(new Vector3(MathF.Sin(step % 250 * 0.05f), 0, 5));
            var turned = Rotations.AngleAxis(step * 7 % 360, Vector3.UnitY);
            body.MoveRotation(turned);
            body.AngularVelocity = Vector3.Zero;
            // Turns the skirt back against the body, so it keeps its direction in the world while
            // its local pose changes in each step.
            Transform.Children[0].LocalRotation = Quaternion.Inverse(turned);
            Hits += physics.RayCastAll(body.Position, -Vector3.UnitY, 50, rays, ignored: body);
            Hits += physics.Sweep(body, body.Velocity, 1, sweeps);
        }
    }
}
