using Engine.Input;
using Engine.UI;
using Game.Economy;
using Game.UI;

namespace Game.Upgrades;

/// <summary>
/// Players who tap on a card again and again don't look where. For a moment after each tap its value can't be pressed, so a tap there buys as well.
/// So it does for those whom the guide has sent there, and while the cards make room for a new part.
/// </summary>
public sealed class BuyingHaste : UiComponent, IFrameUpdate, IPointerDown, IPointerUp
{
    private const double Seconds = 0.8;

    private double lastTap = double.NegativeInfinity;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public required QLButton ValueButton { get; init; }

    public void PointerDown(in PointerEvent pointer) => Hear(pointer);

    public void PointerUp(in PointerEvent pointer) => Hear(pointer);

    public void FrameUpdate() =>
        ValueButton.Enabled = World.Clock.RealTime - lastTap > Seconds && !Sales.IsLocked && GameEvents.CurrentPopup == ScreenType.None;

    /// <summary>Keys press only what has their focus.</summary>
    private void Hear(in PointerEvent pointer)
    {
        if (pointer.PointerId == PlayerInput.Keys)
            return;

        lastTap = World.Clock.RealTime;
        ValueButton.Enabled = false;
    }
}
