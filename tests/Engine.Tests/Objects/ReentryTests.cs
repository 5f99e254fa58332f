/*
 * Lets components destroy themselves or their object in the middle of the very calls that the
 * engine is making to them. A recorder logs each call and then runs the reaction stored for that
 * moment, if there is one, so the destruction is nested inside the call. The tests then check that
 * neighbours still get their calls, that none comes twice and that nothing stays behind.
 */
namespace Engine.Tests.Objects;

/// <summary>Objects that are taken apart from within their own calls.</summary>
public sealed class ReentryTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Scene scene;
    private readonly List<string> calls = [];

    public ReentryTests()
    {
        scene = world.Scenes.Create("Test");
        // Without this an exception caused by the nested destruction might not reach the test.
        world.OnComponentFailed = (_, exception) => throw exception;
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("created")]
    [InlineData("enabled")]
    public void A_component_may_remove_itself_in_its_first_calls_and_its_neighbours_still_run(string moment)
    {
        var target = new SceneObject("object", scene, active: false);
        // The reaction is set in the initializer, before Add, because the first calls may come as
        // soon as the component is attached.
        target.Add(new Recorder("first", calls) { [moment] = static own => own.DestroyNow() });
        target.Add(new Recorder("second", calls));

        // The first component removes itself while the object's components are being called, and
        // the second must not be skipped for it.
        target.IsActiveSelf = true;
        // The object is active by now, so the calls come within Add, which hands back a component
        // that is already gone.
        var late = target.Add(new Recorder("late", calls) { [moment] = static own => own.DestroyNow() });

        Assert.Contains("second enabled", calls);
        Assert.False(late.Exists());
        Assert.Single(target.Components);
    }

    [Theory]
    [InlineData("disabled")]
    [InlineData("destroyed")]
    public void An_object_that_is_destroyed_again_from_within_gets_its_calls_once(string moment)
    {
        var target = new SceneObject("object", scene);
        // Starts a second, immediate destruction while the deferred one is under way. It must not
        // repeat the call it came from.
        target.Add(new Recorder("a", calls) { [moment] = static own => own.Object.DestroyNow() });
        calls.Clear();

        target.Destroy();
        world.Frame(0.02);

        Assert.Equal(["a disabled", "a destroyed"], calls);
        Assert.Empty(scene.Roots);
    }

    [Fact]
    public void What_is_put_below_a_destroyed_object_goes_with_it()
    {
        var parent = new SceneObject("parent", scene);
        parent.Destroy();
        // The destroyed parent is still in the tree until the frame ends, so it can take a child,
        // which then shares its fate.
        var child = new SceneObject("child", parent.Transform);
        var component = child.Add(new Recorder("a", calls));

        world.Frame(0.02);

        Assert.False(child.Exists());
        Assert.False(component.Exists());
    }

    [Fact]
    public void Destroying_what_is_gone_does_nothing()
    {
        var target = new SceneObject("object", scene);
        var component = target.Add(new Recorder("a", calls));
        target.Destroy();
        world.Frame(0.02);

        target.Destroy();
        component.Destroy();

        // Counts only entries equal to this text, so the created, enabled and disabled ones do not
        // matter.
        Assert.Single(calls, "a destroyed");
    }

    private sealed class Recorder(string name, List<string> calls) : Component
    {
        private readonly Dictionary<string, Action<Component>> reactions = [];

        public Action<Component> this[string moment]
        {
            // Being init-only, it allows reactions in an object initializer only. A second one for
            // the same moment replaces the first.
            init => reactions[moment] = value;
        }

        protected override void OnCreated() => Record("created");

        protected override void OnEnabled() => Record("enabled");

        protected override void OnDisabled() => Record("disabled");

        protected override void OnDestroyed() => Record("destroyed");

        private void Record(string moment)
        {
            // Logs before reacting, so calls caused by the reaction stand after their cause.
            calls.Add($"{name} {moment}");
            if (reactions.TryGetValue(moment, out var reaction))
                reaction(this);
        }
    }
}
