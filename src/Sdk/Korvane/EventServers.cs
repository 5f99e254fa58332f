using Sdk;

namespace KorvaneSDK;

/// <summary>Where events go. <see cref="QueueSettings"/> choose between the two; one without an address is off, and events wait for it.</summary>
public sealed record EventServers(MakerServer LoadBalancer, MakerServer Gateway)
{
    /// <summary>A server that fails is left alone for this long, then for twice as long, and so on.</summary>
    public TimeSpan FirstPause { get; init; } = TimeSpan.FromSeconds(10);

    internal MakerServer At(KorvaneEndpointType endpoint) => endpoint == KorvaneEndpointType.LB ? LoadBalancer : Gateway;
}
