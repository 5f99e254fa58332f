using Engine.Input;

namespace Kestrun.Whirlix;

/// <summary>Where the handling allows it, developers boost with key B without having bought one, and break the whirlix with X.</summary>
public sealed class DevKeys : Component, IFrameUpdate
{
    private WhirlixController whirlix = null!;
    private PlayerInput? input;

    public void FrameUpdate()
    {
        if (input?.IsPressed(Key.B) == true && whirlix.Handling.EnableDevPlayerBoostKey)
            whirlix.Boost.TryStartBoost(bypassAvailability: true);

        if (input?.IsPressed(Key.X) == true && whirlix.Handling.EnableDevDisassemblyKey && whirlix.IsSpinning)
            whirlix.Disassemble(whirlix.Velocity, whirlix.Velocity);
    }

    protected override void OnCreated()
    {
        whirlix = Object.Require<WhirlixController>();
        input = World.Find<PlayerInput>();
    }
}
