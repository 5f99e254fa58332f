using Engine.Platform;
using Game.Core;
using Game.Flow;
using Managers;
using MirelleAPI.Scripts.Builders;
using Scriptables;

namespace Game.Tests;

/// <summary>
/// The game's main scene alone: all services and the player's values, but no level and no boot. Every screen can be opened in it,
/// and it stands at once.
/// </summary>
internal sealed class TestScreens : TestGame
{
    private readonly string? ownFolder;

    /// <param name="dataFolder">For tests that end the game and start it again; others get a fresh one.</param>
    public TestScreens(string? dataFolder = null)
        : this(dataFolder ?? Directory.CreateTempSubdirectory().FullName, isOwnFolder: dataFolder is null)
    {
    }

    private TestScreens(string folder, bool isOwnFolder)
        : base(new HostOptions { DataFolder = folder, FixedFrame = true, Scene = SceneUtility.MainSceneName })
    {
        ownFolder = isOwnFolder ? folder : null;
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

    public override void Dispose()
    {
        base.Dispose();
        if (ownFolder is not null)
            Directory.Delete(ownFolder, recursive: true);
    }
}
