using Engine;
using Engine.Audio;
using Engine.Content;
using QL.Sound;
using QuarletSDK.ParameterSystem;

namespace Game.Tests.Audio;

[Collection("Static game state")]
public sealed class SoundPlayerTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly AudioMixer mixer;
    private readonly ContentStore content;
    private readonly FloatParameter sound = new(100);
    private readonly FloatParameter music = new(100);

    public SoundPlayerTests()
    {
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
                ContinuousPresets = new Dictionary<SoundPresetId, SoundClipProfile>
                {
                    [SoundPresetId.GameplayAmbient] = new() { SoundKey = "Clip_Button", Loop = true, Bus = SoundBus.Ambient, Priority = 10 },
                    [SoundPresetId.IdleWind] = new() { SoundKey = "Clip_Tick", Loop = true, Bus = SoundBus.Ambient, Priority = 5 },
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
        Assert.Equal(full / 2, Loudness(), full / 20);

        sound.Value = 0;
        Assert.False(SoundService.Play(SoundPresetId.Button));
        Assert.Equal(0, Loudness());
    }

    [Fact]
    public void A_pile_that_breaks_at_once_is_hardly_louder_than_one_crate()
    {
        Do(() => SoundService.Play(SoundPresetId.Button, volume: 0.3f));
        var one = Loudness();
        for (var i = 0; i < 6; i++)
            Do(() => SoundService.Play(SoundPresetId.Button, volume: 0.3f));

        Assert.InRange(Loudness(), one, one * 2.6f);
    }

    [Fact]
    public void A_missing_clip_is_silence() => Assert.True(SoundService.Play(SoundPresetId.Tick));

    [Fact]
    public void The_more_important_loop_stays_until_its_owner_stops_it()
    {
        var forest = Do(() => SoundService.StartLoop(SoundPresetId.GameplayAmbient));
        Assert.Null(SoundService.StartLoop(SoundPresetId.IdleWind));
        Assert.True(forest?.IsPlaying);

        forest!.Stop();
        var wind = Do(() => SoundService.StartLoop(SoundPresetId.IdleWind));
        forest.Stop();
        Assert.True(wind?.IsPlaying);
        Assert.True(Loudness() > 0);

        music.Value = 0;
        Assert.False(wind?.IsPlaying);
        Assert.Null(SoundService.StartLoop(SoundPresetId.GameplayAmbient));
    }

    /// <summary>The peak within a second, once everything has been read.</summary>
    private float Loudness()
    {
        while (IsReading("Clip_Button") || IsReading("Clip_Tick"))
            Thread.Sleep(1);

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
