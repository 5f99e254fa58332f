using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards.TripleItAb;

public enum TripleItOfferKind
{
    Classic = 0,
    MultiplierBar = 1,
    X6 = 2,
}

/// <summary>One of the forms in which a reward can be multiplied for an advert.</summary>
public interface ITripleItOffer
{
    TripleItOfferKind Kind { get; }

    /// <summary>All of it. It shrinks away once the reward is multiplied.</summary>
    UiRect Place { get; }

    FilmButton Button { get; }

    Advert Advert { get; }

    /// <summary>Its name in analytics.</summary>
    string AnalyticsType { get; }

    /// <summary>What a press takes now.</summary>
    double Multiplier { get; }

    /// <summary>Seconds from the press to the advert.</summary>
    float OpenDelay { get; }

    /// <summary>Comes, unless it is there already.</summary>
    /// <param name="baseAmount">The reward that it multiplies.</param>
    void Show(double baseAmount);

    /// <summary>Leaves at once, and starts afresh when it comes back.</summary>
    void Hide();
}
