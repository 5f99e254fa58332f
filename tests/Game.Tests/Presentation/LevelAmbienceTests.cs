/*
 * Checks when the ambient loop of a level starts and changes. A LevelAmbienceController runs in a
 * small world with stats whose level the test replaces, and Show moves from screen to screen and
 * lets a frame pass. Static state is reset before the controller is created and the recording
 * player removed at the end, since both outlive a test.
 */
using Engine.Platform;
using Game.Core;
using Game.Tests.Audio;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.Tests.Presentation;

public sealed class LevelAmbienceTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly TestStats stats = new();
    private readonly PlayedSounds sounds = new();

    public LevelAmbienceTests()
    {
        StaticState.Reset();
        SoundService.Player = sounds;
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
        Assert.Empty(sounds.Loops);
        // Loading the level prepares the sound ahead of time, but no loop runs before the idle
        // screen.
        Assert.Equal(SoundPresetId.GameplayAmbient, sounds.Prepared.Single());
        Show(ScreenType.Idle);
        Assert.Equal(SoundPresetId.GameplayAmbient, sounds.Loops.Single());
        Show(ScreenType.StopedScreen);
        Assert.Single(sounds.Loops);

        foreach (var (theme, preset) in new[]
        {
            (LevelTheme.Winter, SoundPresetId.GameplayWinterAmbient), (LevelTheme.Desert, SoundPresetId.GameplayDesertAmbient),
            (LevelTheme.Japan, SoundPresetId.GameplayJapanAmbient),
        })
        {
            stats.Level = new WhirlixStatsSO { EnvironmentTheme = theme };
            // A new level is not heard at once: the old landscape goes on until the idle screen
            // shows.
            Show(ScreenType.StopedScreen);
            Assert.DoesNotContain(preset, sounds.Loops);
            Show(ScreenType.Idle);
            Assert.Equal([preset], sounds.Loops);
        }
    }

    [Fact]
    public void It_comes_back_when_music_is_switched_on_again()
    {
        Show(ScreenType.Idle);
        SoundService.MusicEnabled = false;
        // Empties the record, so that a loop found in it later must have been started anew.
        sounds.Loops.Clear();
        world.Frame(0.02);
        Assert.Empty(sounds.Loops);

        SoundService.MusicEnabled = true;
        world.Frame(0.02);
        Assert.Single(sounds.Loops);
    }

    private void Show(ScreenType screen)
    {
        // Set before the event is raised, so that listeners who read the static screen see the
        // same one as in the event.
        GameEvents.CurrentScreen = screen;
        GameEvents.ScreenChanged.Raise(screen);
        world.Frame(0.02);
    }
}
