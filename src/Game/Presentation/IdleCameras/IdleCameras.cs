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
            Brain = brain.Add<CameraBrain>(),
            UpgradeCamera = Add(launcher.Transform, "Upgrade Camera"),
            FocusCamera = AddFollowing(launcher, "Focus Camera"),
            PreLaunchCamera = Add(new SceneObject("Aim", launcher.Transform).Add<AimingView>().Transform, "PreLaunch Camera"),
        });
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

    private static VirtualCamera Add(Transform parent, string name)
    {
        var view = new SceneObject(name, parent);
        view.Add<WidthKeeper>();
        return view.Add<VirtualCamera>();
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
