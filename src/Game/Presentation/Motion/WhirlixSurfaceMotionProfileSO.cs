using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

public enum WhirlixSurfaceMotionStyle
{
    None = 0,
    VerticalStruggleBounce = 1,
}

/// <summary>How the model hops on one kind of ground.</summary>
public sealed record WhirlixSurfaceMotionEntry
{
    public WhirlixSurfaceMotionStyle MotionStyle { get; init; }

    /// <summary>Of a hop at full speed.</summary>
    public float HopPeakMeters { get; init; } = 0.004f;

    public float IntensityMultiplier { get; init; } = 1;

    /// <summary>Higher ones make hops of the same height shorter.</summary>
    public float PrimaryFrequencyHz { get; init; } = 3;

    /// <summary>The part of the height that is left to chance, 0 to 1.</summary>
    public float MotionRandomness { get; init; }

    public float MinRestSeconds { get; init; } = 0.15f;
    public float MaxRestSeconds { get; init; } = 0.5f;

    /// <summary>How often a rest ends in a hop, 0 to 1.</summary>
    public float HopProbability { get; init; } = 0.55f;

    /// <summary>Up to four lower hops follow each one.</summary>
    public int MaxSecondaryBounces { get; init; }

    /// <summary>The height of each of them, as a part of the one before.</summary>
    public float BounceRestitution { get; init; } = 0.35f;
}

/// <summary>How rough each ground looks under the whirlix. On those without an entry it glides.</summary>
[SettingsFile(DefaultResourcesPath)]
public sealed record WhirlixSurfaceMotionProfileSO
{
    public const string DefaultResourcesPath = "WhirlixSettings/SpinnerSurfaceMotionProfile";

    /// <summary>No hop is higher; 0 sets no limit.</summary>
    public float MaxVerticalOffsetMeters { get; init; } = 1;

    public IReadOnlyDictionary<WhirlixSurfaceType, WhirlixSurfaceMotionEntry> Entries { get; init; } =
        new Dictionary<WhirlixSurfaceType, WhirlixSurfaceMotionEntry>();

    public bool TryGetActiveEntry(WhirlixSurfaceType type, [NotNullWhen(true)] out WhirlixSurfaceMotionEntry? entry) =>
        Entries.TryGetValue(type, out entry) && entry.MotionStyle != WhirlixSurfaceMotionStyle.None;
}
