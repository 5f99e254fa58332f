using Engine.Input;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>Space or Enter in place of a touch on the world. It is meant so when nothing on the interface takes it as it goes down.</summary>
public sealed class WorldKey(GameWorld world)
{
    private readonly PlayerInput input = world.Get<PlayerInput>();
    private readonly UserInterface? userInterface = world.Find<UserInterface>();
    private Key meant;

    public bool IsPressed => input.IsPressed(meant);

    public bool IsHeld => input.IsHeld(meant);

    public bool IsReleased => input.IsReleased(meant);

    /// <summary>Where the arrows aim: 1 is right, -1 left.</summary>
    public int Side => (input.IsHeld(Key.Right) ? 1 : 0) - (input.IsHeld(Key.Left) ? 1 : 0);

    /// <summary>To be called once a frame.</summary>
    public void Update()
    {
        foreach (var key in (ReadOnlySpan<Key>)[Key.Space, Key.Enter])
        {
            if (input.IsPressed(key))
                meant = userInterface?.Focus.IsForWorld(key) != false ? key : Key.None;
        }
    }

    /// <summary>A key that is held counts, although something took it as it went down.</summary>
    public void TakeOver() => meant = input.IsHeld(Key.Space) ? Key.Space : Key.Enter;

    /// <summary>Only the next press counts again.</summary>
    public void Cancel() => meant = Key.None;
}
