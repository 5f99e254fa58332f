using Engine.Cameras;
using Engine.Input;
using Kestrun.Whirlix;

namespace Game.Presentation;

/// <summary>
/// Key V shows developers a run from afar, and from behind the whirlix again. Between runs O flies around the launcher.
/// </summary>
internal sealed class DevFollowView(WhirlixIdleCameraController cameras, VirtualCamera view) : Component, IFrameUpdate
{
    private const float OrbitSeconds = 6;

    private PlayerInput? input;

    public void FrameUpdate()
    {
        if (input?.IsPressed(Key.V) == true)
            cameras.ShowRunThrough(view.Priority == CameraPriorities.Off ? view : null);

        if (input?.IsPressed(Key.O) == true && cameras.Brain.Enabled)
            cameras.RunOrbitWarmupAsync(OrbitSeconds, 360, Transform, DestroyToken).Forget("The flight around the launcher");
    }

    protected override void OnCreated() => input = World.Find<PlayerInput>();
}
