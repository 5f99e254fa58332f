using Engine.Platform;

namespace Game.Tests;

/// <summary>The whole game from its start, for what needs a level or a run.</summary>
internal sealed class RunningGame : TestGame
{
    public RunningGame(string dataFolder, int? level = null, bool selfPlay = false)
        : base(new HostOptions { DataFolder = dataFolder, FixedFrame = true, Level = level, SelfPlay = selfPlay }) => Host.Start();

    public bool IsIdle => Host.HasBeenIdle;

    public void RunToIdle() => RunUntil(() => IsIdle);
}
