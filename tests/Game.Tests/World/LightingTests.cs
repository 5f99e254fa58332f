/*
 * Checks which RenderSettings a scene shows while lights come and go, and how quality and remote
 * values change its view and haze. Light puts an EnvironmentLightingApplier on an object of its
 * own, and Seen tells which applier's Air the scene has taken up. The later tests also add
 * cameras, whose ViewEnd is worked out from those settings. A new GameWorld is built for each test
 * case and disposed after it, so no light is left over for the next.
 */
using Engine.Graphics;
using Environment;
using Game.Tests.Levels;
using Game.Tests.Quality;
using Game.World.Lighting;
using Utilities;

namespace Game.Tests.World;

public sealed class LightingTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly QualityController quality;
    private readonly Scene scene;

    public LightingTests()
    {
        quality = TestQuality.AddTo(world);
        scene = world.Scenes.Create("Level");
    }

    /// <summary>
    /// Looked up anew at each read, because a change of light puts another settings object in its
    /// place.
    /// </summary>
    private RenderSettings Seen => RenderScene.Of(world).Settings;

    public void Dispose() => world.Dispose();

    [Fact]
    public void Every_way_in_and_out_leaves_the_light_of_what_is_on_show()
    {
        // Kept from before the first light, so that the end can show that this same object comes
        // back.
        var without = Seen;
        var first = Light("First level");
        var chest = Light("Chest", priority: 1);
        var film = Light("Film", priority: 2);
        Assert.Same(film.Air, Seen);

        // The next level is built behind a film that was asked for at the chest.
        var second = Light("Second level");
        // The first level lies hidden under the film, so nothing may change yet. It leaves the
        // second level as the one light of priority 0, to be seen once film and chest are off.
        first.Object.IsActiveSelf = false;
        Assert.Same(film.Air, Seen);

        film.Object.IsActiveSelf = false;
        Assert.Same(chest.Air, Seen);
        chest.Object.IsActiveSelf = false;
        Assert.Same(second.Air, Seen);
        chest.Object.IsActiveSelf = true;
        Assert.Same(chest.Air, Seen);

        second.Object.Destroy();
        chest.Object.Destroy();
        // Destroy gets a frame to take effect before the check.
        world.Frame(0.02);
        Assert.Same(without, Seen);
    }

    [Theory]
    [InlineData(QualityLevel.Low, false, "", 500, 30, 190)]
    [InlineData(QualityLevel.Low, true, "", 500, 15, 95)]
    [InlineData(QualityLevel.Medium, true, "", 1000, 30, 190)]
    [InlineData(QualityLevel.Low, false, "CAMERACLIPPING_A", 300, 500, 36.1f)]
    [InlineData(QualityLevel.Low, true, "CAMERACLIPPING_A", 300, 250, 18.05f)]
    [InlineData(QualityLevel.Medium, false, "CAMERACLIPPING_A", 600, 500, 36.1f)]
    [InlineData(QualityLevel.Medium, false, "cameraclipping_a", 1000, 30, 190)]
    public void View_and_haze_follow_the_quality_and_late_remote_values(
        QualityLevel tier, bool scalesHaze, string variant, float end, float hazeStart, float hazeLength)
    {
        var remote = new RemoteTexts();
        var lighting = new EnvironmentLighting { ViewDistance = new() { LowFarClipScale = 0.5f, AlsoScaleFog = scalesHaze } };
        var sun = new SceneObject("Directional Light", scene).Add(new EnvironmentLightingApplier(lighting));
        sun.Object.Add(new LevelViewDistanceQualityBinder(sun.Air, lighting) { Remote = remote });
        var camera = new SceneObject("Camera", scene).Add<Camera>();

        // Tier and variant are set after light and camera stand, so both must reach what is
        // already there. On Low the scale of 0.5 turns 1000 into 500 and the variant's 600 into
        // 300. Haze is halved with it only where scalesHaze is set, as from 30 to 15.
        quality.SetUserTierOverride(tier);
        remote["cameraClippingAb"] = variant;

        Assert.Equal((end, hazeStart), (camera.ViewEnd, Seen.FogStart));
        Assert.Equal(hazeLength, Seen.FogLength, 0.01f);
    }

    [Fact]
    public void Only_views_along_the_level_are_shortened()
    {
        (Seen.ViewEnd, Seen.ViewDistance) = (600, 0.5f);
        // 600 times 0.5 gives the 300 of a plain camera. KeepsFar, a Far of 5000 and an
        // orthographic view each leave a camera its own range.
        var run = Camera(new Camera());
        var idle = Camera(new Camera { KeepsFar = true });
        var vista = Camera(new Camera { Far = 5000 });
        var tracks = Camera(new Camera { IsOrthographic = true, Far = 20 });

        Assert.Equal([300, 1000, 5000, 20], new[] { run, idle, vista, tracks }.Select(camera => camera.ViewEnd));
    }

    private Camera Camera(Camera camera) => new SceneObject("Camera", scene).Add(camera);

    private EnvironmentLightingApplier Light(string name, int priority = 0) =>
        new SceneObject(name, scene).Add(new EnvironmentLightingApplier(new EnvironmentLighting()) { Priority = priority });
}
