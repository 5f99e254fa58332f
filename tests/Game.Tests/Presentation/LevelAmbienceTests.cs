using Engine.Platform;
using Game.Core;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.Tests.Presentation;

public sealed class LevelAmbienceTests : ISoundPlayer, IDisposable
{
    private readonly GameWorld world = new();
    private readonly TestStats stats = new();
    private Loop? heard;
    private SoundPresetId? prepared;

    public LevelAmbienceTests()
    {
        StaticState.Reset();
        SoundService.Player = this;
        new SceneObject("SoundManager", world.Scenes.Create("Main")).Add(new LevelAmbienceController { Levels = stats });
    }

    public void Dispose()
    {
        world.Dispose();
        SoundService.Player = null;
    }

    [Fact]
    public void The_landscape_is_heard_from_the_first_idle_screen_on_and_changes_with_the_level()
    {
        GameEvents.ReloadLevelData.Raise();
        Show(ScreenType.Loading);
        Assert.Null(heard);
        Assert.Equal(SoundPresetId.GameplayAmbient, prepared);
        Show(ScreenType.Idle);
        Assert.Equal(SoundPresetId.GameplayAmbient, heard?.Preset);
        Show(ScreenType.StopedScreen);
        Assert.True(heard?.IsPlaying);

        foreach (var (theme, preset) in new[]
        {
            (LevelTheme.Winter, SoundPresetId.GameplayWinterAmbient), (LevelTheme.Desert, SoundPresetId.GameplayDesertAmbient),
            (LevelTheme.Japan, SoundPresetId.GameplayJapanAmbient),
        })
        {
            stats.Level = new WhirlixStatsSO { EnvironmentTheme = theme };
            Show(ScreenType.StopedScreen);
            Assert.NotEqual(preset, heard?.Preset);
            Show(ScreenType.Idle);
            Assert.Equal(preset, heard?.Preset);
        }
    }

    [Fact]
    public void It_comes_back_when_music_is_switched_on_again()
    {
        Show(ScreenType.Idle);
        SoundService.MusicEnabled = false;
        heard!.Stop();
        world.Frame(0.02);
        Assert.Null(heard);

        SoundService.MusicEnabled = true;
        world.Frame(0.02);
        Assert.NotNull(heard);
    }

    void ISoundPlayer.Play(SoundPresetId preset, float volume, float pitch)
    {
    }

    ISoundLoopHandle ISoundPlayer.StartLoop(SoundPresetId preset) => heard = new Loop(this, preset);

    void ISoundPlayer.PrepareLoop(SoundPresetId preset) => prepared = preset;

    private void Show(ScreenType screen)
    {
        GameEvents.CurrentScreen = screen;
        GameEvents.ScreenChanged.Raise(screen);
        world.Frame(0.02);
    }

    private sealed class Loop(LevelAmbienceTests player, SoundPresetId preset) : ISoundLoopHandle
    {
        public SoundPresetId Preset => preset;

        public bool IsPlaying => player.heard == this;

        public void Stop() => player.heard = null;
    }
}
