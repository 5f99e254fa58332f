using Engine.Input;

namespace Game.Idle;

/// <summary>Lets hints begin with what the player used last, also days ago. Who plays with keys need not press one to be shown them.</summary>
public sealed class FamiliarDevice : Component, IFrameUpdate
{
    private const string SavedKey = "FamiliarDevice";

    private PlayerInput input = null!;
    private InputDevice saved;

    public void FrameUpdate()
    {
        if (input.Device == saved)
            return;

        saved = input.Device;
        SaveStore.Save(SavedKey, saved);
    }

    protected override void OnCreated()
    {
        input = World.Get<PlayerInput>();
        saved = SaveStore.LoadOrNew<InputDevice>(SavedKey);
        input.Expect(saved);
    }
}
