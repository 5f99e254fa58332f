using System.Numerics;
using Engine.Audio;
using Engine.Haptics;
using Engine.Platform;
using Game.Tests.Audio;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;
using QL.Haptic;
using QL.Sound;

namespace Game.Tests.Presentation;

/// <summary>What is heard and felt of a run over 40 m of one ground and then another.</summary>
public sealed class RunSoundTests : IDisposable
{
    /// <summary>Heard above every ground.</summary>
    private const string Top = "Clip_SpinningTop";

    private readonly PlayedSounds sounds = new();
    private readonly Trains trains = new();
    private readonly TestCourse course;
    /// <summary>
    /// Both kinds are looked up through the fields whenever the ground is asked for, so a test may
    /// change them after the course is built, even in the middle of a run.
    /// </summary>
    private WhirlixSurfaceType first = WhirlixSurfaceType.Grass;
    private WhirlixSurfaceType second = WhirlixSurfaceType.Sand;

    public RunSoundTests()
    {
        StaticState.Reset();
        // The border belongs to the second ground: z = 39.9 gives the first, z = 40 the second.
        // RunTo(40) stops beyond 40 and so already stands on the second.
        course = new TestCourse(services: new WhirlixServices
        {
            Surfaces = new TestGround(place => TestGround.Only(place.Z < 40 ? first : second)),
            Boosts = new OneBoost(),
        }).Flat();
        (SoundService.Player, HapticService.Player) = (sounds, trains);
    }

    /// <summary>
    /// The players sit in static properties that outlive this instance; left there, they would go
    /// on recording for whatever runs next.
    /// </summary>
    public void Dispose()
    {
        (SoundService.Player, HapticService.Player) = (null, null);
        course.Dispose();
    }

    [Fact]
    public void Each_ground_has_its_sound_which_fades_into_the_next_and_ends_with_the_run()
    {
        course.Step();
        Assert.Empty(Heard());
        course.Launch();
        RunTo(35);
        Assert.Equal(["Clip_SpinningGrass"], Heard());
        var fast = Volume("Clip_SpinningGrass");

        // Just past the border both clips must still have volume, which proves a cross-fade and
        // not a switch; by 70 m the grass has to be gone.
        RunTo(41);
        Assert.Equal(["Clip_SpinningGrass", "Clip_SpinningSand"], Heard());
        RunTo(70);
        Assert.Equal(["Clip_SpinningSand"], Heard());

        // The slow sand is measured against the fast grass at 35 m: still audible, but at no more
        // than 70 % of that volume.
        course.StepUntil(() => course.Whirlix.GetPlanarSpeedKmh() < 12);
        Assert.InRange(Volume("Clip_SpinningSand"), 0.1f, fast * 0.7f);
        course.RunToEnd();
        course.Step(20);
        Assert.Empty(Heard());
    }

    [Fact]
    public void No_two_kinds_of_ground_sound_alike_and_only_soft_ones_are_felt()
    {
        (WhirlixSurfaceType Ground, HapticPresetId? Felt)[] grounds =
        [
            (WhirlixSurfaceType.Grass, HapticPresetId.GrassMovementContinuous), (WhirlixSurfaceType.Sand, HapticPresetId.SandMovementContinuous),
            (WhirlixSurfaceType.Snow, HapticPresetId.SnowHardMovementContinuous), (WhirlixSurfaceType.Ice, null),
            (WhirlixSurfaceType.Asphalt, null), (WhirlixSurfaceType.Asphalt_2, null), (WhirlixSurfaceType.Rock, null),
        ];
        var heard = new HashSet<string>();
        course.Launch(power: 200);
        RunTo(5);
        foreach (var (ground, felt) in grounds)
        {
            // Setting both fields makes the place irrelevant, so the ground changes under the
            // whirlix wherever it is. The steps give the former loop time to fade, since Single
            // fails if two clips are heard, and Add returns false for a clip that an earlier
            // ground had.
            first = second = ground;
            course.Step(20);
            Assert.True(heard.Add(Assert.Single(Heard())), $"{ground} sounds like another ground.");
            Assert.Equal(felt, trains.Running);
        }
    }

    [Fact]
    public void Asphalt_cuts_off_the_sound_of_soft_ground()
    {
        second = WhirlixSurfaceType.Asphalt;
        course.Launch();
        RunTo(40);
        // Seven steps past the border are enough here, and the grass must have vanished by then.
        course.Step(7);
        Assert.Equal(["Clip_SpinningAsphalt"], Heard());
    }

    [Fact]
    public void A_flight_sounds_of_wind_and_a_short_hop_of_the_ground()
    {
        course.Launch();
        RunTo(10);
        // A lift of 1.6 m, looked at after 5 steps, still counts as ground; the further 20 m and
        // 40 steps below make it a flight.
        course.Body.Position += new Vector3(0, 1.6f, 0);
        course.Step(5);
        Assert.Equal(["Clip_SpinningGrass"], Heard());

        course.Body.Position += new Vector3(0, 20, 0);
        course.Step(40);

        Assert.Equal(["Clip_FlightWind"], Heard());
        Assert.Null(trains.Running);
    }

    [Fact]
    public void A_boost_drowns_the_ground_which_is_still_felt()
    {
        course.Launch();
        RunTo(10);
        Assert.True(course.Whirlix.Boost.TryStartBoost());
        course.Step(20);
        Assert.Equal(["Clip_Booster"], Heard());
        Assert.NotNull(trains.Running);

        course.Whirlix.ResetRun();
        course.Step(15);
        Assert.Empty(Heard());
        Assert.Null(trains.Running);
    }

    [Fact]
    public void A_game_that_stands_still_is_silent()
    {
        course.Launch();
        RunTo(30);

        course.World.Clock.TimeScale = 0;
        course.Step(20);

        Assert.Empty(Heard());
        Assert.Null(trains.Running);
    }

    [Fact]
    public void Loops_follow_the_volume_at_once()
    {
        course.Launch();
        RunTo(30);
        // Taken before the setting changes, so that half of it can be expected one step later; the
        // tolerance leaves room for the little the speed alters in that step.
        var full = Volume("Clip_SpinningGrass");

        SoundService.SoundEffectsVolume = 0.5f;
        course.Step();
        Assert.Equal(full / 2, Volume("Clip_SpinningGrass"), 0.02f);

        SoundService.SoundEffectsVolume = 0;
        course.Step();
        Assert.Empty(Heard());
    }

    /// <summary>
    /// A least volume of 0 stands for no landing sound at all. The other rows allow 0.15 to 0.3 and
    /// 0.5 to 1, ranges that do not overlap, so the deeper fall has to be louder.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 0)]
    [InlineData(4, 0.15f)]
    [InlineData(8, 0.5f)]
    public void A_landing_is_louder_the_deeper_the_fall(float height, float least)
    {
        course.Launch();
        RunTo(10);
        course.Body.Position += new Vector3(0, height, 0);
        // The height serves as extra downward speed too: the 4 m row also falls 4 m/s faster.
        course.Body.Velocity -= new Vector3(0, height, 0);
        course.Step(100);

        var landings = sounds.Played.Where(sound => sound.Preset == SoundPresetId.FallImpact).ToList();
        Assert.Equal(least > 0 ? 1 : 0, landings.Count);
        Assert.All(landings, landing => Assert.InRange(landing.Volume, least, least * 2));
        // Pitch rises with volume: 0.5 gives 0.9 + 0.125 = 1.025. With no landings both checks
        // pass on the empty list.
        Assert.All(landings, landing => Assert.Equal(0.9f + (0.25f * landing.Volume), landing.Pitch, 0.001));
    }

    [Fact]
    public void Whoever_raises_a_least_value_above_the_full_one_silences_what_it_belongs_to()
    {
        // Each value asked for lies below the raised minimum, and exactly 0 is expected, so a
        // negative number or NaN from an inverted range would fail.
        Assert.Equal(0, new SurfaceMovementSoundSettingsSO { VolumeMinSpeedKmh = 300 }.VolumeAt(100));
        Assert.Equal(0, new FallImpactSoundSettingsSO { MinFallHeightMeters = 20 }.Intensity(seconds: 1, height: 10, downwardSpeed: 40));
        Assert.Equal(0, new CurveLean { Degrees = 10, MinSpeedKmh = 300 }.DegreesAt(100));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_boost_starts_with_a_bang_and_coughs_when_its_fuel_is_used_up_but_not_when_the_run_ends(bool isCutOff, int coughs)
    {
        course.Launch(power: 200);
        RunTo(10);
        Assert.True(course.Whirlix.Boost.TryStartBoost());
        // Read without a step after the start, so both sounds must already be there, in this
        // order; TakeLast leaves out what the launch played.
        Assert.Equal([SoundPresetId.PowerUp, SoundPresetId.BoostIgnition], sounds.Played.TakeLast(2).Select(static sound => sound.Preset));
        course.Step(5);
        if (isCutOff)
            course.Whirlix.ResetRun();
        else
            course.StepUntil(() => !course.Whirlix.Boost.IsBoostActive);

        course.Step(20);

        Assert.Equal(coughs, sounds.Played.Count(static sound => sound.Preset == SoundPresetId.BoostCough));
    }

    [Theory]
    [InlineData(15.5f, 0, SoundPresetId.RailEnter)] // into its mouth
    [InlineData(50, 3, null)] // onto it from above
    [InlineData(84, 0, SoundPresetId.ConeKnock)] // against a post
    public void One_hears_how_the_whirlix_comes_onto_a_rail_or_knocks_against_it(float z, float height, SoundPresetId? heard)
    {
        const float besideRoad = 9;
        course.Put(RailRideTests.Rail(besideRoad));
        // The launch only sets the run going; the whirlix is then put beside the road, at the
        // rail, moving forward at 22 m/s.
        course.Launch(power: 20).Step(30);
        (course.Body.Position, course.Body.Velocity) = (new Vector3(besideRoad, height, z), new Vector3(0, 0, 22));
        course.Step(30);

        // The whole record is compared, so any further sound, even one from the launch, fails the
        // case.
        Assert.Equal(heard is { } preset ? [preset] : [], sounds.Played.Select(static sound => sound.Preset));
    }

    [Fact]
    public void A_whirlix_that_breaks_drowns_the_end_of_its_run()
    {
        course.Launch();
        RunTo(10);
        course.Whirlix.Disassemble();

        Assert.Equal([SoundPresetId.DeathCrash], sounds.Played.Select(static sound => sound.Preset));
        Assert.Equal([HapticPresetId.DeathHeavy], trains.Impacts);
    }

    [Fact]
    public void Soft_ground_is_neither_heard_nor_felt_on_a_road_that_does_not_count_yet()
    {
        second = WhirlixSurfaceType.Asphalt;
        course.Whirlix.Handling = new WhirlixHandlingSO { SurfaceChangeHoldSeconds = 0.5f };
        course.Launch();
        RunTo(40);
        course.Step(7);
        // Within the hold time grass is still the current surface, yet its loop and its haptics
        // have already stopped. The 30 steps that follow outlast the hold, and asphalt takes over.
        Assert.Equal((WhirlixSurfaceType.Grass, null), (course.Whirlix.CurrentSurfaceType, trains.Running));
        Assert.Empty(Heard());

        course.Step(30);
        Assert.Equal(["Clip_SpinningAsphalt"], Heard());
    }

    private void RunTo(float z) => course.StepUntil(() => course.Body.Position.Z > z);

    /// <summary>
    /// Single also counts silent sources, so this throws unless exactly one source carries the
    /// clip.
    /// </summary>
    private float Volume(string clip) => course.World.FindAll<AudioSource>().Single(source => source.Clip?.Name == clip).Volume;

    /// <summary>
    /// Sorted by name, so expected lists are alphabetical and tell nothing about which clip began
    /// first. The query runs anew against the world at each call.
    /// </summary>
    private IEnumerable<string> Heard() => course.World.FindAll<AudioSource>()
        .Where(source => source.Volume > 0).Select(source => source.Clip!.Name).Where(clip => clip != Top).Order();

    /// <summary>
    /// Holds at most one running loop: a new start takes the place of the former, whose handle then
    /// reports that it no longer plays.
    /// </summary>
    private sealed class Trains : IHapticPlayer
    {
        private Train? current;

        /// <summary>What is felt now.</summary>
        public HapticPresetId? Running => current?.Preset;

        public List<HapticPresetId> Impacts { get; } = [];

        public void Play(HapticType type)
        {
        }

        public bool Play(HapticPresetId preset)
        {
            Impacts.Add(preset);
            return true;
        }

        public IHapticLoopHandle? Start(HapticPresetId preset) => current = new Train(this, preset);

        /// <summary>
        /// Throws so that a loop started from a profile, which Running could not name, does not go
        /// unnoticed.
        /// </summary>
        public IHapticLoopHandle Start(HapticContinuousProfile profile) => throw new NotSupportedException();

        public void Stop() => current = null;

        private sealed class Train(Trains all, HapticPresetId preset) : IHapticLoopHandle
        {
            public HapticPresetId Preset => preset;

            public bool IsPlaying => all.current == this;

            public void Stop()
            {
                // A late stop of a replaced loop must not end its successor: after starting A and
                // then B, stopping A leaves B running.
                if (IsPlaying)
                    all.current = null;
            }
        }
    }
}
