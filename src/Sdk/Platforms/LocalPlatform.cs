using System.Security.Cryptography;
using BrenvicV3;

namespace Sdk;

/// <summary>
/// Stands in for an outside platform where there is no account for one: it is ready at once, forgets what it hears, and
/// says that the player came by themselves.
/// </summary>
public sealed class LocalPlatform(string name) : IProgressionAnalytics, ICloudPlatform, IAttribution
{
    private static readonly Dictionary<string, string> Organic = new()
    {
        ["Adgroup"] = "",
        ["Campaign"] = "",
        ["Creative"] = "",
        ["Network"] = "Organic",
        ["ClickLabel"] = "",
        ["CostAmount"] = "",
        ["CostType"] = "",
        ["TrackerName"] = "Organic",
        ["TrackerToken"] = "",
        ["SocialInstallReferrer"] = "",
    };

    public string Name => name;

    public AttributionIds Ids { get; } = new();

    public Task Start() => Task.CompletedTask;

    public void Track(string name, IReadOnlyDictionary<string, string> parameters)
    {
    }

    public Task<string> RenewAuthToken() => Task.FromResult(RandomNumberGenerator.GetHexString(64));

    public void TrackProgression(ProgressionState state, string environment, string identifier)
    {
    }

    public void TrackAdvert(AdRevenue revenue)
    {
    }

    public Task<IReadOnlyDictionary<string, string>> GetAttribution() => Task.FromResult<IReadOnlyDictionary<string, string>>(Organic);

    public Task TrackMeasurementEvent(string token) => Task.CompletedTask;

    public void TrackAdRevenue(AdRevenue revenue)
    {
    }
}
