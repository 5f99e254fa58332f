using System.Numerics;
using Autofac;
using Engine.Content;
using Engine.Input;
using Engine.Platform;
using Engine.Preferences;
using Engine.UI;
using Game.Core;
using Game.Debug.Tools;
using Managers;
using Managers.Installer;
using Sdk;

namespace Game.Tests;

/// <summary>A game without a window. Its clock runs as fast as the machine can.</summary>
internal abstract class TestGame : IDisposable
{
    private const double FrameSeconds = 1 / 60.0;
    private const int PatienceMilliseconds = 60_000;

    /// <summary>So long the game waits for the reward of an advert that was closed.</summary>
    private const int FramesForLateRewards = 31;

    private readonly TestFolder? ownFolder;
    private TestFolder? changedContent;

    /// <param name="options">Those that end the game and start it again name its folder. Others get a fresh one.</param>
    protected TestGame(HostOptions options)
    {
        ownFolder = options.DataFolder is null ? new TestFolder() : null;
        Host = new GameHost(new WhirlixGame(), options with { DataFolder = options.DataFolder ?? ownFolder! });
        World.AddModule<TimeProvider>(new TestDay());
        SharedContent.GiveTo(World);
        Host.Install();
        TestAdverts.RunOut();
        World.EndModule<IMediation>();
        World.AddModule<IMediation>(Adverts);
    }

    public GameWorld World => Host.World;

    public TestAdverts Adverts { get; } = new();

    /// <summary>Since the start. A test reads or expects them all, or fails.</summary>
    public LoggedErrors Errors { get; } = new();

    protected GameHost Host { get; }

    private bool IsWaitingForServers =>
        !SDKController.IsSdksReady() && File.Exists(Path.Combine(World.Get<Application>().DataFolder, "services.json"));

    public static T Service<T>() where T : class => ManagerInstaller.MainContainer!.Resolve<T>();

    /// <summary>Does something as if it happened in a frame, so that what it starts goes on in the next ones.</summary>
    public void Do(Action action)
    {
        World.Run(action);
        AnswerAdverts();
    }

    /// <summary>Writes one of the game's settings files, as designers do, and presses Alt+L. The file itself stays as it was shipped.</summary>
    public void ReadAnew(string settings, string text)
    {
        World.Get<ContentStore>().Index.Replace(settings, changedContent ??= new TestFolder(), text);
        Do(Service<FileReloader>().ReadAnew);
    }

    public void RunUntil(Func<bool> condition)
    {
        var start = System.Environment.TickCount64;
        while (!condition())
        {
            Assert.True(System.Environment.TickCount64 - start < PatienceMilliseconds, $"Still waiting on the screen {GameEvents.CurrentScreen}.");
            RunFrames(1);

            // Loading goes on in other threads. A server must have as long as it has with players, whose frames take 17 ms.
            Thread.Sleep(IsWaitingForServers ? 17 : 1);
        }
    }

    public void RunFrames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Host.Frame(FrameSeconds);
            AnswerAdverts();
        }
    }

    /// <summary>Presses what stands on a screen and lets go, as a finger does.</summary>
    public void Tap(Component part) => Tap(World.Get<UserInterface>().Space.ToPixels(part.Object.Require<UiRect>().WorldCenter));

    /// <param name="place">In pixels of the window.</param>
    public void Tap(Vector2 place) => Drag(place, Vector2.Zero, frames: 2);

    /// <inheritdoc cref="Tap(Vector2)"/>
    public void Drag(Vector2 from, Vector2 way, int frames)
    {
        var input = World.Get<PlayerInput>();
        input.Send(InputEvent.Press(from));
        RunFrames(1);
        input.Send(InputEvent.Move(from + way));
        RunFrames(frames);
        input.Send(InputEvent.Release());
        RunFrames(2);
    }

    /// <summary>Holds a key for some frames.</summary>
    public void Press(Key key, int frames = 2)
    {
        var input = World.Get<PlayerInput>();
        input.Send(InputEvent.Key(key, down: true));
        RunFrames(frames);
        input.Send(InputEvent.Key(key, down: false));
        RunFrames(2);
    }

    /// <summary>Ends the game as the player would, and leaves behind what it does.</summary>
    public void Close() => Host.Dispose();

    /// <summary>Ends the game as the player would.</summary>
    public void Dispose()
    {
        Close();
        Errors.Dispose();
        // Tests without a whole game would otherwise find its last popup open.
        StaticState.Reset();
        ownFolder?.Dispose();
    }

    /// <summary>Ends the game as a power cut does: nothing is saved any more.</summary>
    public void Kill()
    {
        var saved = Path.Combine(World.Get<Application>().DataFolder, "preferences.json");
        World.Get<PreferenceStore>().Flush();
        var atDeath = File.ReadAllText(saved);
        Dispose();
        File.WriteAllText(saved, atDeath);
    }

    private void AnswerAdverts()
    {
        while (Adverts.Answer())
        {
            World.Run(World.Tasks.Context.Pump);
            for (var i = 0; i < FramesForLateRewards && !Adverts.HasPaid; i++)
                Host.Frame(FrameSeconds);
        }
    }
}
