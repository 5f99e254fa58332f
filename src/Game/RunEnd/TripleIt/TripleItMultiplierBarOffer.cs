using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards.TripleItAb;

/// <summary>A pointer sweeps over a bar of multipliers, and the player stops it. The button tells what that would give.</summary>
public sealed class TripleItMultiplierBarOffer : ITripleItOffer
{
    private readonly PopScaleVisibilityAnimator place;
    private readonly TripleItMultiplierBarView bar;
    private readonly IconNumber total;
    private double baseAmount;

    public TripleItMultiplierBarOffer(PopScaleVisibilityAnimator place, TripleItMultiplierBarView bar, FilmButton button, IconNumber total)
    {
        (this.place, this.bar, this.total, Button) = (place, bar, total, button);
        bar.MultiplierChanged += ShowTotal;
        button.Button.StateChanged += (state, _) => Follow(state);
    }

    public TripleItOfferKind Kind => TripleItOfferKind.MultiplierBar;

    public UiRect Place => place.Rect;

    public FilmButton Button { get; }

    public Advert Advert => Advert.rwStopTripleItMulti;

    public string AnalyticsType => "multi";

    public double Multiplier => bar.CurrentMultiplier;

    public float OpenDelay => bar.Settings.MultiplierAdOpenDelay;

    public void Show(double baseAmount)
    {
        if (place.Object.IsActiveSelf)
            return;

        this.baseAmount = baseAmount;
        total.MakeRoomFor(TotalFor(bar.BestMultiplier));
        place.Show();
        ShowTotal();
    }

    public void Hide() => place.HideImmediate();

    /// <remarks>
    /// A click ends when the finger is lifted, but what counts is where the pointer was when it came down. There it stays until the player can
    /// press again.
    /// </remarks>
    private void Follow(ControlState button)
    {
        bar.IsFrozen = button is ControlState.Pressed or ControlState.Disabled;
        if (button == ControlState.Pressed)
            bar.ShowHit();
    }

    private void ShowTotal() => total.Number.Text = TotalFor(Multiplier);

    private string TotalFor(double multiplier) =>
        NumberFormatter.Format(baseAmount + TripleItBonusMath.ComputeBonus(baseAmount, multiplier));
}
