/*
 * Drives a whirlix over ground whose kind depends on Z alone and checks which particle systems and
 * trails are emitting at chosen places. The constructor builds the course with a sampled ground
 * and a boost of 0.8 s; RunTo steps the physics up to a place and Seen then reads the names of
 * what emits. Tests that need real ground samplers, ramps or logged diagnostics build a second
 * course of their own.
 */
using System.Numerics;
using Engine.Content;
using Engine.Effects;
using Engine.Physics;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Game.Tests.Presentation;

/// <summary>30 m of grass, then sand beside a strip of asphalt, each 30 m long too; a cliff lies at 150 m.</summary>
public sealed class GroundEffectsTests : IDisposable
{
    private readonly TestCourse course;

    public GroundEffectsTests()
    {
        course = new TestCourse(
            services: new WhirlixServices { Surfaces = new TestGround(SampleAt) { EndZ = 150 }, Boosts = new OneBoost(seconds: 0.8f) });
        course.Terrain(static (x, z) => z < 150 ? 0 : -30);
    }

    public void Dispose() => course.Dispose();

    [Fact]
    public void The_pin_throws_up_and_marks_the_ground_that_it_runs_on()
    {
        course.Launch();

        RunTo(28);
        Assert.Equal(("Clippings", ""), Seen());
        RunTo(58);
        Assert.Equal(("Sand", "Sand Groove"), Seen());

        // Half sand, half asphalt: both fly up, and the track is the one of the harder ground.
        RunTo(88);
        Assert.Equal(("Sand, Dust", "Skid Mark"), Seen());
    }

    [Fact]
    public void Where_the_ground_is_new_its_track_begins_at_once()
    {
        // The hold keeps CurrentSurfaceType on grass 2 m past the border at 30. As the track is
        // already that of sand, it can't be taken from the held type.
        course.Whirlix.Handling = new WhirlixHandlingSO { SurfaceChangeHoldSeconds = 0.5f };
        course.Launch();

        RunTo(32);

        Assert.Equal(WhirlixSurfaceType.Grass, course.Whirlix.CurrentSurfaceType);
        Assert.Equal("Sand Groove", Seen().Track);
    }

    [Fact]
    public void Nothing_comes_from_the_ground_in_the_air_at_rest_or_at_the_launcher()
    {
        Assert.Equal(("", ""), Seen());

        course.Launch(130);
        // The ground ends at 150, so at 165 the whirlix is over the cliff and nothing below may be
        // thrown up or marked.
        RunTo(165);
        Assert.True(course.Whirlix.IsAirborne);
        Assert.Equal(("", ""), Seen());

        course.RunToEnd();
        course.Step(100);
        Assert.Equal(("", ""), Seen());

        course.Relaunch();
        course.Step(30);
        // No step follows the reset, so ResetRun itself has to end the effects of the 30 steps
        // before it.
        course.Whirlix.ResetRun();
        Assert.Equal(("", ""), Seen());
        // That nothing emits is not enough: particles thrown up earlier would still hang about the
        // launcher, so their count must be 0 too.
        Assert.All(course.World.FindAll<ParticleSystem>(), system => Assert.Equal(0, system.Count));
    }

    [Fact]
    public void A_track_ends_where_the_pin_leaves_the_ground()
    {
        course.Launch();
        RunTo(40);
        Assert.Equal("Sand Groove", Seen().Track);

        course.Body.Position += new Vector3(0, 0.8f, 0);
        course.Step(2);
        Assert.Equal("", Seen().Track);

        RunTo(58);
        Assert.Equal("Sand Groove", Seen().Track);
    }

    [Fact]
    public void A_boost_begins_with_a_burst_and_burns_in_place_of_what_the_ground_throws_up()
    {
        course.Launch();
        RunTo(40);

        Assert.True(course.Whirlix.Boost.TryStartBoost(bypassAvailability: true));
        course.Step();
        // The systems of a burst have stopped emitting while their particles still live, which is
        // why they are picked by Count and IsEmitting and why Seen doesn't list them. The names
        // are compared in the order of FindAll.
        Assert.Equal(["Flash", "Ring", "Dust"], course.World.FindAll<ParticleSystem>()
            .Where(static system => system is { Count: > 0, IsEmitting: false } && system.Transform.Parent?.Object.Name == "Booster")
            .Select(static system => system.Object.Name));

        // Ten steps later the lasting effects of the boost have taken the place of the sand and
        // its groove.
        course.Step(10);
        Assert.Equal(("Embers", "Warm Ground, Glowing Ground, Left Streak, Right Streak"), Seen());

        course.StepUntil(() => !course.Whirlix.Boost.IsBoostActive);
        course.Step(10);
        Assert.DoesNotContain("Glowing", Seen().Track, StringComparison.Ordinal);
        Assert.DoesNotContain("Embers", Seen().Particles, StringComparison.Ordinal);
    }

    [Fact]
    public void A_ramp_keeps_no_track()
    {
        using var other = new TestCourse(services: new WhirlixServices { Surfaces = new WhirlixSurfaceSamplerFactory(new GameSetttingsSO()) }).Flat();
        other.Ramp(z: 20, length: 8, height: 1);
        other.Launch(60);

        // The ramp reaches from 20 to 28, so 18 lies before it and 25 on it.
        other.StepUntil(() => other.Body.Position.Z > 18);
        Assert.True(other.Whirlix.DrawsTrack);
        other.StepUntil(() => other.Body.Position.Z > 25);
        Assert.True(other.Whirlix.IsOnGround);
        Assert.False(other.Whirlix.DrawsTrack);
    }

    [Fact]
    public void A_whirlix_at_rest_outlasts_its_ground()
    {
        using var other = new TestCourse(services: new WhirlixServices { Surfaces = new WhirlixSurfaceSamplerFactory(new GameSetttingsSO()) }).Flat();
        other.Launch(20);
        other.RunToEnd();
        other.Step(200);
        // Makes sure that the whirlix holds on to a collider; otherwise destroying the ground
        // below would prove nothing.
        Assert.NotNull(other.Whirlix.CurrentSurfaceSample.Collider);

        foreach (var ground in other.World.FindAll<HeightFieldCollider>())
            ground.Object.Destroy();

        // What fails in a component fails here.
        other.Step(2);
    }

    [Fact]
    public void The_log_tells_why_nothing_comes_from_the_ground()
    {
        using var folder = new TestFolder();
        var index = new ContentIndex(ContentIndex.FindFolder());
        index.Replace("GameSettings/Diagnostics", folder, """{ "run": { "logSurfaceFxDiagnostics": true } }""");
        using var log = new LogLines("[WhirlixSurfaceFx]");
        // Borrows the services of the fixture, so SampleAt answers here too and the ground at 20
        // is grass.
        using var other = new TestCourse(services: course.Whirlix.Services, settings: new SettingsStore(index)).Flat();

        other.Launch(130);
        other.StepUntil(() => other.Body.Position.Z > 20);
        Assert.True(other.Whirlix.Boost.TryStartBoost(bypassAvailability: true));
        other.Step(10);

        // Ten steps of boost give a single line for the block, so the log tells of changes and not
        // of frames.
        Assert.Equal(["[WhirlixSurfaceFx] started Clippings", "[WhirlixSurfaceFx] blocked: boostActive"], log.All);
    }

    private static WhirlixSurfaceSample SampleAt(Vector3 position)
    {
        // The border at 30 itself counts as sand, because the comparison is strict.
        var type = position.Z < 30 ? WhirlixSurfaceType.Grass : WhirlixSurfaceType.Sand;
        var weights = WhirlixSurfaceWeightSet.Single(type);
        // Type stays sand beyond 60 and asphalt comes in through the weights, so the skid mark
        // expected at 88 must be chosen by weight.
        if (position.Z > 60)
            weights.Add(WhirlixSurfaceType.Asphalt, 0.5f);

        return new WhirlixSurfaceSample { Type = type, Weights = weights };
    }

    private void RunTo(float z) => course.StepUntil(() => course.Body.Position.Z > z);

    /// <summary>What still comes out of the ground, and which track is drawn on.</summary>
    private (string Particles, string Track) Seen()
    {
        // Clouds and the effects that belong to parts of the whirlix emit regardless of the ground
        // and are left out. Names are joined in the order of FindAll, so expected strings depend
        // on that order.
        var systems = course.World.FindAll<ParticleSystem>()
            .Where(system => system is { IsEmitting: true, Object.Name: not "Cloud" } && !PartsHierarchy.IsEffect(system.Object));
        var trails = course.World.FindAll<TrailRenderer>().Where(trail => trail.IsEmitting);
        return (string.Join(", ", systems.Select(system => system.Object.Name)), string.Join(", ", trails.Select(trail => trail.Object.Name)));
    }
}
