namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Advertisers have counted a milestone, told by its token. Only developers hear of it.</summary>
    public static event Action<string>? MeasurementEventTracked;

    /// <summary>The network of advertisers that brought this player. Empty when nobody answers soon.</summary>
    public static async Task<string> GetAttributionNetwork() => Mono is { } mono ? await mono.Attribution.GetNetwork() : "";

    /// <summary>Tells advertisers of a milestone.</summary>
    /// <param name="token">The name that they gave it.</param>
    public static void TrackMeasurementEvent(string token) => Mono?.Attribution.Track(token).Forget($"The measurement event {token}");

    internal static void RaiseMeasurementEventTracked(string token) => MeasurementEventTracked.Raise(token);
}
