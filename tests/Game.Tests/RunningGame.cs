using System.Collections.Concurrent;
using Autofac;
using Engine;
using Engine.Platform;
using Game.Core;
using Managers.Installer;

namespace Game.Tests;

/// <summary>The whole game without a window, from its start. Its clock runs as fast as the machine can.</summary>
internal sealed class RunningGame : IDisposable
{
    private const double FrameSeconds = 1 / 60.0;

    private readonly GameHost host;
    private readonly ConcurrentQueue<string> errors = [];

    public RunningGame(string dataFolder, int? level = null)
    {
        host = new GameHost(new WhirlixGame(), new HostOptions { DataFolder = dataFolder, FixedFrame = true, Level = level });
        Log.Written += KeepError;
        host.Install();
        host.Start();
    }

    public GameWorld World => host.World;

    /// <summary>What was logged as an error since the start.</summary>
    public IReadOnlyCollection<string> Errors => errors;

    public bool IsIdle => host.HasBeenIdle;

    public static T Service<T>() where T : class => ManagerInstaller.MainContainer!.Resolve<T>();

    /// <summary>Does something as if it happened in a frame, so that what it starts goes on in the next ones.</summary>
    public void Do(Action action) => World.Run(action);

    public void RunToIdle() => RunUntil(() => IsIdle);

    public void RunUntil(Func<bool> condition)
    {
        var giveUp = DateTime.UtcNow.AddSeconds(60);
        while (!condition())
        {
            Assert.True(DateTime.UtcNow < giveUp, $"Still waiting on the screen {GameEvents.CurrentScreen}.");
            RunFrames(1);

            // Loading goes on in other threads.
            Thread.Sleep(1);
        }
    }

    public void RunFrames(int count)
    {
        for (var i = 0; i < count; i++)
            host.Frame(FrameSeconds);
    }

    /// <summary>Ends the game as the player would.</summary>
    public void Dispose()
    {
        host.Dispose();
        Log.Written -= KeepError;
    }

    private void KeepError(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            errors.Enqueue($"{entry.Message} {entry.Exception}");
    }
}
