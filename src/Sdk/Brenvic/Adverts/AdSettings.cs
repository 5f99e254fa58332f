namespace BrenvicV3;

/// <summary>How the services look after adverts.</summary>
public sealed record AdSettings
{
    public AutoAdLoad Banner { get; init; } = new();

    public AutoAdLoad Interstitial { get; init; } = new() { LoadAtStart = true };

    public AutoAdLoad Rewarded { get; init; } = new() { LoadAtStart = true };

    /// <summary>Whether a format without an advert tries a second ad unit, one that pays less and has more.</summary>
    public bool UseBackfillFeature { get; init; } = true;

    /// <summary>Whether those who brought the player hear what adverts earn.</summary>
    public bool SendRevenueEventAutomatically { get; init; } = true;
}

/// <summary>Whether the first advert of a format is loaded before anybody asks for it.</summary>
public sealed record AutoAdLoad
{
    public bool LoadAtStart { get; init; }

    /// <summary>In seconds, once the network has started.</summary>
    public float LoadAtStartDelay { get; init; }
}
