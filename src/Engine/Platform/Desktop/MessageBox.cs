using System.Text;
using SDL;

namespace Engine.Platform.Desktop;

/// <summary>Tells the player something when there is no window, or none that still draws.</summary>
internal static unsafe class MessageBox
{
    /// <summary>On Linux the box grows with its longest line, beyond the screen; others break lines themselves.</summary>
    private const int LongestLine = 90;

    /// <summary>Returns when the player has closed it, or at once where no screen is.</summary>
    public static void Show(string title, string message) =>
        SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, OperatingSystem.IsLinux() ? Wrap(message) : message, null);

    private static string Wrap(string message)
    {
        var text = new StringBuilder();
        foreach (var line in message.Split('\n'))
        {
            var length = 0;
            foreach (var word in line.Split(' '))
            {
                if (length > 0)
                    text.Append(length + word.Length > LongestLine ? '\n' : ' ');

                length = length + word.Length > LongestLine ? word.Length : length + word.Length + 1;
                text.Append(word);
            }

            text.Append('\n');
        }

        return text.ToString().TrimEnd();
    }
}
