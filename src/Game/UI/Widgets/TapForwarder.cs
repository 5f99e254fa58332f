using Engine.UI;

namespace Game.UI;

/// <summary>A tap here counts as one on a button elsewhere.</summary>
public sealed class TapForwarder : Component, IPointerClick
{
    public required Button Button { get; init; }

    public void PointerClick(in PointerEvent pointer) => Button.Click();
}
