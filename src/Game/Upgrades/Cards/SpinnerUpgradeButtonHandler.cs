using Engine.Content;
using Engine.UI;
using Game.Economy;
using UI.Screens;

namespace Game.Upgrades;

/// <summary>
/// A tap on a card buys once. While the card is held it buys again and again, ever faster, whether or not each can be paid, and letting go
/// buys once more. What comes between ends the press for good.
/// </summary>
public sealed class SpinnerUpgradeButtonHandler : UiComponent, IFrameUpdate, IPointerDown, IPointerDrag, IPointerUp
{
    private double nextRepeat = double.PositiveInfinity;
    private float repeatedSeconds;
    private bool isFirstTap = true;
    private bool isFree;
    private bool isCutOff;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public required SpinnerUpgradeButton Upgrades { get; init; }

    private HeldCard Hold => field ??= World.Settings<UpgradeCardSettings>().Hold;

    /// <summary>Nothing has come between the player and the card: a tutorial, another panel, or an upgrade that is being shown.</summary>
    private bool IsFree => !Sales.IsLocked && GameEvents.CurrentPopup == ScreenType.None && CanvasGroup.AllowsInteraction(Object);

    public void PointerDown(in PointerEvent pointer)
    {
        (isFirstTap, isFree, isCutOff, repeatedSeconds) = (true, false, false, 0);
        nextRepeat = World.Clock.RealTime + Hold.InitialDelay;
    }

    /// <summary>A press on the price in diamonds is not ours.</summary>
    public bool TakesDrag(Vector2 way) => double.IsFinite(nextRepeat);

    public void PointerDrag(in PointerEvent pointer)
    {
        if (!Rect.ContainsWorld(pointer.Point))
            Stop();
    }

    public void PointerUp(in PointerEvent pointer) => Stop();

    public void FrameUpdate()
    {
        if (!double.IsFinite(nextRepeat))
            return;

        // A press may be a little early, while the cards still come back.
        var wasFree = isFree;
        isFree = IsFree;
        if (wasFree && !isFree)
            CutOff();

        if (!isFree || World.Clock.RealTime < nextRepeat)
            return;

        var interval = Numbers.Lerp(Hold.MaxRepeatRate, Hold.MinRepeatRate, repeatedSeconds / Hold.SpeedIncreaseTime);
        repeatedSeconds += interval;
        // After a long frame it goes on from now, rather than catch up all at once.
        nextRepeat = Math.Max(nextRepeat + interval, World.Clock.RealTime);
        Upgrades.Upgrade(isFirstTap);
        isFirstTap = false;
    }

    protected override void OnCreated() => Upgrades.Card.Button.Clicked += Release;

    protected override void OnDisabled() => CutOff();

    private void Release()
    {
        if (isCutOff)
            return;

        Upgrades.Upgrade(isFirstTap);
        isFirstTap = true;
    }

    private void CutOff()
    {
        isCutOff = true;
        Stop();
    }

    private void Stop() => nextRepeat = double.PositiveInfinity;
}
