/*
 * Checks how a task that waits for a tween ends when the tween is killed or the wait is cancelled.
 * The waits begin inside world.Run, and they are settled by later frames, not inside Kill or
 * Cancel. So each test acts between two frames and looks at the outcome after the next.
 */
using Engine.Motion;

namespace Engine.Tests.Motion;

public sealed class TweenWaitTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Tweens tweens;

    public TweenWaitTests() => tweens = new Tweens(world);

    public void Dispose() => world.Dispose();

    [Fact]
    public void Waiting_for_a_tween_that_somebody_kills_ends_in_a_later_frame()
    {
        var resumed = false;
        var tween = tweens.Value(0, 1, 1, _ => { }).Forever();
        world.Run(() => Wait(tween, () => resumed = true).Forget("Test"));
        world.Frame(0.1);

        tween.Kill();
        // Kill must not run the waiting code in the middle of the caller's own.
        Assert.False(resumed);

        world.Frame(0.1);
        Assert.True(resumed);
    }

    [Fact]
    public void A_token_cancelled_right_after_the_kill_still_wins()
    {
        using var source = new CancellationTokenSource();
        var tween = tweens.Value(0, 1, 1, _ => { });
        Task? wait = null;
        world.Run(() => wait = tween.WaitForEnd(source.Token));
        world.Frame(0.1);

        tween.Kill();
        // The kill has not resumed the wait yet, so a cancellation before the next frame still
        // decides how the task ends.
        source.Cancel();
        world.Frame(0.1);

        Assert.True(wait!.IsCanceled);
    }

    [Fact]
    public void Cancelling_the_wait_kills_the_tween_where_it_stands()
    {
        using var source = new CancellationTokenSource();
        var value = 0f;
        var tween = tweens.Value(0, 1, 1, x => value = x).WithEase(Ease.Linear);
        world.Run(() => tween.WaitForEnd(source.Token).Forget("Test"));
        world.Frame(0.1);

        source.Cancel();
        world.Frame(0.1);
        // A tween that survived would have moved on from 0.1 by now.
        world.Frame(0.1);

        Assert.Equal((false, 0.1f), (tween.IsAlive, value));
    }

    /// <summary>
    /// Reaches the action only when the wait ends normally, since a cancelled one throws at the
    /// await.
    /// </summary>
    private static async Task Wait(Tween tween, Action then)
    {
        await tween.WaitForEnd();
        then();
    }
}
