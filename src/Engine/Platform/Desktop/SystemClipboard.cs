/*
 * Passes text through the system's clipboard; a null read becomes empty.
 */
using SDL;

namespace Engine.Platform.Desktop;

internal sealed class SystemClipboard : Clipboard
{
    public override string Text
    {
        get => SDL3.SDL_GetClipboardText() ?? "";
        set => SDL3.SDL_SetClipboardText(value);
    }
}
