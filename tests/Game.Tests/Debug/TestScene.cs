using Engine.Platform;

namespace Game.Tests.Debug;

/// <summary>One of the scenes that developers open by name.</summary>
internal sealed class TestScene : TestGame
{
    public TestScene(string name) : base(new HostOptions { DataFolder = Directory.CreateTempSubdirectory().FullName, FixedFrame = true, Scene = name })
    {
        Host.Start();
        RunUntil(() => World.Scenes.Active.Name == name);
    }
}
