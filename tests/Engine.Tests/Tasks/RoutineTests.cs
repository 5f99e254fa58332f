/*
 * Checks how a routine ends when its owner is switched off, its condition throws or its clean-up
 * fails. Run adds an Owner to a new object and starts the steps on it, and the tests then move the
 * world on frame by frame. Failures that the world reports through OnComponentFailed go into the
 * same log as the notes of the steps, so one list shows what ran and in which order.
 */
namespace Engine.Tests.Tasks;

public sealed class RoutineTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly List<string> log = [];

    public RoutineTests() => world.OnComponentFailed = (_, exception) => log.Add(exception.Message);

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_routine_that_switches_its_owner_off_at_once_gets_no_further_than_its_first_wait()
    {
        Run(Steps);
        world.Frame(0.02);
        world.Frame(0.02);

        Assert.Equal(["first step", "clean-up"], log);

        IEnumerator<Wait> Steps(Component owner)
        {
            try
            {
                // The step that is running still goes on to its yield. After that the routine is
                // only disposed, which runs the finally block but nothing else behind the yield.
                owner.Enabled = false;
                log.Add("first step");
                yield return Wait.NextFrame;
                log.Add("never");
            }
            finally
            {
                log.Add("clean-up");
            }
        }
    }

    [Fact]
    public void A_condition_that_fails_ends_its_routine_and_not_the_frame()
    {
        Run(_ => Steps());
        for (var i = 0; i < 3; i++)
            world.Frame(0.02);

        // The failure is reported before the routine is cleaned up, and no exception leaves Frame.
        Assert.Equal(["no answer", "clean-up"], log);

        IEnumerator<Wait> Steps()
        {
            try
            {
                yield return Wait.Until(() => throw new InvalidOperationException("no answer"));
                log.Add("never");
            }
            finally
            {
                log.Add("clean-up");
            }
        }
    }

    [Fact]
    public void A_clean_up_that_fails_does_not_keep_its_object_from_going()
    {
        var owner = Run(_ => Steps());
        owner.Object.Destroy();
        world.Frame(0.02);

        Assert.Equal(["clean-up failed"], log);
        Assert.Empty(world.Scenes.Active.Roots);

        static IEnumerator<Wait> Steps()
        {
            try
            {
                // The routine has to be paused inside the try, since disposing an iterator runs a
                // finally block only if its try was entered.
                yield return Wait.For(1);
            }
            finally
            {
                throw new InvalidOperationException("clean-up failed");
            }
        }
    }

    private Owner Run(Func<Component, IEnumerator<Wait>> steps)
    {
        var owner = new SceneObject("object", world.Scenes.Create("Test")).Add(new Owner());
        // Calling steps only makes the iterator; none of its body runs until the routine is
        // advanced.
        owner.Run(steps(owner));
        return owner;
    }

    private sealed class Owner : Component
    {
        public void Run(IEnumerator<Wait> steps) => StartRoutine(steps);
    }
}
