using System.Text;
using Engine.Motion;
using Game.UI;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>How the result of a run comes in.</summary>
public abstract record ResultSettings
{
    public float ShowDuration { get; init; } = 0.32f;

    /// <summary>The share of its size at which it appears.</summary>
    public float ShowStartScale { get; init; } = 0.94f;

    public Ease ShowFadeEase { get; init; } = Ease.OutCubic;

    public Ease ShowScaleEase { get; init; } = Ease.OutCubic;
}

public sealed record StoppedResultSettings : ResultSettings
{
    /// <summary>Around the coins for the distance; {0} is their number.</summary>
    public CompositeFormat RunDistanceCoinFormat { get; init; } = CompositeFormat.Parse("+{0}");

    /// <summary>The same for the time in the air.</summary>
    public CompositeFormat AirBonusFormat { get; init; } = CompositeFormat.Parse("+{0}");

    /// <summary>The same for the sum of both.</summary>
    public CompositeFormat RunCurrencyEarnedFormat { get; init; } = CompositeFormat.Parse("Currency: +{0}");

    /// <summary>An advert on the way on comes before the coins fly to their counter, otherwise after that.</summary>
    public bool AdvertBeforeCoins { get; init; } = true;

    /// <summary>The last pause before the player is back at the launcher.</summary>
    public float PostHideIdleDelay { get; init; } = 0.5f;
}

public sealed record WonResultSettings : ResultSettings
{
    public DiamondCountUpSettings CountUp { get; init; } = new();

    /// <summary>Around the number of diamonds, which is {0}.</summary>
    public CompositeFormat GemRewardFormat { get; init; } = CompositeFormat.Parse("{0}");

    /// <summary>How the pictures of whirlix and launcher come in, and the words below them.</summary>
    public RowMotion Rows { get; init; } = new();

    /// <summary>From the advert on the way on, or from the press where none came, to the next level.</summary>
    public float PostAdResumeDelay { get; init; } = 0.35f;
}

/// <summary>Diamonds are few, and soon counted.</summary>
public sealed record DiamondCountUpSettings : RewardRevealCountUpSettings
{
    public DiamondCountUpSettings() => (CountUpDuration, CountUpEase) = (0.18f, Ease.OutCubic);
}
