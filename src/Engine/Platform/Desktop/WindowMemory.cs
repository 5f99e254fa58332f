using Engine.Preferences;

namespace Engine.Platform.Desktop;

/// <summary>Lets the window come back as the player left it.</summary>
internal sealed class WindowMemory(PreferenceStore preferences)
{
    private const string WidthKey = "WindowWidth";
    private const string HeightKey = "WindowHeight";
    private const string FullKey = "WindowFillsScreen";

    /// <summary>Smaller ones are damage, or were made small to be out of the way.</summary>
    private const int SmallestSide = 240;

    /// <summary>Null at the first start.</summary>
    public (int Width, int Height)? Size =>
        (preferences.GetInt(WidthKey), preferences.GetInt(HeightKey)) is var size and ( >= SmallestSide, >= SmallestSide) ? size : null;

    public bool FillsScreen => preferences.GetInt(FullKey) != 0;

    public void Keep(Window window)
    {
        preferences.SetInt(FullKey, window.FillsScreen ? 1 : 0);
        // That of the display is none to come back to.
        if (window.FillsScreen)
            return;

        preferences.SetInt(WidthKey, window.Size.Width);
        preferences.SetInt(HeightKey, window.Size.Height);
    }
}
