/*
 * Checks that MainCamera follows the scene named by the last AdditiveSceneActivated event.
 * AddCamera puts a Camera and a DynamicSceneObject on one object per scene, and the event decides
 * which of them is looked through. GameEvents is static, so it is reset before and after the test.
 */
using Engine.Graphics;
using Game.Core;
using Managers;

namespace Game.Tests.Flow;

public sealed class DynamicSceneObjectTests : IDisposable
{
    private readonly GameWorld world = new();

    public DynamicSceneObjectTests() => GameEvents.Reset();

    public void Dispose()
    {
        world.Dispose();
        GameEvents.Reset();
    }

    [Fact]
    public void The_camera_of_the_scene_that_plays_is_the_one_that_the_player_looks_through()
    {
        var main = AddCamera(SceneType.Main, startsHidden: false);
        var garage = AddCamera(SceneType.Garage, startsHidden: true);
        Assert.Same(main, RenderScene.Of(world).MainCamera);

        GameEvents.AdditiveSceneActivated!(SceneType.Garage);
        Assert.Same(garage, RenderScene.Of(world).MainCamera);

        GameEvents.AdditiveSceneActivated!(SceneType.Main);
        Assert.Same(main, RenderScene.Of(world).MainCamera);

        // A handler left behind by either DynamicSceneObject would keep the static delegate from
        // being null.
        world.Dispose();
        Assert.Null(GameEvents.AdditiveSceneActivated);
    }

    private Camera AddCamera(SceneType type, bool startsHidden)
    {
        // Inactive until both components are attached, so that neither becomes active without the
        // other.
        var holder = new SceneObject($"{type} Camera", world.Scenes.Create(type.ToString()), active: false);
        var camera = holder.Add<Camera>();
        holder.Add(new DynamicSceneObject { Scene = type, StartsHidden = startsHidden });
        holder.IsActiveSelf = true;
        return camera;
    }
}
