/*
 * Gathers the platforms of one installation: Mediation and Korvane must be given at creation, a
 * cloud, attribution, analytics or social platform left out becomes a LocalPlatform that is ready
 * at once, and StoreReview alone may stay null.
 */
using KorvaneSDK;

namespace Sdk;

/// <summary>The outside platforms of an installation.</summary>
public sealed record PlatformSet
{
    public required IMediation Mediation { get; init; }

    public required Korvane Korvane { get; init; }

    public ICloudPlatform CloudPlatform { get; init; } = new LocalPlatform("CloudPlatform");

    public IAttribution Attribution { get; init; } = new LocalPlatform("Attribution");

    public IProgressionAnalytics SecondaryAnalytics { get; init; } = new LocalPlatform("SecondaryAnalytics");

    public IPlatform Social { get; init; } = new LocalPlatform("Social");

    /// <summary>Null where no store takes ratings.</summary>
    public IStoreReview? StoreReview { get; init; }
}
