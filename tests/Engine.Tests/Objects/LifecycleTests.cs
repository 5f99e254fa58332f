/*
 * Pins down which calls a component gets, in which order and at which moment of a frame. The
 * components write their calls into one shared list, and tests that care only for later calls
 * clear it after the setup. A frame is run by hand, which makes visible what happens at once and
 * what waits for the end of the frame. Further tests count the physics steps that frames cause and
 * check how the world closes its modules.
 */
namespace Engine.Tests.Objects;

public sealed class LifecycleTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Scene scene;
    private readonly List<string> calls = [];

    public LifecycleTests()
    {
        scene = world.Scenes.Create("Test");
        // Rethrows what a component throws, so that a failure inside a call fails the test.
        world.OnComponentFailed = (_, exception) => throw exception;
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Activating_a_tree_creates_everything_before_it_enables_anything()
    {
        // Below an inactive parent, adding components calls nothing, so the calls of the whole
        // tree come together on activation.
        var parent = new SceneObject("parent", scene, active: false);
        parent.Add(new Recorder("a", calls));
        new SceneObject("child", parent.Transform).Add(new Recorder("b", calls));
        Assert.Empty(calls);

        parent.IsActiveSelf = true;

        Assert.Equal(["a created", "b created", "a enabled", "b enabled"], calls);
    }

    [Fact]
    public void A_component_that_switches_itself_off_when_enabled_never_starts()
    {
        // The switch-off happens inside OnEnabled, so "a disabled" follows directly and the frame
        // adds no "a frame".
        new SceneObject("object", scene).Add(new Recorder("a", calls) { DisablesItself = true });

        world.Frame(0.02);

        Assert.Equal(["a created", "a enabled", "a disabled"], calls);
    }

    [Fact]
    public void A_destroyed_object_is_missing_at_once_but_leaves_the_tree_at_the_end_of_the_frame()
    {
        var parent = new SceneObject("parent", scene);
        var child = new SceneObject("child", parent.Transform);
        var component = child.Add(new Recorder("a", calls));
        calls.Clear();

        parent.Destroy();

        Assert.False(child.Exists());
        Assert.False(child.Transform.Exists());
        Assert.False(component.Exists());
        Assert.Null(world.FindFirst<Recorder>());
        // The object already counts as missing, but the tree and the component's last calls wait
        // for the end of the frame.
        Assert.Single(parent.Transform.Children);
        Assert.Empty(calls);

        world.Frame(0.02);

        Assert.Equal(["a disabled", "a destroyed"], calls);
        Assert.Empty(parent.Transform.Children);
        Assert.Throws<MissingObjectException>(() => component.World);
    }

    [Fact]
    public void Calls_follow_execution_order_and_skip_what_was_destroyed_in_the_same_frame()
    {
        var victim = new SceneObject("victim", scene);
        victim.Add(new Recorder("victim", calls));
        // Added after the victim, so only its execution order of -1 lets it act first. The
        // victim's own update, due later in the same frame, must then be left out.
        new SceneObject("killer", scene).Add(new Killer(victim));
        calls.Clear();

        world.Frame(0.02);

        Assert.DoesNotContain("victim frame", calls);
    }

    [Fact]
    public void Scaled_time_of_zero_stops_physics_but_not_frames()
    {
        new SceneObject("object", scene).Add(new Recorder("a", calls));
        // Physics steps are paid from scaled time, 0.1 * 0 = 0 seconds here, while frame updates
        // come regardless.
        world.Clock.TimeScale = 0;
        calls.Clear();

        world.Frame(0.1);

        Assert.Equal(["a frame"], calls);
        Assert.Equal(0, world.Clock.StepCount);
    }

    [Fact]
    public void A_module_that_fails_at_the_end_keeps_no_other_from_closing()
    {
        var ending = new GameWorld();
        ending.AddModule(new Closing(() => calls.Add("saved")));
        // The exception must neither escape from Dispose nor keep the other module from logging
        // "saved".
        ending.AddModule<IDisposable>(new Closing(() => throw new InvalidOperationException("broken")));

        ending.Dispose();

        Assert.Equal(["saved"], calls);
    }

    [Fact]
    public void Fifty_steps_make_a_second_at_any_frame_rate()
    {
        // 180 frames of 1/60 second are 3 seconds, and 3 * 50 = 150 steps. That is fewer steps
        // than frames, so the time left over has to be carried from frame to frame.
        for (var i = 0; i < 180; i++)
            world.Frame(1 / 60.0);

        Assert.Equal(150, world.Clock.StepCount);
    }

    private sealed class Closing(Action close) : IDisposable
    {
        public void Dispose() => close();
    }

    private sealed class Recorder(string name, List<string> calls) : Component, IFrameUpdate
    {
        public bool DisablesItself { get; init; }

        public void FrameUpdate() => calls.Add(name + " frame");

        protected override void OnCreated() => calls.Add(name + " created");

        protected override void OnEnabled()
        {
            calls.Add(name + " enabled");
            // Assigns in both cases: without the flag it sets true again, which must not cause a
            // second call.
            Enabled = !DisablesItself;
        }

        protected override void OnDisabled() => calls.Add(name + " disabled");

        protected override void OnDestroyed() => calls.Add(name + " destroyed");
    }

    [ExecutionOrder(-1)]
    private sealed class Killer(SceneObject victim) : Component, IFrameUpdate
    {
        public void FrameUpdate() => victim.Destroy();
    }
}
