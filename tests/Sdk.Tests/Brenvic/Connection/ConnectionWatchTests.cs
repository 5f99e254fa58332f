/*
 * Checks that a watch tells its listeners of changes in the connection, and looks for them only
 * while it has listeners. The watch asks Look, which here counts its calls and answers from a
 * field that the test switches. Frames of a quarter second move the watch on, so a change is heard
 * only after RunSeconds.
 */
using BrenvicV3;
using Engine;

namespace Sdk.Tests.Brenvic.Connection;

public sealed class ConnectionWatchTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly ConnectionWatch watch;
    private readonly List<bool> heard = [];
    private bool hasNetwork = true;
    private int looks;

    public ConnectionWatchTests()
    {
        world.Clock.IsFixedFrame = true;
        watch = new ConnectionWatch(world.Tasks, CancellationToken.None) { Look = Look };
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Only_changes_are_told_and_only_while_somebody_listens()
    {
        RunSeconds(5);
        Assert.Equal(0, looks);

        world.Run(() =>
        {
            // Added first and throws at each change, so the list behind it fills only if one
            // listener's failure does not stop the others.
            watch.Add(Fail);
            watch.Add(heard.Add);
        });
        RunSeconds(5);
        // The state found at first is not a change and is not told.
        Assert.Empty(heard);
        hasNetwork = false;
        RunSeconds(5);
        hasNetwork = true;
        RunSeconds(5);
        Assert.Equal([false, true], heard);

        watch.Remove(Fail);
        watch.Remove(heard.Add);
        RunSeconds(3);
        // Counted anew only after three seconds, so that a look already under way when the last
        // listener left does not matter.
        looks = 0;
        hasNetwork = false;
        RunSeconds(5);
        Assert.Equal((2, 0), (heard.Count, looks));

        // The network is already off when the listener comes back. That is not told; only the
        // return of the network adds the third entry.
        world.Run(() => watch.Add(heard.Add));
        RunSeconds(3);
        hasNetwork = true;
        RunSeconds(3);
        Assert.Equal([false, true, true], heard);
    }

    private static void Fail(bool isConnected) => throw new InvalidOperationException("It has nothing to do with the network.");

    private Task<bool> Look()
    {
        looks++;
        return Task.FromResult(hasNetwork);
    }

    private void RunSeconds(int count)
    {
        for (var frame = 0; frame < count * 4; frame++)
            world.Frame(0.25);
    }
}
