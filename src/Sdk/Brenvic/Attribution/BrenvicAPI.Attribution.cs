using Sdk;

namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Advertisers have counted a milestone, told by its token. Only developers hear of it.</summary>
    public static event Action<string>? OnMeasurementEventTrack;

    private const int PatienceMs = 5000;

    /// <summary>How this player came: the first answer of those who brought them. Null when they don't answer in time.</summary>
    /// <param name="timeoutMs"><see cref="Timeout.Infinite"/> for whoever can wait.</param>
    public static async Task<IReadOnlyDictionary<string, string>?> GetAttribution(int timeoutMs = PatienceMs) =>
        Mono is { } mono ? await mono.Attribution.GetAttribution(timeoutMs) : null;

    /// <summary>The network of advertisers that they name today, which may be another than at first. Empty when they don't answer in time.</summary>
    /// <inheritdoc cref="GetAttribution"/>
    public static async Task<string> GetAttributionNetwork(int timeoutMs = PatienceMs) =>
        Mono is { } mono ? await mono.Attribution.GetNetwork(timeoutMs) : "";

    /// <summary>What they call this machine, whenever they answer. Empty where they have no name for it.</summary>
    public static async Task<string> GetMeasurementPartnerId() => (await GetAttributionIds()).MeasurementPartnerId ?? "";

    /// <summary>What all advertisers call it. It is personal: show it nowhere, and never log it.</summary>
    /// <inheritdoc cref="GetMeasurementPartnerId"/>
    public static async Task<string> GetIdfa() => (await GetAttributionIds()).Idfa ?? "";

    /// <summary>Tells advertisers of a milestone.</summary>
    /// <param name="token">The name that they gave it.</param>
    public static void TrackMeasurementEvent(string token) => Mono?.Attribution.Track(token).Forget($"[Brenvic] ERROR: Event token {token}");

    internal static void RaiseMeasurementEventTrack(string token) => OnMeasurementEventTrack.Raise(token);

    private static async Task<AttributionIds> GetAttributionIds() => Mono is { } mono ? await mono.Attribution.GetIds() : new AttributionIds();
}
