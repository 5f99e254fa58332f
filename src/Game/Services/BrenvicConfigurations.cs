using Engine.Content;

namespace Game.Services;

/// <summary>How the services start. Addresses and keys are never in here, see <see cref="ServiceAddresses"/>.</summary>
[SettingsFile("BrenvicConfigurations")]
public sealed record BrenvicConfigurations
{
    /// <summary>The platforms that the boot waits for, by name.</summary>
    public IReadOnlyList<string> Preconditions { get; init; } = [];

    /// <summary>What remote values are until a server says something else.</summary>
    public IReadOnlyDictionary<string, string> RemoteDefaults { get; init; } = new Dictionary<string, string>();
}
