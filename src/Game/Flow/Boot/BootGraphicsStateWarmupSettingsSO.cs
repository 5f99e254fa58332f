using Engine.Content;

namespace Managers.Loader;

/// <summary>What is made ready behind the loading screen, so that nothing stutters when it is first seen, and how long that may take.</summary>
[SettingsFile("GameSettings/BootGraphicsStateWarmupSettings")]
[UnusedFields(
    "streamingAssetsSubfolder", "usePlatformSpecificFileNames", "collectionFileNamePrefix", "collectionFileNames", "statesPerFrame",
    "maxWarmupSeconds", "maxStalledFrames", "abortOnStall", "enableTraceInDevelopmentBuild", "traceCaptureDelayAfterStartGameSeconds",
    "traceExtraFramesAfterIdleReveal")]
public sealed record BootGraphicsStateWarmupSettingsSO
{
    /// <summary>Whether the shaders that an earlier run has recorded get ready before something is drawn with them.</summary>
    public bool Enabled { get; init; } = true;

    /// <summary>How many of them a frame may get ready. It stops before, when that takes long.</summary>
    [From(1)]
    public int EarlyStatesPerFrame { get; init; } = 24;

    /// <summary>After each so many frames the log tells how many are ready; 0 for never.</summary>
    [From(0)]
    public int ProgressLogIntervalFrames { get; init; } = 30;

    /// <summary>The loading screen stays until enough shaders are ready.</summary>
    public bool WaitForMinCoverageBeforeReveal { get; init; }

    [From(0, to: 100)]
    public float MinRevealCoveragePercent { get; init; } = 80;

    /// <summary>It doesn't stay longer for them.</summary>
    [From(0)]
    public float MaxExtraCoverageSeconds { get; init; } = 2;

    /// <summary>How many tiles of the course, 256 m each, stand ahead of the launcher before the first run. Lower quality has fewer.</summary>
    [From(0)]
    public int BootSegmentWarmupAhead { get; init; } = 5;

    /// <summary>Are drawn once these stand.</summary>
    [From(0)]
    public int BootSegmentWarmupSettleFrames { get; init; } = 3;

    /// <summary>Nobody waits longer. Tiles that aren't there by then go on loading until the launch. 0 waits for all of them.</summary>
    [From(0)]
    public float BootSegmentWarmupMaxSeconds { get; init; } = 3;

    /// <summary>
    /// So many seconds, in the first start of an installation, the view flies around the whirlix. They make that start as much longer; 0 for never.
    /// </summary>
    [From(0)]
    public float OrbitDurationSeconds { get; init; } = 1;

    /// <summary>How far it gets.</summary>
    public float OrbitYawDegrees { get; init; } = 360;

    /// <summary>So many frames show the view of a launch.</summary>
    [From(0)]
    public int LaunchInGameWarmupFrames { get; init; } = 3;
}
