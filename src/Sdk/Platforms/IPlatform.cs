using BrenvicV3;

namespace Sdk;

/// <summary>An outside platform that starts with the services, such as one for adverts.</summary>
public interface IPlatform
{
    string Name { get; }

    /// <summary>Ends when the platform is ready.</summary>
    Task Start();
}

/// <summary>Hears of every analytics event.</summary>
public interface IAnalytics : IPlatform
{
    void Track(string name, IReadOnlyDictionary<string, string> parameters);
}

public enum ProgressionState { Started, Completed, Failed }

/// <summary>Also follows how players get on with a part of the game.</summary>
public interface IProgressionAnalytics : IAnalytics
{
    void TrackProgression(ProgressionState state, string environment, string identifier);

    /// <summary>An advert was paid.</summary>
    void TrackAdvert(AdRevenue revenue);
}

/// <summary>Knows how this player came to the game, and tells advertisers of milestones.</summary>
public interface IAttribution : IPlatform
{
    /// <summary>Campaign, network and the like; see <see cref="LocalPlatform"/> for the names.</summary>
    Task<IReadOnlyDictionary<string, string>> GetAttribution();

    /// <param name="token">The name that the platform gave the milestone.</param>
    void TrackMeasurementEvent(string token);

    /// <summary>An advert was paid. So it shows which players are worth what they have cost.</summary>
    void TrackAdRevenue(AdRevenue revenue);
}
