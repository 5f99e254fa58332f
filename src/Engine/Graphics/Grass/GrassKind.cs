using Engine.Content;
using Engine.Motion;

namespace Engine.Graphics;

/// <summary>What stalks carry at their tips.</summary>
public enum GrassHead
{
    None,

    /// <summary>Long and slender, as of corn or lavender.</summary>
    Ear,

    /// <summary>A round blossom.</summary>
    Flower,

    /// <summary>A thick cob with the stalk's tip above it.</summary>
    Cob,
}

/// <summary>How the tufts of a plant look. Stalks have the colour that each tuft brings.</summary>
public record GrassKind
{
    private static readonly Curve Evenly = Curve.Linear(0, 0, 1, 1);

    public static GrassKind Common { get; } = new();

    /// <summary>Of blades and stalks; 1 is common grass.</summary>
    public float Width { get; init; } = 1;

    /// <summary>Of the thinnest and the widest blades of a tuft, as parts of that.</summary>
    public FloatRange WidthRange { get; init; } = new(0.8f, 1.2f);

    /// <summary>Otherwise all blades, or models, stand straight.</summary>
    public bool RandomizeTilt { get; init; }

    /// <summary>How far they lean, in degrees.</summary>
    [From(0, to: 80)]
    public float MaxTilt { get; init; } = 8;

    /// <summary>On a slope, models stand at a right angle to the ground instead of upright.</summary>
    public bool OrientToNormal { get; init; }

    /// <summary>Metres that remain of what is cut.</summary>
    public float StubbleHeight { get; init; } = 0.085f;

    /// <summary>What grows back is cut again once more than this part of it stands there; with 0 it is at once.</summary>
    [From(0, to: 0.99)]
    public float RequiredHeightForCut { get; init; } = 0.5f;

    /// <summary>Seconds until it is whole again after it was mown; 3 is usual. Below 0 it never grows back within a run.</summary>
    public float RegrowSeconds { get; init; } = -1;

    /// <summary>How it grows back: from cut at 0 to whole at 1.</summary>
    public Curve RegrowCurve { get; init; } = Evenly;

    public GrassHead Head { get; init; }

    /// <summary>Part of the stalks that carry a head; the others are blades.</summary>
    public float HeadShare { get; init; } = 1;

    /// <summary>In metres. It stands above the stalk.</summary>
    public float HeadLength { get; init; } = 0.2f;

    /// <summary>In metres.</summary>
    public float HeadWidth { get; init; } = 0.07f;

    public Color HeadColor { get; init; } = Color.White;

    /// <summary>Half of the heads have this one.</summary>
    public Color OtherHeadColor { get; init; } = Color.White;

    /// <summary>In the middle of blossoms.</summary>
    public Color HeartColor { get; init; } = Color.FromHex("FFD23C");
}
