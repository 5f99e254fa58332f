using Sdk;

namespace BrenvicV3;

/// <summary>What becomes of an advert, for those who asked for it. Each is called once at most, always on the main thread.</summary>
public sealed class AdvertCallbacks
{
    public Action? Clicked { get; init; }

    public Action? Displayed { get; init; }

    /// <summary>It wasn't seen, or not in time. Nothing follows, except what one that appears far too late still earns.</summary>
    public Action? DisplayFailed { get; init; }

    /// <summary>It is over. What it earned may be known later.</summary>
    public Action? Hidden { get; init; }

    /// <summary>The next one of its format has come.</summary>
    public Action? Loaded { get; init; }

    public Action? LoadFailed { get; init; }

    /// <summary>The player has earned the reward.</summary>
    public Action? RewardReceived { get; init; }

    public Action<AdRevenue>? Paid { get; init; }

    /// <summary>It counts, because it was paid.</summary>
    public Action? Success { get; init; }

    public Action? CreativeIdGenerated { get; init; }

    public Action? ExpireReloaded { get; init; }

    /// <summary>Nobody was asked for an advert, since a condition forbids it. Nothing follows.</summary>
    public Action? Dismiss { get; init; }

    /// <summary>Banners only.</summary>
    public Action? Expanded { get; init; }

    /// <inheritdoc cref="Expanded"/>
    public Action? Collapsed { get; init; }

    internal Action? For(AdvertMoment moment) => moment switch
    {
        AdvertMoment.Loaded => Loaded,
        AdvertMoment.LoadFailed => LoadFailed,
        AdvertMoment.Reloaded => ExpireReloaded,
        AdvertMoment.Displayed => Displayed,
        AdvertMoment.DisplayFailed => DisplayFailed,
        AdvertMoment.Clicked => Clicked,
        AdvertMoment.CreativeKnown => CreativeIdGenerated,
        AdvertMoment.Paid => Success,
        AdvertMoment.Rewarded => RewardReceived,
        AdvertMoment.Hidden => Hidden,
        AdvertMoment.Expanded => Expanded,
        AdvertMoment.Collapsed => Collapsed,
        _ => null,
    };
}
