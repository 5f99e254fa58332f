/*
 * Checks cameras, frustums, levels of detail, queued draws and materials on a GameWorld that has a
 * Screen module but no window. The test class is created anew for each test, so no objects are
 * left over from another one. Add puts a component into the persistent scene at a given pose, and
 * the tests then ask the camera, the RenderScene or the ScenePicker directly.
 */
using Engine.Graphics;
using Engine.Platform;

namespace Engine.Tests.Graphics;

/// <summary>What the game may ask without any window.</summary>
public class SceneTests
{
    private readonly GameWorld world = new();

    public SceneTests() => world.AddModule(new Screen()).Resize(540, 960);

    [Fact]
    public void A_point_on_the_screen_leads_to_the_world_and_back()
    {
        var camera = Add<Camera>(new Vector3(3, 2, -5), new Vector3(20, 30, 0));
        var ahead = camera.Transform.Position + (camera.Transform.Forward * 10);

        var middle = Pixel(ahead);
        var right = Pixel(ahead + camera.Transform.Right + camera.Transform.Up);

        // The viewport runs from 0 to 1 and its z is the distance ahead in metres, so a point 10 m
        // straight ahead lands in the middle of 540 x 960 with z = 10.
        Assert.Equal(0, Vector3.Distance(new Vector3(270, 480, 10), middle), 0.01f);
        Assert.True(right.X > 270 && right.Y > 480, "Right is right and up is up.");
        Assert.Equal(0, Vector3.Distance(ahead + camera.Transform.Right + camera.Transform.Up, camera.ScreenToWorld(right)), 0.001f);
        var ray = camera.ScreenRay(new Vector2(right.X, right.Y));
        // The cross product of parallel directions is zero, so the ray has to run through the same
        // point that ScreenToWorld finds.
        Assert.Equal(0, Vector3.Cross(ray.Direction, Vector3.Normalize(camera.ScreenToWorld(right) - ray.Origin)).Length(), 0.001f);
        Assert.True(camera.WorldToViewport(camera.Transform.Position - camera.Transform.Forward).Z < 0);

        Vector3 Pixel(Vector3 place) => camera.WorldToViewport(place) * new Vector3(540, 960, 1);
    }

    [Fact]
    public void The_frustum_holds_what_the_camera_sees()
    {
        var camera = Add<Camera>(default);
        (camera.Near, camera.Far) = (1, 100);
        var frustum = camera.GetFrustum();

        Assert.True(frustum.Intersects(Box(0, 0, 50)));
        // The box is 0.5 m high, so its lower edge at 5.65 m is still below 10 m x tan 30° = 5.77
        // m. At 6.5 m the edge is at 6.25 m and outside.
        Assert.True(frustum.Intersects(Box(0, 5.9f, 10)), "60 degrees reach 5.8 m up at 10 m.");
        Assert.False(frustum.Intersects(Box(0, 6.5f, 10)));
        Assert.False(frustum.Intersects(Box(0, 0, -2)));
        Assert.False(frustum.Intersects(Box(0, 0, 102)));
        Assert.True(camera.GetFrustum(far: 200).Intersects(Box(0, 0, 102)));
        Assert.False(camera.GetFrustum(near: 60).Intersects(Box(0, 0, 50)));

        camera.Transform.Rotation = Rotations.FromEuler(18, 23, 0);
        // The box is so wide that, with the camera turned, one end of it lies well past the near
        // plane although none of it is in view. Comparing it with one plane after another isn't
        // enough to rule it out.
        Assert.False(camera.GetFrustum().Intersects(Bounds.FromCenter(new Vector3(0, -5, -20), new Vector3(500, 10, 30))),
            "Wide land behind the camera.");
    }

    /// <summary>
    /// Bias multiplies the size, so 20 m with a bias of 3 still gets level 0. The finest level
    /// allowed holds even close up, as the cases at 5 m show. At 500 m the size is below both
    /// limits, and 2, one past the last level, means that none is shown.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 0, 0)]
    [InlineData(20, 1, 0, 1)]
    [InlineData(20, 3, 0, 0)]
    [InlineData(5, 1, 1, 1)]
    [InlineData(5, 1, 2, 1)]
    [InlineData(500, 1, 0, 2)]
    public void Detail_follows_the_size_in_the_picture(float distance, float bias, int finest, int expected)
    {
        var camera = Add<Camera>(default);
        var group = Add<LodGroup>(new Vector3(0, 0, distance));
        group.SetLevels(new LodLevel(0.1f), new LodLevel(0.01f, group.Object.Add<MeshRenderer>()));
        var scene = RenderScene.Of(world);
        (scene.Pipeline.LodBias, scene.Pipeline.MaximumLodLevel) = (bias, finest);

        new ScenePicker(scene).ChooseDetail(camera, 0);

        Assert.Equal(expected, group.Current);
    }

    [Fact]
    public void A_group_that_is_switched_off_hides_nothing()
    {
        var group = Add<LodGroup>(default);
        // The group has to be off before SetLevels, as the test is about whether that call claims
        // the renderer.
        group.Enabled = false;
        var renderer = group.Object.Add<MeshRenderer>();

        group.SetLevels(new LodLevel(0.1f, renderer));

        Assert.Null(renderer.LodGroup);
    }

    [Fact]
    public void Draws_for_one_frame_do_not_pile_up_without_a_renderer()
    {
        var (scene, target) = (RenderScene.Of(world), new RenderTarget(4, 4));
        for (var i = 0; i < 3; i++)
        {
            world.Frame(0.02);
            scene.DrawInto(target, Shapes.Paint("FFFFFF"));
        }

        // Three frames queued a draw each and nothing consumed them, so a new frame must drop what
        // the last one left.
        Assert.Single(scene.Preparations);
    }

    [Fact]
    public void The_camera_that_draws_last_is_the_main_one_until_it_is_switched_off()
    {
        var idle = Add<Camera>(default);
        var onboard = Add<Camera>(default);
        var scene = RenderScene.Of(world);
        Assert.Same(onboard, scene.MainCamera);

        // Of two cameras the one added later wins, and switching it off hands the role back
        // without any other call.
        onboard.Enabled = false;
        Assert.Same(idle, scene.MainCamera);
    }

    [Fact]
    public void A_copied_material_goes_its_own_way()
    {
        var original = Shapes.Paint("FF0000").Set("_BaseMap", Texture2D.White);
        var copy = original.Copy("Mine").Set("_BaseColor", Color.FromHex("0000FF"));

        Assert.Equal(1, original.GetColor("_BaseColor").R, 0.001f);
        Assert.Same(Texture2D.White, copy.GetTexture("_BaseMap"));
        Assert.Contains("HAS_BaseMap", copy.Keywords);
        // The keyword follows the texture: setting null removes it again. The cast picks the
        // overload of Set for textures.
        Assert.DoesNotContain("HAS_BaseMap", copy.Set("_BaseMap", (Texture?)null).Keywords);
    }

    private static Bounds Box(float x, float y, float z) => Bounds.FromCenter(new Vector3(x, y, z), new Vector3(0.5f));

    private T Add<T>(Vector3 position, Vector3 euler = default) where T : Component, new()
    {
        var added = new SceneObject(typeof(T).Name, world.Scenes.Persistent);
        // The pose is set before the component is added, so the component finds itself in place
        // from the start.
        added.Transform.SetPose(position, Rotations.FromEuler(euler));
        return added.Add<T>();
    }
}
