/*
 * Tests the static sound service with the real mixer and the program's real clips. The constructor
 * adds a bootstrap with a small catalogue, whose presets differ in bus, priority, fade, delay and
 * repetition. Do starts sounds inside the world's run, and Loudness then plays some frames, mixes
 * and returns the peak, so the tests judge by what would really be heard. Loudness moves time on
 * and uses up sound, so the number and order of its calls matter.
 */
using Engine.Audio;
using Engine.Content;
using Game.Core;
using Managers;
using QL.Sound;
using QuarletSDK.ParameterSystem;

namespace Game.Tests.Audio;

public sealed class SoundPlayerTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly AudioMixer mixer;
    private readonly ContentStore content;
    private readonly FloatParameter sound = new(100);
    private readonly FloatParameter music = new(100);

    public SoundPlayerTests()
    {
        // Without this an exception in a component might not reach the test.
        world.OnComponentFailed = static (_, exception) => throw exception;
        mixer = world.AddModule(new AudioMixer());
        content = world.AddModule(new ContentStore(new ContentIndex(ContentIndex.FindFolder())).AddEngineTypes());
        new SceneObject("SoundManager", world.Scenes.Create("Main")).Add(new SoundServiceBootstrap
        {
            SoundVolume = sound,
            MusicVolume = music,
            Catalog = new SoundCatalogSO
            {
                OneShotPresets = new Dictionary<SoundPresetId, SoundClipProfile>
                {
                    [SoundPresetId.Button] = new() { SoundKey = "Clip_Button" },
                    [SoundPresetId.Tick] = new() { SoundKey = "Clip_Missing" },
                },
                LegacySoundTypeMap = new Dictionary<SoundType, SoundPresetId>
                {
                    [SoundType.Button] = SoundPresetId.Button, [SoundType.None] = SoundPresetId.Button,
                },
                ContinuousPresets = new Dictionary<SoundPresetId, SoundClipProfile>
                {
                    [SoundPresetId.GameplayAmbient] = new() { SoundKey = "Clip_Button", Loop = true, Bus = SoundBus.Ambient, Priority = 10 },
                    [SoundPresetId.IdleWind] = new() { SoundKey = "Clip_Tick", Loop = true, Bus = SoundBus.Ambient, Priority = 5 },
                    [SoundPresetId.FlightWindContinuous] = new() { SoundKey = "Clip_Button", Loop = true, Bus = SoundBus.Wind },
                    [SoundPresetId.LaunchPullStretch] = new() { SoundKey = "Clip_Button", Volume = 0.5f, Loop = true, FadeSeconds = 0.8f },
                    [SoundPresetId.LevelEndMoney] = new() { SoundKey = "Clip_Button" },
                    [SoundPresetId.RainContinuous] = new() { SoundKey = "Clip_Button", Loop = true, DelaySeconds = 1 },
                },
            },
        });
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_preset_is_heard_at_the_players_volume()
    {
        Do(() => SoundService.Play(SoundPresetId.Button));
        var full = Loudness();
        sound.Value = 50;
        Do(() => SoundService.Play(SoundPresetId.Button));
        // Half the volume has to give half the peak, give or take a twentieth of the full one.
        Assert.Equal(full / 2, Loudness(), full / 20);

        Do(() => SoundService.Play(SoundPresetId.Button));
        sound.Value = 0;
        // Volume 0 ends what is already playing at once, without waiting for a frame.
        Assert.DoesNotContain(world.FindAll<AudioSource>(), static source => source.IsPlaying);
        Assert.False(SoundService.Play(SoundPresetId.Button));
    }

    [Fact]
    public void A_pile_that_breaks_at_once_is_hardly_louder_than_one_crate()
    {
        Do(() => SoundService.Play(SoundPresetId.Button, volume: 0.3f));
        var one = Loudness();
        for (var i = 0; i < 6; i++)
            Do(() => SoundService.Play(SoundPresetId.Button, volume: 0.3f));

        // Six equal clips in step would add up to six times the peak of one; the service has to
        // keep them below 2.6 times.
        Assert.InRange(Loudness(), one, one * 2.6f);
    }

    [Fact]
    public void Sounds_are_read_ahead_and_landscapes_when_they_are_asked_for_and_all_stay_when_a_level_is_left()
    {
        Assert.True(SpinWait.SpinUntil(() => IsReady("Clip_Button"), TimeSpan.FromSeconds(60)));
        // Only IdleWind on the Ambient bus uses this clip, so it isn't read before Prepare asks
        // for it.
        Assert.False(IsReady("Clip_Tick"));
        SoundService.Prepare(SoundPresetId.IdleWind);
        Assert.True(SpinWait.SpinUntil(() => IsReady("Clip_Tick"), TimeSpan.FromSeconds(60)));

        // These two calls give clips that nobody holds a chance to go; both must still be loaded
        // afterwards.
        content.ReleaseUnused();
        GC.Collect();

        Assert.True(IsReady("Clip_Button") && IsReady("Clip_Tick"));

        bool IsReady(string clip) => content.Load<AudioClip>(clip).State == ClipState.Loaded;
    }

    [Fact]
    public void A_missing_clip_is_silence()
    {
        Do(() => SoundService.Play(SoundPresetId.Tick));

        Assert.Equal(0, Loudness());
    }

    [Fact]
    public void The_more_important_loop_stays_until_its_owner_stops_it()
    {
        var forest = Do(() => SoundService.StartLoop(SoundPresetId.GameplayAmbient));
        // Both share the Ambient bus, and priority 5 doesn't displace priority 10.
        Assert.Null(SoundService.StartLoop(SoundPresetId.IdleWind));
        Assert.True(forest?.IsPlaying);

        forest!.Stop();
        var wind = Do(() => SoundService.StartLoop(SoundPresetId.IdleWind));
        // The old handle is stopped a second time and must not end the wind that now has the bus.
        forest.Stop();
        Assert.True(wind?.IsPlaying);
        Assert.True(Loudness() > 0);

        // The Ambient bus follows the music volume and not that of the effects.
        music.Value = 0;
        Assert.False(wind?.IsPlaying);
        Assert.Null(SoundService.StartLoop(SoundPresetId.GameplayAmbient));
    }

    [Fact]
    public void To_stop_the_landscape_also_stops_the_wind_over_it()
    {
        var wind = Do(() => SoundService.StartLoop(SoundPresetId.FlightWindContinuous));
        var pull = Do(() => SoundService.StartLoop(SoundPresetId.LaunchPullStretch));
        // Only the Wind bus is in use, yet it counts as part of Ambient.
        Assert.True(SoundService.IsBusPlaying(SoundBus.Ambient));

        SoundService.StopBus(SoundBus.Ambient);
        // The pull names no bus and so isn't touched when the landscape stops.
        Assert.Equal((false, false, true), (wind!.IsPlaying, SoundService.IsBusPlaying(SoundBus.Ambient), pull!.IsPlaying));

        SoundService.StopAllLoops();
        Assert.False(SoundService.IsBusPlaying(SoundBus.Sfx));
    }

    [Fact]
    public void Older_names_play_and_stop_what_the_catalogue_says()
    {
        using var log = new LogLines("[SoundService]");
        Do(() => SoundService.PlayLegacy(SoundType.Button));
        Assert.True(Loudness() > 0);

        Do(() => SoundService.PlayLegacy(SoundType.Button));
        world.Frame(0.02);
        SoundManager.Stop(SoundType.Button);
        // The first mix takes up what may still be ringing out; the second has to be silent.
        Loudness();
        Assert.Equal(0, Loudness());

        // The catalogue maps None to Button, but None means no sound and is refused without a line
        // in the log.
        Assert.False(SoundService.PlayLegacy(SoundType.None));
        SoundManager.Play(SoundType.None);
        // Spray has no mapping. To preload it says nothing; only playing it is reported.
        SoundManager.Preload(SoundType.Spray);
        Assert.Empty(log.All);
        SoundManager.Play(SoundType.Spray);
        Assert.Equal(["[SoundService] No catalog mapping for legacy SoundType.Spray"], log.All);
    }

    [Fact]
    public void A_loop_fades_in_and_out()
    {
        var loop = Do(() => SoundService.StartLoop(SoundPresetId.LaunchPullStretch));
        var soft = Loudness();
        world.Frame(2);
        var full = Loudness();
        // Loudness lets 0.2 seconds pass, a quarter of the fade of 0.8, so the peak should be near
        // a quarter of the full one.
        Assert.InRange(soft, full * 0.1f, full * 0.5f);

        loop!.Stop();
        // The handle is done at once although the sound still fades. After another 0.2 seconds
        // about three quarters are left, hence more than half.
        Assert.False(loop.IsPlaying);
        Assert.True(Loudness() > full / 2);
        world.Frame(2);
        Loudness();
        Assert.Equal(0, Loudness());
    }

    [Fact]
    public void A_loop_waits_for_its_moment()
    {
        using var loop = Do(() => SoundService.StartLoop(SoundPresetId.RainContinuous));
        // A loop that waits for its delay already counts as playing.
        Assert.Equal((true, 0), (loop!.IsPlaying, Loudness()));
        // One second, and the 0.2 that Loudness has used before, go past the delay of 1.
        for (var i = 0; i < 50; i++)
            world.Frame(0.02);

        Assert.True(Loudness() > 0);
    }

    [Fact]
    public void The_landscape_makes_room_for_a_new_part()
    {
        Do(() => SoundService.StartLoop(SoundPresetId.GameplayAmbient));
        Loudness();
        world.Frame(2);
        var full = Loudness();

        Assert.InRange(LoudnessWhile(isScene: true), full * 0.2f, full * 0.5f);
        Assert.Equal(full, LoudnessWhile(isScene: false), full / 20);

        float LoudnessWhile(bool isScene)
        {
            GameEvents.UpgradePresentationBusyChanged.Raise(isScene);
            // Two seconds let the change of volume finish, and the first mix is dropped because it
            // may still hold part of the change.
            world.Frame(2);
            Loudness();
            return Loudness();
        }
    }

    [Fact]
    public void What_does_not_repeat_frees_its_bus_at_its_end_and_stays_silent_however_long_it_is_wanted()
    {
        ISoundLoopHandle? loop = null;
        // The same handle is passed in three times. The first round starts the clip, and Loudness
        // plays it to its end; the later ones must not start it again, though it is still wanted.
        Assert.Equal([(true, true), (false, false), (false, false)], new[] { 1, 2, 3 }.Select(_ =>
        {
            world.Run(() => SoundLoopSlots.EnsureLoop(SoundPresetId.LevelEndMoney, ref loop));
            // Has to be read before Loudness, which uses up the clip.
            var isBusy = SoundService.IsBusPlaying(SoundBus.Sfx);
            return (isBusy, Loudness() > 0);
        }));

        // Only giving the handle back makes the next EnsureLoop start the clip anew.
        SoundLoopSlots.ReleaseLoop(ref loop);
        world.Run(() => SoundLoopSlots.EnsureLoop(SoundPresetId.LevelEndMoney, ref loop));
        Assert.True(Loudness() > 0);
    }

    [Fact]
    public void What_does_not_repeat_is_heard_once_from_its_start()
    {
        const SoundPresetId preset = SoundPresetId.LevelEndMoney;
        var source = new SceneObject("Money", world.Scenes.Create("Result")).Add<AudioSource>();
        var money = new FadingLoop(source, new SoundCatalogSO
        {
            ContinuousPresets = new Dictionary<SoundPresetId, SoundClipProfile> { [preset] = new() { SoundKey = "Clip_Button" } },
        }, preset);
        Assert.True(SpinWait.SpinUntil(() => content.Load<AudioClip>("Clip_Button").State == ClipState.Loaded, TimeSpan.FromSeconds(60)));
        world.Frame(0.02);
        Do(() => SoundService.Play(SoundPresetId.Button));
        // Played as a one-shot, the clip gives the length that the FadingLoop has to reach to the
        // sample.
        var whole = SamplesHeard();

        Assert.Equal([whole, 0, 0], new[] { 1, 2, 3 }.Select(_ =>
        {
            money.Update(isWanted: true, volume: 1, fadeSeconds: 0);
            var heard = SamplesHeard();
            world.Frame(0.02);
            return heard;
        }));

        int SamplesHeard()
        {
            var heard = new float[96_000];
            mixer.Mix(heard);
            // FindLastIndex gives -1 for silence, so the result is then 0, and otherwise the
            // number of values up to the last audible one.
            return Array.FindLastIndex(heard, static sample => MathF.Abs(sample) > 1e-4f) + 1;
        }
    }

    [Fact]
    public void While_all_sound_is_suspended_nothing_is_heard_whatever_the_player_chooses()
    {
        var forest = Do(() => SoundService.StartLoop(SoundPresetId.GameplayAmbient));
        Do(() => SoundService.Play(SoundPresetId.Button));
        SoundManager.SuspendAll();
        // Choosing a volume while suspended must not let sound through, but the 70 has to hold
        // after ResumeAll, as the 0.7 shows.
        sound.Value = 70;
        music.Value = 70;

        Assert.False(SoundService.Play(SoundPresetId.Button));
        Assert.Null(SoundService.StartLoop(SoundPresetId.GameplayAmbient));
        // Suspending ends loops instead of pausing them, so whoever wants one afterwards has to
        // start it again.
        Assert.False(forest!.IsPlaying);
        Assert.Equal(0, SoundService.SoundEffectsVolume);
        Loudness();
        Assert.Equal(0, Loudness());

        SoundManager.ResumeAll();
        Assert.Equal(0.7f, SoundService.SoundEffectsVolume);
        Assert.NotNull(SoundService.StartLoop(SoundPresetId.GameplayAmbient));
    }

    /// <summary>The peak within a second, once everything has been read.</summary>
    private float Loudness()
    {
        // A clip that is still being read would be silent and make the result depend on the speed
        // of the disk.
        while (IsReading("Clip_Button") || IsReading("Clip_Tick"))
            Thread.Sleep(1);

        // Ten frames, 0.2 seconds in all, so that fades, delays and new sources move on before the
        // mix.
        for (var i = 0; i < 10; i++)
            world.Frame(0.02);

        var heard = new float[48_000];
        mixer.Mix(heard);
        return heard.Max(MathF.Abs);
    }

    /// <summary>As if it happened in a frame, so that what it starts goes on in the next ones.</summary>
    private T Do<T>(Func<T> call)
    {
        T answer = default!;
        world.Run(() => answer = call());
        return answer;
    }

    private bool IsReading(string clip) => content.Load<AudioClip>(clip).State == ClipState.Loading;
}
