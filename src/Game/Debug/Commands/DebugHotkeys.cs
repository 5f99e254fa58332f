using BrenvicV3;
using Engine.Input;

namespace Game.Debug.Commands;

/// <summary>Runs methods of the debug console by their keys, also while it is closed.</summary>
public sealed class DebugHotkeys : Component, IFrameUpdate
{
    private PlayerInput input = null!;

    public void FrameUpdate()
    {
        if (!input.HasKeyPress || input.TextReceiver is not null)
            return;

        // One that runs may bring others.
        foreach (var method in BrenvicAPI.Debug?.Methods.Where(method => method.Hotkey?.IsPressedThisFrame(input) == true).ToArray() ?? [])
            DebugConsole.Run(method);
    }

    protected override void OnCreated() => input = World.Get<PlayerInput>();
}
