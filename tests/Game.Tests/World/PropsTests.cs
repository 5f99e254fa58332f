using System.Numerics;
using Engine.Effects;
using Engine.Physics;
using Environment.Props;
using Game.Tests.Audio;
using Game.Tests.Whirlix;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;
using GameData;
using Kestrun.Whirlix;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.World;

/// <summary>What happens to light things that a run meets, and that the run doesn't notice.</summary>
public sealed class PropsTests
{
    private static readonly CourseLand Straight = new(new CourseData());

    [Theory]
    [InlineData(10)]
    [InlineData(80)]
    [InlineData(160)]
    public void A_pile_of_crates_bursts_and_nothing_stays_in_the_air(float speedKmh)
    {
        using var course = At(speedKmh);
        var crates = Put(course, new CrateStack { Z = Near(speedKmh), U = 0.9f }).ConvertAll(crate => crate.Require<WhirlixBreakableCrate>());

        course.StepUntil(() => crates.Exists(crate => crate.IsBroken));
        course.Step(15);

        Assert.All(crates, crate => Assert.True(crate.IsBroken || IsHeld(crate)));
        Assert.True(speedKmh < 30 || crates.TrueForAll(crate => crate.IsBroken));

        // By the ground or by two crates.
        bool IsHeld(WhirlixBreakableCrate crate)
        {
            var place = crate.Transform.Position;
            return place.Y < 0.1f || crates.Count(other => !other.IsBroken
                && MathF.Abs(place.Y - other.Transform.Position.Y - Crate.Size) < 0.01f
                && MathF.Abs(place.X - other.Transform.Position.X) < Crate.Size) == 2;
        }
    }

    [Theory]
    [InlineData(20)]
    [InlineData(80)]
    [InlineData(160)]
    public void Crates_and_cones_don_t_change_a_run_by_a_single_bit(float speedKmh)
    {
        Assert.Equal(PlaceAfterThreeSeconds(0), PlaceAfterThreeSeconds(12));

        Vector3 PlaceAfterThreeSeconds(int cones)
        {
            using var course = At(speedKmh);
            Put(course, new ConeLine { Z = 5, Step = 1.5f, U = -0.3f, ToU = 0.3f, Count = cones });
            if (cones > 0)
                Put(course, new CrateStack { Z = 12 });

            course.Step(150);
            return course.Body.Position;
        }
    }

    [Theory]
    [InlineData(30, false)]
    [InlineData(55, false)]
    [InlineData(70, true)]
    [InlineData(160, true)]
    [InlineData(250, true)]
    public void A_solid_pile_holds_up_the_slow_and_the_fast_run_on_as_if_there_were_none(float speedKmh, bool breaks)
    {
        using var free = At(speedKmh);
        free.Step(100);
        using var course = At(speedKmh);
        var pile = Put(course, new CrateStack { Z = 5, PassThroughShell = false, MinSpeedKmh = 60 });
        course.Step(100);

        Assert.All(pile, crate => Assert.Equal(breaks, crate.Require<WhirlixBreakableCrate>().IsBroken));
        Assert.Equal(breaks, course.Body.Position == free.Body.Position);
        Assert.Equal(breaks, course.Body.Position.Z > 5);

        course.Whirlix.ResetRun();
        course.Step();
        Assert.All(pile, static crate => Assert.Contains(crate.GetAllInChildren<BoxCollider>(), IsWall));

        static bool IsWall(BoxCollider box) => box is { IsTrigger: false, IsRunning: true };
    }

    [Theory]
    [InlineData(40, false)]
    [InlineData(80, true)]
    public void Who_is_too_slow_passes_through_a_crate_that_isn_t_solid(float speedKmh, bool breaks)
    {
        using var course = At(speedKmh);
        var crate = Put(course, new CrateStack { Z = 5, Layers = 1, MinSpeedKmh = 60 })[0];

        course.StepUntil(() => course.Body.Position.Z > 7);

        Assert.Equal(breaks, crate.Require<WhirlixBreakableCrate>().IsBroken);
    }

    [Fact]
    public void A_thing_with_an_id_of_its_own_leaves_others_their_numbers()
    {
        CourseEntry[] lines = [new ConeLine { Z = 5, Count = 2 }, new ConeLine { Z = 1, Count = 2, ConeId = "gate" }, new ConeLine { Z = 9 }];
        CourseThing[] things = [.. lines.SelectMany(static line => line.Things(Straight))];

        CourseThing.GiveIds(things);

        Assert.Equal(["cone1", "cone2", "gate.1", "gate.2", "cone3"], things.Select(static thing => thing.Id));
    }

    [Fact]
    public void Gates_stand_in_turn_on_both_sides_and_each_has_its_treat_between_its_cones()
    {
        CourseThing[] things = [.. new GateRow { Z = 20, Count = 3, Step = 10, Swing = 2, Width = 3, HasDiamond = true }.Things(Straight)];

        Assert.Equal([(20, 2), (30, -2), (40, 2)], things.OfType<Pickup>().Select(static treat => (treat.Z, treat.U)));
        Assert.Equal([false, false, true], things.OfType<Pickup>().Select(static treat => treat is Diamond));
        Assert.Equal([0.5f, 3.5f, -3.5f, -0.5f, 0.5f, 3.5f], things.OfType<Cone>().Select(static cone => cone.U));
        Assert.Equal([true, false, true], things.OfType<Flag>().Select(static flag => flag.U > 2));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(8, false)]
    public void Whoever_comes_through_all_gates_of_a_row_is_cheered(float besideMetres, bool isCheered)
    {
        using var course = At(80);
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        Put(course, new GateRow { Z = 5, Count = 1, Swing = 0 });
        Put(course, new GateRow { Z = 12, Count = 2, Step = 6, Swing = 0, U = besideMetres });
        Put(course, new GateRow { Z = 30, Count = 1, Swing = 0, U = besideMetres });

        course.StepUntil(() => course.Body.Position.Z > 35);

        Assert.Equal(isCheered ? 3 : 1, sounds.Played.Count(static sound => sound.Preset == SoundPresetId.Achieved));
    }

    [Fact]
    public void A_run_that_takes_only_the_last_gates_is_not_cheered_for_those_of_the_run_before()
    {
        using var course = At(80);
        var sounds = new PlayedSounds();
        SoundService.Player = sounds;
        Put(course, new GateRow { Z = 5, Count = 2, Step = 20, Swing = 0 });
        course.StepUntil(() => course.Body.Position.Z > 15);

        course.Whirlix.ResetRun();
        course.Launch(10);
        course.Body.Position = new Vector3(0, 0, 15);
        course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(80));
        course.StepUntil(() => course.Body.Position.Z > 35);

        Assert.DoesNotContain(sounds.Played, static sound => sound.Preset == SoundPresetId.Achieved);
    }

    [Fact]
    public void A_heap_flies_apart_in_each_run_however_long_it_takes_to_do_so_again()
    {
        using var course = At(80);
        var heap = Put(course, new Bush { Z = 5, Kind = BushKind.LeafHeap, BurstsApart = true, RetriggerCooldownSeconds = 1000 })[0];
        for (var run = 0; run < 2; run++)
        {
            course.StepUntil(() => !heap.Transform.Find("Crown")!.Object.IsActive || course.Body.Position.Z > 15);
            Assert.False(heap.Transform.Find("Crown")!.Object.IsActive, $"run {run}");
            course.Relaunch(10);
            course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(80));
        }
    }

    [Fact]
    public void Cones_of_a_gate_stand_again_in_the_next_run()
    {
        using var course = At(80);
        var cone = Put(course, new GateRow { Z = 5, Count = 1, Swing = 1.4f, HasFlags = false })[0];
        var start = cone.Transform.Position;
        course.StepUntil(() => cone.Require<WhirlixTrafficCone>().IsKnockedOver);

        course.Whirlix.ResetRun();
        course.Step(20);

        Assert.Equal(start, cone.Transform.Position);
        Assert.False(cone.Require<WhirlixTrafficCone>().IsKnockedOver);
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(80, 0)]
    [InlineData(80, 0.6f)]
    [InlineData(160, 0.3f)]
    public void A_cone_is_flung_away_comes_to_rest_on_the_ground_and_the_next_run_finds_it_gone(float speedKmh, float side)
    {
        using var course = At(speedKmh);
        var hit = Put(course, new ConeLine { Z = Near(speedKmh), U = side })[0];
        var other = Put(course, new ConeLine { Z = 5, U = 4 })[0];
        var start = hit.Transform.Position;

        course.StepUntil(() => hit.Require<WhirlixTrafficCone>().IsKnockedOver);
        course.StepUntil(() => hit.Require<RigidBody>() is { IsKinematic: true });

        Assert.InRange(hit.Transform.Position.Y, -0.05f, 0.5f);
        Assert.InRange(Vector3.Distance(hit.Transform.Position, start), 1, 80);
        Assert.Null(other.Get<RigidBody>());

        course.Whirlix.ResetRun();
        course.Step();
        Assert.False(hit.Exists());
        Assert.True(other.Exists());
    }

    [Fact]
    public void A_cone_that_flies_knocks_over_others()
    {
        using var course = At(60);
        var cones = Put(course, new ConeLine { Z = 5, Count = 12, Step = 0.6f });

        course.Step(250);

        Assert.All(cones, cone => Assert.True(cone.Require<WhirlixTrafficCone>().IsKnockedOver));
    }

    [Fact]
    public void What_was_hit_on_a_tile_that_has_fallen_asleep_is_put_in_order_for_the_next_run()
    {
        using var course = At(80);
        var tile = course.NewObject("tile");
        var crate = new Crate { Z = 5 }.PutOn(tile.Transform, Straight);
        var cone = new Cone { Z = 7 }.PutOn(tile.Transform, Straight);
        course.StepUntil(() => cone.Require<WhirlixTrafficCone>().IsKnockedOver);

        tile.IsActiveSelf = false;
        course.Step(50);
        course.Whirlix.ResetRun();
        course.Step();
        tile.IsActiveSelf = true;
        course.Step();

        Assert.False(crate.Require<WhirlixBreakableCrate>().IsBroken);
        Assert.Empty(crate.GetAllInChildren<RigidBody>(includeInactive: true));
        Assert.False(cone.Exists());
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_cone_knocked_over_is_remembered_unless_its_whole_level_goes(bool isLevelGone, bool isRemembered)
    {
        using var course = At(80);
        var level = new LevelDatabaseSO([new LevelData(1)], new IntParameter(1), new IntParameter(1), null, []);
        var removed = new RemovedTrafficConesPersistence(new Lazy<ILevelDatabaseProvider>(() => level));
        var tile = course.NewObject("tile");
        var cone = Put(course, new ConeLine { Z = 5 })[0];
        cone.Transform.SetParent(tile.Transform);
        cone.Require<WhirlixTrafficCone>().Removed = removed;
        course.StepUntil(() => cone.Require<WhirlixTrafficCone>().IsKnockedOver);

        (isLevelGone ? tile : cone).DestroyNow();

        Assert.Equal(isRemembered, removed.IsRemoved("cone1"));
    }

    [Fact]
    public void Petals_drift_only_over_their_stretch_and_not_at_the_next_start()
    {
        using var course = At(80);
        Put(course, new Theme { Z = 10, ToZ = 60, Fx = ThemeFx.Petals });
        var air = ThemeAir.Of(course.World).Object.GetAllInChildren<ParticleVeil>();
        Assert.All(air, static veil => Assert.Equal(0, veil.Strength));

        course.StepUntil(() => course.Body.Position.Z > 45);
        Assert.Contains(air, static veil => veil.Strength > 0.9f);
        Assert.Contains(air, static veil => veil.Strength == 0);

        course.Whirlix.ResetRun();
        course.Body.Position = Vector3.Zero;
        course.Step(100);
        Assert.All(air, static veil => Assert.Equal(0, veil.Strength));
    }

    [Fact]
    public void A_theme_goes_on_for_a_whirlix_that_rides_through_it_on_a_rail()
    {
        using var course = At(160);
        var volumes = Put(course, new Theme { Z = 10, ToZ = 90, Fx = ThemeFx.Snow });
        // On rails nothing is touched.
        volumes[1].DestroyNow();

        course.StepUntil(() => course.Body.Position.Z > 80);

        Assert.Equal(1, ThemeAir.Of(course.World).StrengthOf(ThemeFx.Snow));
    }

    [Fact]
    public void A_theme_that_is_changed_goes_on_as_its_file_says_now()
    {
        using var course = At(80).With("Air/ThemeSnow", """{ "layers": [{ "count": 50 }] }""");
        Put(course, new Theme { Z = 10, ToZ = 90, Fx = ThemeFx.Snow });
        course.StepUntil(() => course.Body.Position.Z > 60);

        course.With("Air/ThemeSnow", """{ "layers": [{ "count": 70 }, { "count": 90 }] }""");
        course.Step();

        var air = ThemeAir.Of(course.World);
        var snow = air.Object.GetAllInChildren<ParticleVeil>().Where(static veil => veil.Strength > 0.9f);
        Assert.Equal([70, 90], snow.Select(static veil => veil.Count));
        Assert.Equal(1, air.StrengthOf(ThemeFx.Snow));
    }

    /// <summary>A whirlix on level ground that already moves.</summary>
    private static TestCourse At(float speedKmh)
    {
        var course = new TestCourse().Flat();
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Launch(10);
        course.Step(2);
        course.Body.Velocity = new Vector3(0, 0, Speed.ToMps(speedKmh));
        return course;
    }

    /// <summary>Before a slow whirlix comes to rest.</summary>
    private static float Near(float speedKmh) => speedKmh < 20 ? 1.3f : 5;

    private static List<SceneObject> Put(TestCourse course, CourseEntry line)
    {
        CourseThing[] things = [.. line.Things(Straight)];
        CourseThing.GiveIds(things);
        return [.. things.Select(course.Put)];
    }
}
