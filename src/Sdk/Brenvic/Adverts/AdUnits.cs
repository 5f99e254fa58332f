namespace BrenvicV3;

/// <summary>
/// What the network calls the places that it has adverts for. Names that a platform has given belong to an installation, not into the
/// game; the game's own network takes any.
/// </summary>
public sealed record AdUnits
{
    public string Interstitial { get; init; } = "interstitial";

    /// <summary>Pays less, but nearly always has an advert.</summary>
    public string InterstitialBackfill { get; init; } = "interstitial-backfill";

    public string Rewarded { get; init; } = "rewarded";

    /// <inheritdoc cref="InterstitialBackfill"/>
    public string RewardedBackfill { get; init; } = "rewarded-backfill";

    public string Banner { get; init; } = "banner";
}
