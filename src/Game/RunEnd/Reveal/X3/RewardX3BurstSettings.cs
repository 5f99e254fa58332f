using Engine.Motion;

namespace UI.Screens.Rewards.Presentation;

/// <summary>How a factor bursts into a reward. Durations in seconds, lengths in canvas units.</summary>
public sealed record RewardX3BurstSettings
{
    /// <summary>It keeps this size until it flies.</summary>
    public float PopPeakScale { get; init; } = 1.2f;

    public float PopInDuration { get; init; } = 0.12f;

    public Ease PopInEase { get; init; } = Ease.OutBack;

    /// <summary>Counts for eases that overshoot.</summary>
    public float PopInOvershoot { get; init; } = 1.7f;

    public float RiseHeight { get; init; } = 120;

    /// <summary>Begins together with the pop.</summary>
    public float RiseDuration { get; init; } = 0.35f;

    public Ease RiseEase { get; init; } = Ease.OutCubic;

    public float RotateDegrees { get; init; } = 360;

    public Ease RotateEase { get; init; } = Ease.OutQuad;

    public float FlyDuration { get; init; } = 0.28f;

    public Ease FlyEase { get; init; } = Ease.InCubic;

    public Ease ShrinkEase { get; init; } = Ease.InBack;

    /// <summary>Of the coin that it flies into, which swells in any case: less than 1.01 counts as that.</summary>
    public float ImpactPunchScale { get; init; } = 1.35f;

    public float ImpactPunchUpDuration { get; init; } = 0.1f;

    public float ImpactPunchDownDuration { get; init; } = 0.14f;

    public Ease ImpactPunchUpEase { get; init; } = Ease.OutBack;

    public Ease ImpactPunchDownEase { get; init; } = Ease.OutCubic;

    public float ShineSweepDuration { get; init; } = 0.35f;

    public Ease ShineSweepEase { get; init; } = Ease.OutSine;

    /// <summary>Of the offer that leaves before the burst.</summary>
    public float ChromeCollapseDuration { get; init; } = 0.22f;

    public Ease ChromeCollapseEase { get; init; } = Ease.OutCubic;
}
