/*
 * Checks that a FaceCamera keeps its rotation while it has no target camera, and turns to a given
 * one within a single frame. Seen from the origin, a camera at (3, 0, 0) lies a quarter turn from
 * forward (+Z), hence 90 degrees, give or take 3.
 */
using Engine.Cameras;
using Engine.Graphics;

namespace Engine.Tests.Cameras;

public sealed class FaceCameraTests
{
    [Fact]
    public void A_sign_turns_towards_its_camera_in_the_same_frame()
    {
        using var world = new GameWorld();
        var scene = world.Scenes.Create("Test");
        var camera = new SceneObject("Camera", scene).Add<Camera>();
        var sign = new SceneObject("Sign", scene).Add<FaceCamera>();
        world.Frame(0.1);
        Assert.Equal(Quaternion.Identity, sign.Transform.Rotation);

        sign.TargetCamera = camera;
        camera.Transform.Position = new Vector3(3, 0, 0);
        world.Frame(0.1);

        Assert.Equal(90, sign.Transform.Rotation.ToEuler().Y, 3f);
    }
}
