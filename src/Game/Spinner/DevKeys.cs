using Engine.Input;
using Managers;

namespace Kestrun.Whirlix;

/// <summary>
/// Developers silence the game with key M. Where the handling allows it, they boost with B without having bought one, and break the
/// whirlix with X.
/// </summary>
public sealed class DevKeys : Component, IFrameUpdate
{
    private WhirlixController whirlix = null!;
    private PlayerInput? input;

    public void FrameUpdate()
    {
        if (input?.IsPressed(Key.M) == true)
            ToggleSound();

        if (input?.IsPressed(Key.B) == true && whirlix.Handling.EnableDevPlayerBoostKey)
            whirlix.Boost.TryStartBoost(bypassAvailability: true);

        if (input?.IsPressed(Key.X) == true && whirlix.Handling.EnableDevDisassemblyKey && whirlix.IsSpinning)
            whirlix.Disassemble(whirlix.Velocity, whirlix.Velocity);
    }

    private static void ToggleSound()
    {
        if (SoundManager.IsSuspended)
            SoundManager.ResumeAll();
        else
            SoundManager.SuspendAll();
    }

    protected override void OnCreated()
    {
        whirlix = Object.Require<WhirlixController>();
        input = World.Find<PlayerInput>();
    }
}
