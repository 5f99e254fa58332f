using Engine.Preferences;

namespace Engine.Platform.Desktop;

/// <summary>Lets the window come back as the player left it.</summary>
internal sealed class WindowMemory(PreferenceStore preferences)
{
    private const string WidthKey = "WindowWidth";
    private const string HeightKey = "WindowHeight";
    private const string MaximizedKey = "WindowIsMaximized";
    private const string FullKey = "WindowFillsScreen";

    /// <summary>Smaller ones were made small to be out of the way.</summary>
    private const int SmallestSide = 240;

    /// <summary>Null until the player has chosen one, and for one that no window can have.</summary>
    public (int Width, int Height)? Size =>
        (preferences.GetInt(WidthKey), preferences.GetInt(HeightKey)) is var size
            and ( >= SmallestSide and <= Screen.LargestSide, >= SmallestSide and <= Screen.LargestSide) ? size : null;

    public bool IsMaximized => preferences.GetInt(MaximizedKey) != 0;

    public bool FillsScreen => preferences.GetInt(FullKey) != 0;

    public void Keep(Window window)
    {
        preferences.SetInt(FullKey, window.FillsScreen ? 1 : 0);
        preferences.SetInt(MaximizedKey, window.IsMaximized ? 1 : 0);
        KeepSize(window.FirstSize, window.MeasureSize());
    }

    /// <summary>A small display makes the window smaller than the player would have it, and the next one may be large.</summary>
    internal void KeepSize((int Width, int Height) first, (int Width, int Height) last)
    {
        // Between displays of different scaling a size is rounded.
        if (Math.Abs(last.Width - first.Width) <= 1 && Math.Abs(last.Height - first.Height) <= 1)
            return;

        preferences.SetInt(WidthKey, last.Width);
        preferences.SetInt(HeightKey, last.Height);
    }
}
