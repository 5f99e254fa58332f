namespace Engine.Platform;

/// <summary>The drawable part of the window, in pixels. All positions on it count from the bottom left.</summary>
public sealed class Screen
{
    /// <summary>In pixels; no display is larger, and systems end a program that asks for much more.</summary>
    public const int LargestSide = 8192;

    /// <summary>Of a window that nobody has resized, before it grows with what the player has set for all programs.</summary>
    public static readonly (int Width, int Height) UsualSize = (540, 960);

    /// <summary>After the size or the safe area has changed.</summary>
    public event Action? Changed;

    public int Width { get; private set; } = UsualSize.Width;

    public int Height { get; private set; } = UsualSize.Height;

    public Vector2 Size => new(Width, Height);

    /// <summary>The part that no notch, rounded corner or system bar covers.</summary>
    public Rect SafeArea { get; private set; } = new(0, 0, UsualSize.Width, UsualSize.Height);

    /// <summary>Pixels per point: 2 on a display with doubled resolution.</summary>
    public float Density { get; private set; } = 1;

    /// <summary>The host's window calls this; tests may, to play on another screen.</summary>
    public void Resize(int width, int height, Rect? safeArea = null, float density = 1)
    {
        var area = safeArea ?? new Rect(0, 0, width, height);
        if ((width, height, area, density) == (Width, Height, SafeArea, Density) || width <= 0 || height <= 0)
            return;

        (Width, Height, SafeArea, Density) = (width, height, area, density);
        Changed?.Invoke();
    }
}
