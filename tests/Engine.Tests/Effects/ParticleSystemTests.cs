/*
 * Runs a ParticleSystem in a GameWorld without drawing and checks how many particles live and
 * which space they fill. The constructor puts a quiet system on an inactive object; a test first
 * sets what it needs, then activates the object, then lets frames pass or emits by hand. The test
 * framework makes a new instance for each test, so changes to the shared fields don't carry over,
 * and Dispose ends the world. Expected counts follow from rate, time and lifetime.
 */
using Engine.Effects;
using Engine.Graphics;

namespace Engine.Tests.Effects;

public sealed class ParticleSystemTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly SceneObject source;
    /// <summary>
    /// Nothing is emitted unless a test asks for it, and a lifetime of 100 s outlasts the tests, so
    /// Count equals what was emitted unless a test shortens it.
    /// </summary>
    private readonly ParticleSystem system = new() { RateOverTime = 0, Speed = 0, Lifetime = 100, Duration = 1 };

    public ParticleSystemTests()
    {
        // Inactive, so that a test can set rates and bursts before the system begins to play.
        source = new SceneObject("source", world.Scenes.Create("Test"), active: false);
        source.Add(system);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Rates_over_time_and_distance_add_up_at_any_frame_rate()
    {
        (system.RateOverTime, system.RateOverDistance) = (30, 2);
        source.IsActiveSelf = true;

        for (var i = 1; i <= 200; i++)
        {
            source.Transform.Position = new Vector3(0, 0, i * 0.05f);
            world.Frame(0.01);
        }

        // 200 frames of 0.01 s make 2 s at 30 per second, which is 60, and 200 steps of 0.05 make
        // 10 units at 2 each, which is 20. One of the 80 may be lost to rounding.
        Assert.InRange(system.Count, 79, 80);
        // Particles stay where they were made while the source moves on, so the bounds reach to
        // its last place.
        Assert.Equal(10, system.Bounds.Max.Z, 0.5f);
    }

    [Fact]
    public void A_single_round_bursts_once_ends_and_is_over_with_its_last_particle()
    {
        (system.IsLooping, system.Lifetime) = (false, 0.6f);
        system.Bursts = [new ParticleBurst(0, 5), new ParticleBurst(0.8f, 7)];
        source.IsActiveSelf = true;

        // The counts are taken at 0.25, 0.5, 0.75, 1, 1.25 and 1.5 s. The first burst dies at 0.6
        // s; the second comes at 0.8 s and dies at 1.4 s, after the round of 1 s has ended.
        Assert.Equal([5, 5, 0, 7, 7, 0], CountEveryQuarterSecond(6));
        Assert.False(system.IsPlaying);
    }

    [Fact]
    public void A_cheap_picture_has_fewer_particles_but_no_burst_goes_missing()
    {
        RenderScene.Of(world).Pipeline.Particles = 0.2f;
        (system.RateOverTime, system.Bursts) = (100, [new ParticleBurst(0, 1)]);
        source.IsActiveSelf = true;

        world.Frame(0.1);

        // 100 per second for 0.1 s is 10, of which a fifth is 2. The burst of 1 isn't scaled down,
        // or it would round away to nothing.
        Assert.Equal(1 + 2, system.Count);
    }

    [Fact]
    public void Stopping_lets_particles_finish_and_clearing_removes_those_of_children_too()
    {
        var child = new SceneObject("child", source.Transform).Add(new ParticleSystem { RateOverTime = 100 });
        system.RateOverTime = 100;
        source.IsActiveSelf = true;
        world.Frame(0.1);

        system.Stop();
        world.Frame(0.1);
        // Both made 100 per second for 0.1 s. Had Stop not reached the child, it would have 20 by
        // now.
        Assert.Equal((10, 10), (system.Count, child.Count));

        system.Stop(clear: true);
        Assert.Equal((0, 0, false), (system.Count, child.Count, child.IsPlaying));
    }

    [Fact]
    public void One_particle_can_be_made_anywhere_and_the_limit_holds()
    {
        (system.MaxParticles, system.PlaysOnActivation) = (2, false);
        source.IsActiveSelf = true;

        system.EmitAt(new Vector3(5, 6, 7));
        // The bounds of a single particle are centred on it, which gives its place away. It was
        // made although the system doesn't play on activation.
        Assert.Equal(new Vector3(5, 6, 7), system.Bounds.Center);

        system.Emit(10);
        // One particle is alive already, so only one of the ten still fits.
        Assert.Equal(2, system.Count);
    }

    [Fact]
    public void Particles_begin_within_their_shape_wherever_it_looks()
    {
        // A quarter turn about Y lays the depth of the box along X, so its size of 2, 4, 8 is seen
        // as 8, 4, 2 in the world.
        source.Transform.SetPose(new Vector3(10, 0, 0), Rotations.FromEuler(0, 90, 0));
        source.IsActiveSelf = true;

        system.Shape = new ParticleBox(new Vector3(2, 4, 8));
        system.Emit(500);
        Assert.Equal(0, Vector3.Distance(new Vector3(8, 4, 2), system.Bounds.Size), 0.5f);

        // Without this the particles of the box would still count towards the bounds of the
        // sphere.
        system.Clear();
        system.Shape = new ParticleSphere(3);
        system.Emit(500);
        // A radius of 3 is 6 across on each axis. The particles fall by chance and may not touch
        // the rim, hence the tolerance.
        Assert.Equal(0, Vector3.Distance(new Vector3(6), system.Bounds.Size), 1f);
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 0, 0), system.Bounds.Center), 0.5f);
    }

    [Fact]
    public void Chance_repeats_in_every_run_and_differs_between_systems()
    {
        var (first, second) = Fly();
        var (again, _) = Fly();

        Assert.Equal(first, again);
        Assert.NotEqual(first, second);

        static (Bounds First, Bounds Second) Fly()
        {
            using var run = new GameWorld();
            var places = run.Scenes.Create("Test");
            // Both systems have equal settings, so a difference between their bounds can come from
            // chance alone. They are added in the same order in each run.
            ParticleSystem[] systems = [Add(), Add()];
            run.Frame(0.5);
            return (systems[0].Bounds, systems[1].Bounds);

            ParticleSystem Add() => new SceneObject("source", places).Add(new ParticleSystem { Shape = new ParticleSphere(1) });
        }
    }

    [Fact]
    public void Gravity_pulls_down_and_a_paused_game_holds_everything()
    {
        system.Gravity = 10;
        source.IsActiveSelf = true;
        system.Emit(1);
        for (var i = 0; i < 100; i++)
            world.Frame(0.01);

        var fallen = system.Bounds.Center.Y;
        // Half of 10 times 1 s squared is 5. The tolerance covers the error of adding up steps of
        // 0.01 s.
        Assert.Equal(-5, fallen, 0.1f);

        world.Clock.TimeScale = 0;
        world.Frame(1);
        Assert.Equal(fallen, system.Bounds.Center.Y);
    }

    private int[] CountEveryQuarterSecond(int times)
    {
        var seen = new int[times];
        for (var i = 0; i < times * 5; i++)
        {
            world.Frame(0.05);
            // Five frames share a slot and each overwrites the one before, so a slot keeps the
            // count at the end of its quarter second.
            seen[i / 5] = system.Count;
        }

        return seen;
    }
}
