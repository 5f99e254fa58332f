namespace Sdk;

/// <summary>How an advert stands on the screen.</summary>
public enum AdvertFormat { Interstitial, Rewarded, Banner }

/// <summary>What can happen to an advert.</summary>
public enum AdvertMoment
{
    Loaded,
    LoadFailed,

    /// <summary>One that was loaded has expired, and another has taken its place.</summary>
    Reloaded,
    Displayed,
    DisplayFailed,
    Clicked,
    CreativeKnown,

    /// <summary>The network pays for it.</summary>
    Paid,

    /// <summary>The player has earned the reward. Being closed follows.</summary>
    Rewarded,
    Hidden,

    /// <summary>Banners only.</summary>
    Expanded,
    Collapsed,
}

/// <summary>An advert, as its network describes it.</summary>
/// <param name="Revenue">What it earns, in dollars.</param>
public sealed record AdvertInfo(string Network, string Placement, string Creative, double Revenue, string RevenuePrecision, string Waterfall);

/// <param name="Info">Null where there is no advert to describe.</param>
/// <param name="Error">Why something failed; <see cref="IMediation.NoFill"/> when no network has an advert.</param>
public sealed record AdvertReport(
    AdvertFormat Format, AdvertMoment Moment, string AdUnit, AdvertInfo? Info = null, int Error = 0, string Message = "");

/// <summary>Asks many networks for adverts and shows them. Whatever it is asked for, it answers later, with a report.</summary>
public interface IMediation : IPlatform
{
    const int NoFill = 204;

    /// <summary>May come from any thread.</summary>
    event Action<AdvertReport>? Reported;

    /// <summary>Where it sees this player, such as "DE". Known once it has started; empty for a network that doesn't look.</summary>
    string Country => "";

    /// <param name="adUnit">The format and price class, as the platform names it. One that is empty has never any advert.</param>
    void Load(AdvertFormat format, string adUnit);

    bool IsReady(AdvertFormat format, string adUnit);

    /// <summary>Every show ends with <see cref="AdvertMoment.Hidden"/> or <see cref="AdvertMoment.DisplayFailed"/>.</summary>
    void Show(AdvertFormat format, string adUnit);

    void HideBanner(string adUnit);

    /// <param name="adUnit">Null for all of them.</param>
    void SetParameter(string name, string value, string? adUnit = null);

    /// <summary>The platform's own window for those who look after its networks.</summary>
    void ShowDebugger();
}
