using Engine.Content;
using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace UI.Screens;

/// <summary>
/// Covers the shop while a purchase is on its way, with a ring that two colours fill in turn. It closes when the purchase is over,
/// however that went. Purchases with diamonds are done at once, so only the gallery opens it, on its page POPUPS.
/// </summary>
public sealed class ShopLoadingScreen : UIScreen
{
    private const float TurnSeconds = 1.6f;

    private Tween? turn;
    private Tween? middle;

    public required Image Ground { get; init; }

    /// <summary>Lies over the ground and grows until it covers it.</summary>
    public required Image Ring { get; init; }

    public required Image Middle { get; init; }

    protected override void OnEnabled()
    {
        GameEvents.ShopTransactionFinished += Close;
        var colors = World.Settings<InterfaceBackgroundSettings>().ShopLoading;
        Turn(colors.FillerColor, colors.BgColor);
        Middle.Color = colors.InnerMinColor;
        middle = Middle.ColorTo(colors.FillerColor, TurnSeconds).WithEase(Ease.OutCubic).Forever(LoopKind.BackAndForth).Unscaled();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        GameEvents.ShopTransactionFinished -= Close;
        turn?.Kill();
        middle?.Kill();
    }

    /// <summary>The screen below opens anew, so that it shows what was bought.</summary>
    private static void Close(bool hasSucceeded)
    {
        GameEvents.ShopLoadingClosed.Raise();
        GameEvents.OpenScreen.Raise(GameEvents.CurrentScreen);
    }

    private void Turn(Color next, Color last)
    {
        (Ring.Color, Ground.Color, Ring.FillAmount) = (next, last, 0);
        turn = Ring.FillTo(1, TurnSeconds).WithEase(Ease.OutCubic).Unscaled().OnComplete(() => Turn(last, next));
    }
}
