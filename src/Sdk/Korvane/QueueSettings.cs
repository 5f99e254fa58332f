namespace KorvaneSDK;

/// <summary>Ways into the maker's back end, by the names that its servers use.</summary>
public enum KorvaneEndpointType { GATEWAY, LB }

/// <summary>How long events wait for each other, and where they go then.</summary>
public sealed record QueueSettings
{
    /// <summary>As soon as so many are waiting, they are sent.</summary>
    public int Size { get; init; } = 10;

    /// <summary>An event that has waited for so long is sent with those that there are.</summary>
    public int Seconds { get; init; } = 90;

    /// <summary>How often an event tells the time played, also when nothing happens. 0 is never.</summary>
    public int PlaytimeSeconds { get; init; }

    public KorvaneEndpointType Endpoint { get; init; } = KorvaneEndpointType.LB;
}
