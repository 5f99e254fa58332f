using Engine.Input;

namespace BrenvicV3;

[Flags]
public enum HotkeyModifier
{
    None = 0,
    Shift = 1,
    Ctrl = 2,
    Alt = 4,
}

/// <summary>Runs a method of the debug console while that is closed.</summary>
public readonly record struct HotkeyCombo(HotkeyModifier Modifiers, Key Key)
{
    public override string ToString() => Modifiers == HotkeyModifier.None ? $"{Key}" : $"{Modifiers}+{Key}";

    /// <summary>More modifiers than it asks for do no harm. But without any, the key belongs to the game as soon as one is held.</summary>
    public bool IsPressedThisFrame(PlayerInput input)
    {
        if (!input.IsPressed(Key))
            return false;

        var held = (input.IsHeld(Key.Shift) ? HotkeyModifier.Shift : 0)
            | (input.IsHeld(Key.Control) ? HotkeyModifier.Ctrl : 0)
            | (input.IsHeld(Key.Alt) ? HotkeyModifier.Alt : 0);
        return Modifiers == HotkeyModifier.None ? held == HotkeyModifier.None : held.HasFlag(Modifiers);
    }
}
