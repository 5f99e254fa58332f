using Engine.Content;
using Sdk;

namespace BrenvicV3;

/// <summary>How the services start. Addresses and keys are never in here: they belong to an installation.</summary>
[SettingsFile("BrenvicConfigurations")]
[UnusedFields("autoClearRemoteConfigsBeforeFetch")]
public sealed record SDKConfiguration
{
    /// <summary>Whether the services tell in the log what they do, as long as nobody chose otherwise in the debug console.</summary>
    public bool DevMode { get; init; }

    public BootConfiguration Mediation { get; init; } = new();

    public KorvaneConfiguration Korvane { get; init; } = new();

    public BootConfiguration CloudPlatform { get; init; } = new();

    public BootConfiguration Attribution { get; init; } = new();

    public BootConfiguration SecondaryAnalytics { get; init; } = new();

    public BootConfiguration Social { get; init; } = new();

    public AdSettings AdSettings { get; init; } = new();

    /// <summary>Whether values of the server count. Otherwise it only names the A/B test of this player.</summary>
    public bool AutoFetchRemoteConfigs { get; init; } = true;

    /// <summary>What remote values are until a server says something else.</summary>
    public IReadOnlyDictionary<string, string> RemoteDefaults { get; init; } = new Dictionary<string, string>();
}

public sealed record KorvaneConfiguration : BootConfiguration
{
    /// <summary>Asks the server of an installation for remote values.</summary>
    public bool UseRemoteConfig { get; init; }
}
