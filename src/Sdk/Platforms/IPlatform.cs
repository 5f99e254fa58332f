using BrenvicV3;

namespace Sdk;

/// <summary>An outside platform that starts with the services, such as one for adverts.</summary>
public interface IPlatform
{
    string Name { get; }

    /// <summary>Ends when the platform is ready.</summary>
    Task Start();
}

/// <summary>Hears of every analytics event, also of those before it is ready.</summary>
public interface IAnalytics : IPlatform
{
    void Track(string name, IReadOnlyDictionary<string, string> parameters);
}

/// <summary>Also tells installations apart.</summary>
public interface ICloudPlatform : IAnalytics
{
    /// <summary>A new token, by which servers of the platform recognise this installation. It is secret: show it nowhere, and never log it.</summary>
    Task<string> RenewAuthToken();
}

public enum ProgressionState { Started, Completed, Failed }

/// <summary>Also follows how players get on with a part of the game.</summary>
public interface IProgressionAnalytics : IAnalytics
{
    void TrackProgression(ProgressionState state, string environment, string identifier);

    /// <summary>An advert was paid.</summary>
    void TrackAdvert(AdRevenue revenue);
}

/// <summary>How advertisers recognise a device. Null for what it doesn't have.</summary>
/// <param name="MeasurementPartnerId">The platform's own name for it.</param>
/// <param name="SdkVersion">Of the platform's library.</param>
/// <param name="Idfa">The same for all makers.</param>
/// <param name="Idfv">The same for all games of this maker.</param>
public sealed record AttributionIds(string? MeasurementPartnerId = null, string? SdkVersion = null, string? Idfa = null, string? Idfv = null);

/// <summary>Knows how this player came to the game, and tells advertisers of milestones. It answers whenever it can, or never.</summary>
public interface IAttribution : IPlatform
{
    /// <summary>As far as they are known when <see cref="GetAttribution"/> has its answer.</summary>
    AttributionIds Ids { get; }

    /// <summary>Campaign, network and the like; see <see cref="LocalPlatform"/> for the names.</summary>
    Task<IReadOnlyDictionary<string, string>> GetAttribution();

    /// <summary>Ends when the platform has counted it.</summary>
    /// <param name="token">The name that the platform gave the milestone.</param>
    Task TrackMeasurementEvent(string token);

    /// <summary>An advert was paid. So it shows which players are worth what they have cost.</summary>
    void TrackAdRevenue(AdRevenue revenue);
}
