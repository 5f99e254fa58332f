using Engine.Input;

namespace Kestrun.Whirlix;

/// <summary>Lets developers boost with key B without having bought one, where the handling allows it.</summary>
public sealed class DevBoostKey : Component, IFrameUpdate
{
    private WhirlixController whirlix = null!;
    private PlayerInput? input;

    public void FrameUpdate()
    {
        if (input?.IsPressed(Key.B) == true && whirlix.Handling.EnableDevPlayerBoostKey)
            whirlix.Boost.TryStartBoost(bypassAvailability: true);
    }

    protected override void OnCreated()
    {
        whirlix = Object.Require<WhirlixController>();
        input = World.Find<PlayerInput>();
    }
}
