namespace Utilities;

/// <summary>How much of a long level is awake around the whirlix, in segments of 256 m besides the one it is in.</summary>
public sealed record LevelSegmentWindowPolicy
{
    public int SegmentsBehind { get; init; } = 1;

    public int SegmentsAhead { get; init; } = 2;

    /// <summary>Ahead of the launcher, from the start of the game until the whirlix has come closer to their end.</summary>
    public int BootWarmupAhead { get; init; } = 2;
}
