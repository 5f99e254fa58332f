using Engine.Graphics;

namespace Game.Debug.Tools.Showcase;

/// <summary>
/// Whirlixes and launchers of all levels, things of the road, models and effects, to be looked at from all sides in the light of any level:
/// <c>./play --scene showcase --level 3</c>. A small window tells the keys.
/// </summary>
public static class ShowcaseScene
{
    private const string Name = "showcase";

    public static void Register(SceneManager scenes, int level) => scenes.Register(Name, (root, _, _) =>
    {
        var eye = new SceneObject("Camera", root.Transform);
        var camera = eye.Add(new Camera { FieldOfView = 40, Near = 0.1f });
        var orbit = eye.Add(new ShowcaseOrbitCamera(camera));
        var thrower = new SceneObject("Effects", root.Transform).Add(new ClickRaycastParticleTester(camera));
        var switcher = new SceneObject("Exhibits", root.Transform).Add(new ShowcaseSwitcher(orbit, level));
        new SceneObject("Panel", root.Transform).Add(new ShowcasePanel(switcher, orbit, thrower));
        return Task.CompletedTask;
    });
}
