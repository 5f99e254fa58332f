namespace Utilities;

/// <summary>How much of a long level is awake around the whirlix, in segments of 256 m besides the one it is in.</summary>
public sealed record LevelSegmentWindowPolicy
{
    public int SegmentsBehind { get; init; } = 1;

    public int SegmentsAhead { get; init; } = 2;

    /// <summary>Ahead of the launcher, from the start of the game until the whirlix has come closer to their end.</summary>
    public int BootWarmupAhead { get; init; } = 2;

    /// <summary>This near the goal everything up to the end of the land is there.</summary>
    public float LevelEndForceOpenBufferMeters { get; init; } = 400;

    /// <summary>Things that may come in a physics step, and as many that may go. A segment has some 400, and comes 10 s before the whirlix.</summary>
    public int MaxEnablesPerFrame { get; init; } = 2;
}
