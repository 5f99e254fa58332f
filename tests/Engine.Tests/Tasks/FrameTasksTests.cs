/*
 * Checks how awaiting code, waits with a token and calls from other threads tie in with the frames
 * of a GameWorld. The tests set up their waits first and then move the world on by hand, with
 * Frame or by pumping its context. Starter brings code into a frame: its first FrameUpdate
 * switches it off, so the action runs once.
 */
namespace Engine.Tests.Tasks;

public sealed class FrameTasksTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Awaiting_code_goes_on_in_the_frame_that_its_wait_names()
    {
        var log = new List<string>();
        async Task Work()
        {
            await world.Tasks.NextFrame();
            log.Add($"next {world.Clock.FrameCount}");
            await world.Tasks.EndOfFrame();
            log.Add($"end {world.Clock.FrameCount}");
            await world.Tasks.Delay(0.1);
            log.Add($"delay {world.Clock.FrameCount}");
            await Task.WhenAll(world.Tasks.NextFrame(), world.Tasks.Delay(0.1));
            log.Add($"all {world.Clock.FrameCount}");
        }

        new SceneObject("object", world.Scenes.Create("Test")).Add(new Starter(() => Work().Forget("The test")));
        for (var i = 0; i < 20; i++)
            world.Frame(0.02);

        // Work starts in frame 1. At 0.02 a frame, a delay of 0.1 takes five frames, so 2 becomes
        // 7; WhenAll ends with the slower of its two waits, five frames later at 12.
        Assert.Equal(["next 2", "end 2", "delay 7", "all 12"], log);
    }

    [Fact]
    public void A_wait_for_a_destroyed_component_ends_as_cancelled()
    {
        var component = new SceneObject("object", world.Scenes.Create("Test")).Add(new Starter(() => { }));
        var wait = world.Tasks.Until(() => false, component.DestroyToken);

        component.Object.Destroy();
        world.Frame(0.02);
        world.Frame(0.02);

        Assert.True(wait.IsCanceled);
    }

    [Fact]
    public void A_thread_that_waits_for_the_main_one_gets_its_failure()
    {
        var waiting = Task.Run(() => world.Tasks.Context.Send(static _ => throw new InvalidOperationException("no"), null));
        // Send blocks its thread until the callback has run here, so this thread must keep
        // pumping; merely waiting for the task would never end.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            world.Tasks.Context.Pump();
            return waiting.IsCompleted;
        }, TimeSpan.FromSeconds(60)));

        Assert.IsType<InvalidOperationException>(waiting.Exception!.InnerException);
    }

    private sealed class Starter(Action start) : Component, IFrameUpdate
    {
        public void FrameUpdate()
        {
            Enabled = false;
            start();
        }
    }
}
