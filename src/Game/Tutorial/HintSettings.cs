using Engine.Content;
using Engine.Motion;

namespace Tutorial.UI;

/// <summary>What shows new players how to play. Times are in seconds.</summary>
[SettingsFile("UISettings/HintSettings", IsOptional = true)]
public sealed record HintSettings
{
    public PullHint Pull { get; init; } = new();

    public SteerHint Steer { get; init; } = new();

    /// <summary>How the guide of the tutorials slides in.</summary>
    public Ease GuideEaseType { get; init; } = Ease.OutCubic;

    public LockedButtonHint LockedButton { get; init; } = new();
}

/// <summary>The hand at the launcher: it appears open, takes hold, pulls down and vanishes, again and again.</summary>
public sealed record PullHint
{
    /// <summary>Before its first time.</summary>
    [From(0)]
    public float InitialStartDelay { get; init; } = 0.75f;

    [From(0)]
    public float FadeInDuration { get; init; } = 0.25f;

    /// <summary>How long it stays open.</summary>
    [From(0)]
    public float OpenHoldDuration { get; init; } = 0.6f;

    [From(0)]
    public float MoveDuration { get; init; } = 0.8f;

    [From(0)]
    public float FadeOutDuration { get; init; } = 0.25f;

    [From(0)]
    public float LoopPauseDuration { get; init; } = 0.15f;

    public Ease FadeInEase { get; init; } = Ease.OutQuad;

    public Ease MoveEase { get; init; } = Ease.InOutSine;

    public Ease FadeOutEase { get; init; } = Ease.InQuad;
}

/// <summary>The hand of the first run: it slides from side to side until the player steers.</summary>
public sealed record SteerHint
{
    [From(0)]
    public float InitialStartDelay { get; init; } = 0.5f;

    [From(0)]
    public float FadeInDuration { get; init; } = 0.25f;

    /// <summary>From one side to the other.</summary>
    [From(0)]
    public float MoveDuration { get; init; } = 0.8f;

    [From(0)]
    public float FadeOutDuration { get; init; } = 0.25f;

    public Ease FadeInEase { get; init; } = Ease.OutQuad;

    public Ease MoveEase { get; init; } = Ease.InOutSine;

    public Ease FadeOutEase { get; init; } = Ease.InQuad;

    /// <summary>How far to a side counts as steering, 1 being all the way.</summary>
    [From(0, to: 1)]
    public float SlideTutorialCompleteDragThreshold { get; init; } = 0.18f;
}

/// <summary>The words that float up from a button which can't be used yet.</summary>
public sealed record LockedButtonHint
{
    /// <summary>Where they begin: at 0 just above the button, below 0 further down. In units of the 1080 x 1920 canvas, like the next.</summary>
    public float StartYPosition { get; init; } = -50;

    /// <summary>How far they rise.</summary>
    public float MoveDistance { get; init; } = 50;

    /// <summary>Until they are gone.</summary>
    [From(0)]
    public float MoveDuration { get; init; } = 1;

    /// <summary>From then on they fade.</summary>
    [From(0)]
    public float FadeDelay { get; init; } = 0.5f;
}
