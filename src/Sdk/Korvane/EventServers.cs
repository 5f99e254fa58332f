using Sdk;

namespace KorvaneSDK;

/// <summary>
/// Where events go. <see cref="QueueSettings"/> choose between the two; while one has no address, the other takes its place. Without any, events
/// wait on this machine.
/// </summary>
public sealed record EventServers(MakerServer LoadBalancer, MakerServer Gateway)
{
    /// <summary>A server that fails is left alone for this long, then for twice as long, and so on.</summary>
    public TimeSpan FirstPause { get; init; } = TimeSpan.FromSeconds(10);

    internal MakerServer At(KorvaneEndpointType endpoint)
    {
        var (wanted, other) = endpoint == KorvaneEndpointType.LB ? (LoadBalancer, Gateway) : (Gateway, LoadBalancer);
        return wanted.IsSet ? wanted : other;
    }
}
