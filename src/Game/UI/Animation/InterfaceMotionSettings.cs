using Engine.Content;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>How parts of screens come, go and call for attention. Times are in seconds, sizes in units of the 1080 x 1920 canvas.</summary>
[SettingsFile("UISettings/InterfaceMotionSettings")]
public sealed record InterfaceMotionSettings
{
    /// <summary>The large pieces of a screen, such as the upgrade cards, which slide in from the edges of the window.</summary>
    public PieceMotion Pieces { get; init; } = new();

    /// <summary>Parts that slide to their places when their screen opens.</summary>
    public PartMotion Parts { get; init; } = new();

    /// <summary>Rows that come in one after the other: in the shop, among the quests, and where energy is sold.</summary>
    public RowMotion Rows { get; init; } = new();

    /// <summary>What pops in and shrinks away, such as offers in a result.</summary>
    public PopMotion Pops { get; init; } = new();

    /// <summary>Banners that swing again and again, so that one notices them.</summary>
    public BannerMotion Banners { get; init; } = new();

    /// <summary>The shine that runs over buttons.</summary>
    public ShineMotion Shine { get; init; } = new();

    /// <summary>What grows and shrinks a little for as long as it shows, unless it has a measure of its own.</summary>
    public BeatMotion Beats { get; init; } = new();

    public ButtonTints Buttons { get; init; } = new();

    /// <summary>Dark plates that are buttons.</summary>
    public PlateTints Plates { get; init; } = new();
}

public sealed record PieceMotion
{
    [From(0)]
    public float FadeDuration { get; init; } = 0.3f;

    [From(0)]
    public float MoveDuration { get; init; } = 0.4f;

    public Ease FadeEase { get; init; } = Ease.OutQuad;

    public Ease MoveEase { get; init; } = Ease.OutCubic;

    /// <summary>How far the pieces slide, in windows. From 1 on they surely start outside.</summary>
    public float OvershootScreenFactor { get; init; } = 1.2f;

    /// <summary>How much later than the piece before it each one starts that has a time of its own.</summary>
    public float StartOffset { get; init; }

    /// <summary>Otherwise the pieces fade in where they stand.</summary>
    public bool SpawnOffscreenOnShow { get; init; } = true;

    /// <summary>Also those slide out that would only fade by themselves.</summary>
    public bool SlideOutOnHide { get; init; } = true;
}

public sealed record PartMotion
{
    [From(0)]
    public float Duration { get; init; } = 0.4f;

    public Ease Ease { get; init; } = Ease.OutCubic;

    /// <summary>How far parts slide that come from the side of the screen that they are on.</summary>
    public float AutoSlideDistance { get; init; } = 50;

    /// <summary>Parts that are no farther from the middle of the screen only fade.</summary>
    public float AutoCenterDeadZone { get; init; } = 8;
}

public sealed record RowMotion
{
    /// <summary>Where a row starts, seen from its place: [0, 50] is above it. Rows move only up or down, so the first number doesn't count.</summary>
    public Vector2 RowIntroFromOffset { get; init => field = value with { X = 0 }; } = new(0, 50);

    [From(0)]
    public float RowIntroDuration { get; init; } = 0.35f;

    /// <summary>From the start of one row to that of the next.</summary>
    [From(0)]
    public float RowIntroStagger { get; init; } = 0.06f;

    public Ease RowIntroEase { get; init; } = Ease.OutCubic;
}

public sealed record PopMotion
{
    [From(0)]
    public float ShowDuration { get; init; } = 0.28f;

    /// <summary>How far it swells beyond its size. 1.7 is a tenth of it.</summary>
    public float ShowOvershoot { get; init; } = 1.7f;

    [From(0)]
    public float HideDuration { get; init; } = 0.18f;

    /// <summary>The share of its own size at which it comes and goes.</summary>
    [From(0)]
    public float HiddenScale { get; init; }
}

public sealed record BannerMotion
{
    /// <summary>In degrees, to each side. Later swings are smaller.</summary>
    public float SwingAngle { get; init; } = 6;

    /// <summary>Of one swing.</summary>
    [From(0.01)]
    public float StepDuration { get; init; } = 0.09f;

    [From(0, to: 100)]
    public int SwingCount { get; init; } = 5;

    [From(0)]
    public float PauseBetweenBursts { get; init; } = 1.4f;
}

public sealed record ShineMotion
{
    [From(0.01)]
    public float SweepDuration { get; init; } = 1.1f;

    /// <summary>Between two sweeps.</summary>
    [From(0)]
    public float LoopDelay { get; init; } = 0.7f;

    public Ease SweepEase { get; init; } = Ease.InOutSine;

    /// <summary>How far beyond the button the shine begins and ends.</summary>
    public float OverflowPadding { get; init; } = 20;
}

public sealed record BeatMotion
{
    /// <summary>The size that it grows to, beside its own.</summary>
    public float Max { get; init; } = 1.1f;

    /// <summary>Each way.</summary>
    [From(0)]
    public float Time { get; init; } = 1;
}

/// <summary>Buttons and switches get a little lighter below the mouse. Pressed or switched off, their blocks look different by themselves.</summary>
public record ButtonTints : ControlTints
{
    public ButtonTints() => (Highlighted, Pressed, Disabled) = (new Color(1.15f, 1.15f, 1.15f), Color.White, Color.White);
}

/// <summary>On dark plates so little light would not be seen.</summary>
public sealed record PlateTints : ButtonTints
{
    public PlateTints() => Highlighted = new Color(2, 2, 2);
}
