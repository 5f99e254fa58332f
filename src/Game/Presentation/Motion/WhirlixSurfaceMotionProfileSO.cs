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

public sealed record CurveLean
{
    /// <summary>In the hardest curve.</summary>
    public float Degrees { get; init; }

    public float MinSpeedKmh { get; init; } = 20;

    /// <summary>Faster, it leans no further.</summary>
    public float FullSpeedKmh { get; init; } = 110;

    public float DegreesAt(float speedKmh) => Degrees * Numbers.RisingShare(MinSpeedKmh, FullSpeedKmh, speedKmh);
}

public sealed record Reeling
{
    public float Degrees { get; init; }

    /// <summary>Faster, it stands firm.</summary>
    public float MaxSpeedKmh { get; init; } = 65;

    /// <summary>Slower, it reels no more than here.</summary>
    public float FullSpeedKmh { get; init; } = 20;

    public float DegreesAt(float speedKmh) => Degrees * (1 - Numbers.InverseLerp(FullSpeedKmh, MaxSpeedKmh, speedKmh));
}

/// <summary>
/// What the drawn whirlix does by itself: how it hops on rough ground, leans, reels and lands. On grounds without an entry it glides.
/// </summary>
[SettingsFile(DefaultResourcesPath)]
public sealed record WhirlixSurfaceMotionProfileSO
{
    public const string DefaultResourcesPath = "WhirlixSettings/SpinnerSurfaceMotionProfile";

    /// <summary>No hop is higher; 0 sets no limit.</summary>
    public float MaxVerticalOffsetMeters { get; init; } = 1;

    /// <summary>A factor on the height of all hops.</summary>
    [From(0)]
    public float GlobalAmplitudeScale { get; init; } = 1;

    /// <summary>Slower, it doesn't hop, unless the level says otherwise.</summary>
    public float MotionHopMinSpeedKmh { get; init; } = 60;

    public float MotionHopFullIntensitySpeedKmh { get; init; } = 200;

    /// <summary>Until the hops of a new ground have taken over.</summary>
    public float MotionBlendSeconds { get; init; } = 0.1f;

    /// <summary>Stronger gravity makes hops of the same height shorter.</summary>
    [From(0.1)]
    public float VisualGravityMps2 { get; init; } = 20;

    /// <summary>On ground with this friction the whirlix struggles least. Who struggles is shaken faster.</summary>
    public float FrictionReferenceMin { get; init; } = 0.08f;

    /// <summary>And with this one most.</summary>
    public float FrictionReferenceMax { get; init; } = 0.4f;

    /// <summary>How much that is, 0 to 1.</summary>
    public float FrictionStruggleMin { get; init; } = 0.35f;

    public float FrictionStruggleMax { get; init; } = 1;

    /// <summary>A hop also throws the whirlix off its balance, ever to another side: by so many degrees for each metre of its height.</summary>
    public float HopTiltDegreesPerMeter { get; init; }

    /// <summary>The part of its height by which the hardest landing presses it flat.</summary>
    [From(0, to: 0.9)]
    public float LandingSquash { get; init; }

    /// <summary>Like a skater, it leans into its curves, further the faster it is.</summary>
    public CurveLean CurveLean { get; init; } = new();

    /// <summary>A whirlix that runs out of speed reels, ever more until it is nearly at rest. Then it tips by itself.</summary>
    public Reeling Reeling { get; init; } = new();

    public IReadOnlyDictionary<WhirlixSurfaceType, WhirlixSurfaceMotionEntry> Entries { get; init; } =
        new Dictionary<WhirlixSurfaceType, WhirlixSurfaceMotionEntry>();

    public bool TryGetActiveEntry(WhirlixSurfaceType type, [NotNullWhen(true)] out WhirlixSurfaceMotionEntry? entry) =>
        Entries.TryGetValue(type, out entry) && entry.MotionStyle != WhirlixSurfaceMotionStyle.None;
}
