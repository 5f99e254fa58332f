using Engine.Content;

namespace Game.Core;

/// <summary>What is logged for developers.</summary>
[SettingsFile("GameSettings/Diagnostics")]
public sealed record DiagnosticsSettings
{
    public PerformanceLogSettings Performance { get; init; } = new();

    public SurfaceLogSettings Surfaces { get; init; } = new();

    public RunLogSettings Run { get; init; } = new();
}

/// <summary>Of the first minutes of play, where the remote value "performanceLogger" asks for them.</summary>
public sealed record PerformanceLogSettings
{
    // Nothing but the game itself begins the log, so either switch turns it off.

    public bool AutoLogging { get; init; } = true;
    public bool EnabledLogging { get; init; } = true;

    /// <summary>How long the game took to start belongs to it. Otherwise it says -1.</summary>
    public bool EnableAppStartTimeLogging { get; init; } = true;

    /// <summary>How many minutes are logged.</summary>
    public int RepeatCount { get; init; } = 10;
}

/// <summary>Of what is heard, felt and seen of a run, and why something is not; and of its end.</summary>
public sealed record RunLogSettings
{
    /// <summary>Of the ground below the whirlix.</summary>
    public bool LogSurfaceSoundDiagnostics { get; init; }

    public bool LogFallImpactDiagnostics { get; init; }
    public bool LogBoostSoundDiagnostics { get; init; }

    /// <summary>The vibration of the ground below the whirlix.</summary>
    public bool LogSurfaceHapticDiagnostics { get; init; }

    /// <summary>What the whirlix throws up from the ground.</summary>
    public bool LogSurfaceFxDiagnostics { get; init; }

    /// <summary>What the end of a slow run waits for, in each physics step.</summary>
    public bool LogStopDiagnostics { get; init; }
}

/// <summary>Of what the whirlix runs on, while "Log" is ticked in the overlay "FPS/Surface".</summary>
public sealed record SurfaceLogSettings
{
    public bool LogSurfaceChanges { get; init; } = true;

    /// <summary>The friction of each new surface.</summary>
    public bool LogTerrainPhysics { get; init; } = true;

    /// <summary>The friction that an upgrade, or a new run, has changed.</summary>
    public bool LogTerrainPhysicsOnUpgrade { get; init; } = true;

    // Again and again all that lies below the whirlix, if either is on.

    public bool LogSurfaceSamples { get; init; }

    /// <summary>With all that is heard, felt and thrown up because of it.</summary>
    public bool LogSurfaceFxQaInRelease { get; init; }

    /// <summary>Seconds from one to the next.</summary>
    public float SurfaceSampleLogInterval { get; init; } = 1;

    /// <summary>Each tells whether the whirlix leaves marks, whether asphalt throws up dust, from which speeds on, and whether it boosts.</summary>
    public bool LogSurfaceSkidGates { get; init; }
}
