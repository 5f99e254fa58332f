namespace Engine.UI;

/// <summary>The quads of one graphic, in whole window pixels as seen from its pivot.</summary>
public sealed class UiMesh
{
    internal int Revision { get; private set; } = -1;

    /// <summary>Pixels in a canvas unit.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>The rectangle to draw in, its edges on whole pixels.</summary>
    public Rect Box { get; private set; }

    internal void Begin(UserInterface ui, Rect box)
    {
        Revision = ui.Revision;
        PixelsPerUnit = ui.Space.PixelsPerUnit;
        Box = box;
    }
}
