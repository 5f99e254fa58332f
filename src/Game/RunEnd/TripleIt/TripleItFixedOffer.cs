/*
 * Offers a multiplier that is settled at construction, so a press takes the same one at any moment
 * and needs no delay before the advert.
 */
using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards.TripleItAb;

/// <summary>A button with a multiplier that stands on it.</summary>
public sealed class TripleItFixedOffer(
    TripleItOfferKind kind, PopScaleVisibilityAnimator place, FilmButton button, double multiplier, Advert advert, string analyticsType)
    : ITripleItOffer
{
    public TripleItOfferKind Kind => kind;

    public UiRect Place => place.Rect;

    public FilmButton Button => button;

    public Advert Advert => advert;

    public string AnalyticsType => analyticsType;

    public double Multiplier => multiplier;

    public float OpenDelay => 0;

    public void Show(double baseAmount)
    {
        // Repeated calls leave a visible offer alone, and the base amount changes nothing on it.
        if (!place.Object.IsActiveSelf)
            place.Show();
    }

    public void Hide() => place.HideImmediate();
}
