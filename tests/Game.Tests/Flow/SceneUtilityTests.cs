/*
 * Checks which root object is taken for a level's content, and which scene is active while a
 * callback runs through RunWithMainSceneActive. Each test has its own GameWorld, disposed with the
 * test class.
 */
using Game.Flow;
using Game.World;

namespace Game.Tests.Flow;

public sealed class SceneUtilityTests : IDisposable
{
    private readonly GameWorld world = new();

    public void Dispose() => world.Dispose();

    /// <param name="roots">What stands at the top of the scene, in this order.</param>
    [Theory]
    [InlineData("Directional Light, ChestArea_Wood, Course", "Course")]
    [InlineData("Directional Light, ChestArea, Course, Level_3", "Level_3")]
    [InlineData("Directional Light, ChestArea", null)]
    public void A_level_is_found_among_what_stands_beside_it(string roots, string? expected)
    {
        // With both Course and Level_3 at the top, the root named like the scene wins although it
        // comes later.
        var scene = world.Scenes.Create("Level_3");
        foreach (var name in roots.Split(", "))
            _ = new SceneObject(name, scene);

        Assert.Equal(expected, LevelSceneRoots.FindContentRoot(scene)?.Object.Name);
        world.Scenes.Unload(scene);
        Assert.Null(LevelSceneRoots.FindContentRoot(scene));
    }

    [Fact]
    public void What_is_made_for_longer_than_a_level_goes_to_the_main_scene()
    {
        var level = world.Scenes.Create("Level_1");
        // With no main scene yet, the callback runs with the level still active.
        Assert.Equal(level, RunAndFindHome());

        var main = world.Scenes.Create(SceneUtility.MainSceneName);
        Assert.Equal(main, RunAndFindHome());
        Assert.Equal(level, world.Scenes.Active);
        // The level must be active again after a callback that throws, not only after one that
        // returns.
        Assert.Throws<InvalidOperationException>(
            () => SceneUtility.RunWithMainSceneActive(world, static () => throw new InvalidOperationException("It fails.")));
        Assert.Equal(level, world.Scenes.Active);
    }

    private Scene RunAndFindHome() => SceneUtility.RunWithMainSceneActive(world, () => world.Scenes.Active);
}
