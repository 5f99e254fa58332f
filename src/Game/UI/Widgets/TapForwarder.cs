using Engine.UI;

namespace Game.UI;

/// <summary>A tap here counts as one on a button elsewhere.</summary>
public sealed class TapForwarder : UiComponent, IPointerClick
{
    /// <summary>In canvas units. Whoever pulls further wants to scroll what lies beside, not to tap.</summary>
    private const float LongestWay = 60;

    public required Button Button { get; init; }

    public void PointerClick(in PointerEvent pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.PressPosition) <= LongestWay * Ui.Space.PixelsPerUnit)
            Button.Click();
    }
}
