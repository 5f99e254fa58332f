using Engine.Content;
using Engine.Motion;

namespace Game.Idle;

/// <summary>The ribbon that hails a new best distance: it slides in, shakes, stays a while and fades out. Times are in seconds.</summary>
[SettingsFile("UISettings/IdleScreenBestScoreSettings", IsOptional = true)]
public sealed record IdleScreenBestScoreSettings
{
    [From(0)]
    public float PlayDelayAfterStop { get; init; } = 0.08f;

    public BestScoreFade Fade { get; init; } = new();

    public BestScoreSlide Slide { get; init; } = new();

    public BestScoreShake Shake { get; init; } = new();
}

public sealed record BestScoreFade
{
    [From(0)]
    public float FadeInDuration { get; init; } = 0.2f;

    public Ease FadeInEase { get; init; } = Ease.OutCubic;

    [From(0)]
    public float HoldDuration { get; init; } = 0.8f;

    [From(0)]
    public float FadeOutDuration { get; init; } = 0.25f;

    public Ease FadeOutEase { get; init; } = Ease.InCubic;
}

/// <summary>Lengths are units of the 1080 x 1920 canvas.</summary>
public sealed record BestScoreSlide
{
    /// <summary>How far to the right of its place the ribbon starts.</summary>
    public float StartOffsetX { get; init; } = 412;

    /// <summary>How far to the right of the middle that place is.</summary>
    public float RestAnchoredPositionX { get; init; }

    [From(0)]
    public float Duration { get; init; } = 0.45f;

    public Ease Ease { get; init; } = Ease.OutBack;

    /// <summary>How far an ease such as "outBack" goes beyond the end. 1.7 is a tenth of the way.</summary>
    public float Overshoot { get; init; } = 1.4f;
}

public sealed record BestScoreShake
{
    /// <summary>Of all swings together. 0 leaves the shake out.</summary>
    [From(0)]
    public float Duration { get; init; } = 0.35f;

    /// <summary>In degrees, to each side. Later swings are smaller.</summary>
    public float RotationShakeStrength { get; init; } = 10;

    /// <summary>The number of swings. 0 leaves the shake out.</summary>
    [From(0, to: 100)]
    public int RotationVibrato { get; init; } = 6;

    /// <summary>Makes the swings uneven, by up to <see cref="RotationRandomness"/>.</summary>
    public bool UseRotationRandomness { get; init; }

    /// <summary>From 0, even, to 180.</summary>
    [From(0, to: 180)]
    public float RotationRandomness { get; init; } = 90;
}
