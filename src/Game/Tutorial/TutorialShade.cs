using Engine.UI;
using Game.UI;

namespace Tutorial.UI;

/// <summary>
/// The dark layer of a tutorial. A tap on it leaves the tutorial and does nothing else, so none costs what the player didn't mean. Who pulls
/// means the launcher.
/// </summary>
public sealed class TutorialShade : UiComponent, IPointerClick, IPointerDrag
{
    /// <summary>In canvas units. Nobody wanders so far in a tap.</summary>
    private const float PullLength = 60;

    public event Action? Tapped;

    /// <summary>With the place in the window where it began.</summary>
    public event Action<Vector2>? Pulled;

    public Image Image { get; private init; } = null!;

    public static TutorialShade Add(UiRect screen)
    {
        var image = screen.NewChild<Image>("Shade");
        image.Color = Theme.Ink;
        image.Object.Add<WindowCover>();
        return image.Object.Add(new TutorialShade { Image = image });
    }

    public void PointerClick(in PointerEvent pointer) => Tapped?.Invoke();

    public void PointerDrag(in PointerEvent pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.PressPosition) > PullLength * Ui.Space.PixelsPerUnit)
            Pulled?.Invoke(pointer.PressPosition);
    }
}
