using Engine.Content;
using Sdk;

namespace BrenvicV3;

/// <summary>How the services start. Addresses and keys are never in here: they belong to an installation.</summary>
[SettingsFile("BrenvicConfigurations")]
public sealed record SDKConfiguration
{
    /// <summary>Whether the services tell in the log what they do, as long as nobody chose otherwise in the debug console.</summary>
    public bool DevMode { get; init; }

    public BootConfiguration Mediation { get; init; } = new();

    public BootConfiguration Korvane { get; init; } = new();

    public BootConfiguration CloudPlatform { get; init; } = new();

    public BootConfiguration Attribution { get; init; } = new();

    public BootConfiguration SecondaryAnalytics { get; init; } = new();

    public BootConfiguration Social { get; init; } = new();

    public AdSettings AdSettings { get; init; } = new();

    /// <summary>What remote values are until a server says something else.</summary>
    public IReadOnlyDictionary<string, string> RemoteDefaults { get; init; } = new Dictionary<string, string>();
}
