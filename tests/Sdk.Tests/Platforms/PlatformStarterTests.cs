/*
 * Checks that PlatformStarter waits for a platform before the next one if its configuration says
 * BlocksOthers, and not otherwise. Each platform notes its name when started, and the test decides
 * when the first becomes ready.
 */
using Engine;

namespace Sdk.Tests.Platforms;

public sealed class PlatformStarterTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly List<string> started = [];

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(false, "first second")]
    [InlineData(true, "first")]
    public void Only_a_blocking_platform_holds_up_the_next_one(bool blocks, string expected)
    {
        var first = new TaskCompletionSource();
        world.Run(() => Start(first.Task, blocks).Forget("Starting"));
        // The first platform isn't ready yet, so the second is here only if nothing blocks it.
        Assert.Equal(expected, string.Join(' ', started));

        // Once the first is ready, a frame lets the waiting start go on. Without blocking, nothing
        // may start twice.
        world.Run(first.SetResult);
        world.Frame(0.01);
        Assert.Equal("first second", string.Join(' ', started));
    }

    private async Task Start(Task first, bool blocks)
    {
        var starter = new PlatformStarter(world.Tasks, CancellationToken.None);
        await starter.Start(new Platform("first", first, started), new BootConfiguration { BlocksOthers = blocks });
        await starter.Start(new Platform("second", Task.CompletedTask, started), new BootConfiguration());
    }

    private sealed class Platform(string name, Task ready, List<string> started) : IPlatform
    {
        public string Name => name;

        public Task Start()
        {
            started.Add(name);
            return ready;
        }
    }
}
