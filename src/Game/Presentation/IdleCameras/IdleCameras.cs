using Engine.Cameras;
using Engine.Graphics;
using Kestrun.Whirlix;

namespace Game.Presentation;

/// <summary>The views of a launcher between runs.</summary>
internal static class IdleCameras
{
    /// <summary>Call it when the launcher has its controller.</summary>
    public static void AddTo(SceneObject launcher)
    {
        var brain = new SceneObject("Main Camera", launcher.Transform);
        brain.Add(new Camera { KeepsFar = true });
        var cameras = launcher.Add(new WhirlixIdleCameraController
        {
            // A quick pull is over in half a second, and most of it should be seen from behind.
            Brain = brain.Add(new CameraBrain { DefaultBlendSeconds = 0.45f }),
            UpgradeCamera = Add(launcher, "Upgrade Camera", new Vector3(-3.75f, 4.5f, -9), pitch: 18, yaw: 23, fieldOfView: 51),
            FocusCamera = AddFollowing(launcher, "Focus Camera"),
            PreLaunchCamera = Add(launcher, "PreLaunch Camera", new Vector3(0, 4.6f, -8.4f), pitch: 22, yaw: 0, fieldOfView: 55),
        });
        cameras.PreLaunchCamera.Object.Add<AimingView>();
        // Softens the leaps of what it follows without lagging behind them.
        cameras.FocusCamera.Object.Require<CameraFollow>().Damping = 0.4f;
        cameras.FocusCamera.Object.Require<CameraComposer>().Damping = new Vector2(0.25f);
    }

    /// <summary>Shows developers a run from afar, and from behind the whirlix again.</summary>
    public static void ToggleFarView(WhirlixIdleCameraController cameras)
    {
        var far = cameras.Object.GetInChildren<WhirlixVistacamCameraHandling>()?.Object.Require<VirtualCamera>() ?? AddFarView(cameras.Object);
        if (far.Priority != CameraPriorities.Off)
        {
            cameras.ShowRunThrough(null);
            return;
        }

        // It flies there from what is seen.
        if (RenderScene.Of(cameras.World).MainCamera is { } seen)
            far.ForcePose(seen.Transform.Position, seen.Transform.Rotation);

        cameras.ShowRunThrough(far);
    }

    private static VirtualCamera Add(SceneObject launcher, string name, Vector3 position, float pitch, float yaw, float fieldOfView)
    {
        var view = new SceneObject(name, launcher.Transform);
        view.Transform.SetLocalPose(position, Rotations.FromEuler(pitch, yaw, 0));
        var camera = view.Add(new VirtualCamera { Lens = new Lens(fieldOfView) });
        view.Add<WidthKeeper>();
        return camera;
    }

    private static VirtualCamera AddFarView(SceneObject launcher)
    {
        var view = AddFollowing(launcher, "Follow Camera");
        view.Object.Add<WhirlixVistacamCameraHandling>();
        return view;
    }

    private static VirtualCamera AddFollowing(SceneObject launcher, string name)
    {
        var view = new SceneObject(name, launcher.Transform);
        view.Add<CameraFollow>();
        view.Add<CameraComposer>();
        return view.Add<VirtualCamera>();
    }
}
