using System.Numerics;
using Engine.Platform;

namespace Game.Tests;

/// <summary>The whole game from its start, for what needs a level or a run.</summary>
internal sealed class RunningGame : TestGame
{
    public RunningGame(string dataFolder, int? level = null, bool selfPlay = false)
        : base(new HostOptions { DataFolder = dataFolder, FixedFrame = true, Level = level, SelfPlay = selfPlay }) => Host.Start();

    public bool IsIdle => Host.HasBeenIdle;

    public void RunToIdle() => RunUntil(() => IsIdle);

    /// <summary>Pulls the launcher back and lets it go.</summary>
    public void Pull(float pixels = 200) => Drag(World.Get<Screen>().Size / 2, new Vector2(0, -pixels), frames: 30);
}
