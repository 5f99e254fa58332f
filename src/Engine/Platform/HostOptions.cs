using System.Diagnostics;
using Engine.Graphics;
using Engine.Platform.Unattended;

namespace Engine.Platform;

/// <summary>What the command line asks for; <see cref="CommandLine"/> reads it.</summary>
public sealed record HostOptions
{
    public string? DataFolder { get; init; }

    /// <summary>A registered scene to start with instead of the first one.</summary>
    public string? Scene { get; init; }

    /// <summary>Of the window; null for the usual one.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>Quality tier to force; the game knows the names.</summary>
    public string? Tier { get; init; }

    /// <summary>Who finds out which grass is seen.</summary>
    public GrassRendererType GrassRenderer { get; init; }

    /// <summary>Level to begin with, for the game.</summary>
    public int? Level { get; init; }

    /// <summary>The game plays itself, if it can.</summary>
    public bool SelfPlay { get; init; }

    /// <summary>How well it does so; the game knows the names.</summary>
    public string? Pilot { get; init; }

    /// <summary>Developers see the game's debug console and what its services do.</summary>
    public bool Debug { get; init; }

    /// <summary>Events to replay, in order of time.</summary>
    public IReadOnlyList<TimedInput> Input { get; init; } = [];

    /// <summary>Where these stand.</summary>
    public string? InputFile { get; init; }

    public IReadOnlyList<Shot> Shots { get; init; } = [];

    /// <summary>Frames from the idle screen on, after which the program ends.</summary>
    public int? Frames { get; init; }

    /// <summary>Every frame counts 1/60 s, so that a run repeats exactly.</summary>
    public bool FixedFrame { get; init; }

    public string? StatsFile { get; init; }

    /// <summary>To which is added how things are drawn.</summary>
    public string? StatesFile { get; init; }

    /// <summary>Where everything that would be heard is written, as a WAV file.</summary>
    public string? SoundFile { get; init; }

    /// <summary>Timestamp of the program's first line. The process itself may be older: a start script becomes the program.</summary>
    public long StartedAt { get; init; } = Stopwatch.GetTimestamp();

    /// <summary>Whether nobody may be there to end a start that hangs.</summary>
    public bool IsUnattended => Frames is not null || StatsFile is not null || SelfPlay || Input.Count > 0 || EndsWithLastShot;

    /// <summary>Whoever wants pictures of a scene, and says nothing else of its end, wants nothing more of it.</summary>
    public bool EndsWithLastShot => Scene is not null && Shots.Count > 0 && Frames is null && Input.Count == 0;
}

/// <summary>A screenshot to take.</summary>
/// <param name="Seconds">Since the idle screen stood.</param>
public sealed record Shot(double Seconds, string File);
