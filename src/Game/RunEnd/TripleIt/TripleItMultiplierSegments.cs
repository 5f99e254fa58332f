namespace UI.Screens.Rewards.TripleItAb;

/// <summary>The multipliers of a bar, in fields of the same width.</summary>
public static class TripleItMultiplierSegments
{
    /// <param name="position">From 0 at the left end to 1 at the right one.</param>
    public static double MultiplierAt(float position, IReadOnlyList<double> segments) => segments[SegmentIndex(position, segments.Count)];

    /// <inheritdoc cref="MultiplierAt"/>
    public static int SegmentIndex(float position, int segmentCount)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(segmentCount);
        return Math.Min((int)(Math.Clamp(position, 0, 1) * segmentCount), segmentCount - 1);
    }
}
