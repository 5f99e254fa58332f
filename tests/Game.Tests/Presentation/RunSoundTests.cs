using System.Numerics;
using Engine;
using Engine.Audio;
using Engine.Platform;
using Game.Tests.Spinner;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;
using QL.Sound;

namespace Game.Tests.Presentation;

/// <summary>What is heard of a run over 40 m of grass and then sand.</summary>
[Collection("Static game state")]
public sealed class RunSoundTests : IWhirlixSurfaceSamplerFactory, IWhirlixSurfaceSampler, IDisposable
{
    private readonly PlayedSounds sounds = new();
    private readonly TestCourse course;

    public RunSoundTests()
    {
        StaticState.Reset();
        course = new TestCourse(services: new WhirlixServices { Surfaces = this }).Flat();
        SoundService.Player = sounds;
    }

    public void Dispose()
    {
        SoundService.Player = null;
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

        RunTo(41);
        Assert.Equal(["Clip_SpinningGrass", "Clip_SpinningSand"], Heard());
        RunTo(70);
        Assert.Equal(["Clip_SpinningSand"], Heard());

        course.StepUntil(() => course.Whirlix.GetPlanarSpeedKmh() < 20);
        Assert.InRange(Volume("Clip_SpinningSand"), 0.1f, fast / 2);
        course.RunToEnd();
        course.Step(20);
        Assert.Empty(Heard());
    }

    [Fact]
    public void A_game_that_stands_still_is_silent()
    {
        course.Launch();
        RunTo(30);

        course.World.Clock.TimeScale = 0;
        course.Step(20);

        Assert.Empty(Heard());
    }

    [Theory]
    [InlineData(0.3f, 0)]
    [InlineData(4, 0.15f)]
    [InlineData(8, 0.5f)]
    public void A_landing_is_louder_the_deeper_the_fall(float height, float least)
    {
        course.Launch();
        RunTo(10);
        course.Body.Position += new Vector3(0, height, 0);
        course.Body.Velocity -= new Vector3(0, height, 0);
        course.Step(100);

        var landings = sounds.Played.Where(sound => sound.Preset == SoundPresetId.FallImpact).ToList();
        Assert.Equal(least > 0 ? 1 : 0, landings.Count);
        Assert.All(landings, landing => Assert.InRange(landing.Volume, least, least * 2));
        Assert.All(landings, landing => Assert.Equal(0.9f + (0.25f * landing.Volume), landing.Pitch, 0.001));
    }

    public IWhirlixSurfaceSampler Create(WhirlixStatsSO? stats, Transform whirlix) => this;

    public bool TrySample(Vector3 position, out WhirlixSurfaceSample sample)
    {
        sample = new WhirlixSurfaceSample { Type = position.Z < 40 ? WhirlixSurfaceType.Grass : WhirlixSurfaceType.Sand };
        return true;
    }

    public bool IsGroundWithin(Vector3 position, float distance) => position.Y < distance;

    private void RunTo(float z) => course.StepUntil(() => course.Body.Position.Z > z);

    private float Volume(string clip) => course.World.FindAll<AudioSource>().Single(source => source.Clip!.Name == clip).Volume;

    private IEnumerable<string> Heard() => course.World.FindAll<AudioSource>()
        .Where(source => source.Volume > 0).Select(source => source.Clip!.Name).Order();

    private sealed class PlayedSounds : ISoundPlayer
    {
        public List<(SoundPresetId Preset, float Volume, float Pitch)> Played { get; } = [];

        public void Play(SoundPresetId preset, float volume, float pitch) => Played.Add((preset, volume, pitch));

        public ISoundLoopHandle? StartLoop(SoundPresetId preset) => null;

        public bool IsBusPlaying(SoundBus bus) => false;

        public void StopBus(SoundBus bus)
        {
        }

        public void StopAll()
        {
        }
    }
}
