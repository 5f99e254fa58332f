using Engine.Cameras;
using Engine.Input;
using Kestrun.Whirlix;

namespace Game.Presentation;

/// <summary>Key V shows developers a run from afar, and from behind the whirlix again.</summary>
internal sealed class DevFollowView(WhirlixIdleCameraController cameras, VirtualCamera view) : Component, IFrameUpdate
{
    public void FrameUpdate()
    {
        if (World.Find<PlayerInput>()?.IsPressed(Key.V) == true)
            cameras.ShowRunThrough(view.Priority == CameraPriorities.Off ? view : null);
    }
}
