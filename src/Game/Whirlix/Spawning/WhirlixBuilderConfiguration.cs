using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>How a whirlix, or the shell of a launcher, comes into the world.</summary>
[SettingsFile("WhirlixSettings/WhirlixBuilderConfiguration")]
public sealed record WhirlixBuilderConfiguration
{
    /// <summary>Seconds from when the old whirlix goes to when the new one is loaded.</summary>
    [From(0)]
    public float SpawnDelay { get; init; } = 0.1f;

    /// <summary>Metres above its place on the launcher, until that has a shell to hold it.</summary>
    [From(0)]
    public float SpawnHeightOffset { get; init; }

    /// <summary>What can't be loaded is tried again as the standard one. Otherwise it is missing.</summary>
    public bool EnableRetry { get; init; } = true;

    [From(0)]
    public int MaxRetryCount { get; init; } = 1;

    /// <summary>Seconds before each of them.</summary>
    [From(0)]
    public float RetryDelay { get; init; } = 0.5f;

    /// <summary>For places where nobody else asks for a whirlix.</summary>
    public bool SpawnOnStart { get; init; }

    /// <summary>Logs why something is tried again.</summary>
    public bool ShowDebugLogs { get; init; } = true;

    public bool ShowProgressLogs { get; init; }
}
