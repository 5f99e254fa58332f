/*
 * Translates letters and digits by their distance from the first of their range, so both enums
 * must list them in the same unbroken order; keys without an entry become None, which DebugWindows
 * doesn't pass on.
 */
using Engine.Input;
using ImGuiNET;

namespace Engine.UI;

/// <summary>Our keys by ImGui's names: those that text fields and lists there know.</summary>
internal static class DebugKeys
{
    /// <summary>
    /// If Key.C is Key.A + 2, it becomes ImGuiKey.A + 2.
    /// </summary>
    public static ImGuiKey Find(Key key) => key switch
    {
        >= Key.A and <= Key.Z => ImGuiKey.A + (key - Key.A),
        >= Key.Digit0 and <= Key.Digit9 => ImGuiKey._0 + (key - Key.Digit0),
        Key.Left => ImGuiKey.LeftArrow,
        Key.Right => ImGuiKey.RightArrow,
        Key.Up => ImGuiKey.UpArrow,
        Key.Down => ImGuiKey.DownArrow,
        Key.Home => ImGuiKey.Home,
        Key.End => ImGuiKey.End,
        Key.Enter => ImGuiKey.Enter,
        Key.Escape => ImGuiKey.Escape,
        Key.Tab => ImGuiKey.Tab,
        Key.Backspace => ImGuiKey.Backspace,
        Key.Delete => ImGuiKey.Delete,
        Key.Shift => ImGuiKey.ImGuiMod_Shift,
        Key.Control => ImGuiKey.ImGuiMod_Ctrl,
        _ => ImGuiKey.None,
    };
}
