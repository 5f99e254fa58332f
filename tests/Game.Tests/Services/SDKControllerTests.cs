/*
 * Starts an SDKController in a world that lacks the modules its services need and checks that it
 * still becomes ready.
 */
using Engine.Platform;
using Managers;

namespace Game.Tests.Services;

public sealed class SDKControllerTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose()
    {
        world.Dispose();
        StaticState.Reset();
    }

    [Fact]
    public void The_game_goes_on_without_services_that_can_not_start()
    {
        // None of the modules that they need is there.
        world.Clock.IsFixedFrame = true;
        world.Run(() => new SceneObject("Services", world.Scenes.Persistent).Add(new SDKController()));
        world.Frame(1);
        Assert.False(SDKController.IsSdksReady());

        // Not ready after one second, ready after 20 more: the wait for services has to end by
        // itself.
        for (var second = 0; second < 20; second++)
            world.Frame(1);

        Assert.True(SDKController.IsSdksReady());
    }
}
