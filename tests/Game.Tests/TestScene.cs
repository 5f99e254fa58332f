using Engine.Platform;

namespace Game.Tests;

/// <summary>One of the scenes that developers open by name.</summary>
internal sealed class TestScene : TestGame
{
    public TestScene(string name) : base(new HostOptions { FixedFrame = true, Scene = name })
    {
        Host.Start();
        RunUntil(() => World.Scenes.Active.Name == name);
    }
}
