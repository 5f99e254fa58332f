using Engine.Platform;
using Game.Core;
using Game.Flow;
using Game.Levels;
using Managers;
using MirelleAPI.Scripts.Builders;

namespace Game.Tests;

/// <summary>
/// The game's main scene alone: all services and the player's values, but no level and no boot. Every screen can be opened in it,
/// and it stands at once.
/// </summary>
internal sealed class TestScreens : TestGame
{
    /// <inheritdoc cref="TestGame(HostOptions)"/>
    public TestScreens(string? dataFolder = null)
        : base(new HostOptions { DataFolder = dataFolder, FixedFrame = true, Scene = SceneUtility.MainSceneName })
    {
        Do(() =>
        {
            // What the scenes before the main one leave behind.
            new SceneObject("Services", World.Scenes.Persistent).Add<SDKController>();
            ProjectBuilder.Create(World, typeof(WhirlixGame).Assembly);
        });
        Host.Start();
        Do(Service<SavedProgress>().Reload);
    }

    /// <summary>Opens a screen as buttons do, and returns one of its components.</summary>
    public T Open<T>(ScreenType screen) where T : Component
    {
        Do(() => GameEvents.OpenScreen.Raise(screen));
        RunFrames(1);
        return World.FindFirst<T>() ?? throw new InvalidOperationException($"{screen} shows no {typeof(T).Name}.");
    }
}
