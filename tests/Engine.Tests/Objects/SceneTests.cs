/*
 * Follows scenes through loading, held activation and unloading. A registered scene is filled by a
 * callback, and loading moves on only with the frames that a test runs.
 */
namespace Engine.Tests.Objects;

public sealed class SceneTests
{
    [Fact]
    public void A_scene_whose_activation_is_held_back_stays_asleep_until_it_may_wake()
    {
        using var world = new GameWorld();
        world.Scenes.Create("First");
        world.Scenes.Register("Second", static root => new SceneObject("content", root.Transform).Add<Marker>());

        var load = world.Scenes.Load("Second", additive: false, hold: true);
        world.Frame(0.02);
        Assert.Equal(1, load.Progress);
        // Loading reports itself complete, yet the content cannot be found even among inactive
        // objects.
        Assert.Null(world.FindFirst<Marker>(includeInactive: true));

        load.AllowActivation = true;
        // Two frames are allowed for waking the scene and finishing the load.
        world.Frame(0.02);
        world.Frame(0.02);

        Assert.True(load.Completion.IsCompleted);
        // The load was not additive, so the first scene has to be gone.
        Assert.Equal(["Second"], world.Scenes.Loaded.Select(scene => scene.Name));
        Assert.NotNull(world.FindFirst<Marker>());
    }

    [Fact]
    public void Unloading_the_active_scene_leaves_another_one_active()
    {
        using var world = new GameWorld();
        var first = world.Scenes.Create("First");
        var second = world.Scenes.Create("Second");
        world.Scenes.Active = second;

        world.Scenes.Unload(second);

        Assert.Same(first, world.Scenes.Active);
    }

    private sealed class Marker : Component;
}
